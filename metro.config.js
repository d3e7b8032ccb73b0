const { readFileSync } = require('node:fs');
const { getDefaultConfig } = require('expo/metro-config');

const config = getDefaultConfig(__dirname);

// The settings of a build stand inside its modules: another server's address must not come from the cache.
const given = Object.entries(process.env).filter(([name]) => name.startsWith('MORVIK_'));
config.cacheVersion = JSON.stringify([readFileSync(require.resolve('./app.config.ts'), 'utf8'), require('./profiles/development.json'), given.sort()]);

config.resolver.assetExts.push('woff2');

const webFiles = {
  // In the browser the screens' code comes in pieces, with the screens.
  'expo-router/_ctx': require.resolve('./ui/shell/route-files.web.tsx'),
  // The screens' boxes are plain ones wherever that is enough.
  'react-native-web/dist/exports/View': require.resolve('./ui/controls/view.web.tsx'),
};

config.resolver.resolveRequest = (context, name, platform) => {
  const filePath = platform === 'web' && webFiles[name];
  // Packages get the boxes that they were written for.
  return filePath && !(name.endsWith('View') && context.originModulePath.includes('node_modules'))
    ? { type: 'sourceFile', filePath }
    : context.resolveRequest(context, name, platform);
};

module.exports = config;
