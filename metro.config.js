const { readFileSync } = require('node:fs');
const { getDefaultConfig } = require('expo/metro-config');

const config = getDefaultConfig(__dirname);

// The settings of a build stand inside its modules: another server's address must not come from the cache.
const given = Object.entries(process.env).filter(([name]) => name.startsWith('MORVIK_'));
config.cacheVersion = JSON.stringify([readFileSync(require.resolve('./app.config.ts'), 'utf8'), require('./profiles/development.json'), given.sort()]);

config.resolver.assetExts.push('woff2');

// In the browser the screens' code comes in pieces, with the screens.
config.resolver.resolveRequest = (context, name, platform) =>
  name === 'expo-router/_ctx' && platform === 'web'
    ? { type: 'sourceFile', filePath: require.resolve('./ui/shell/route-files.web.tsx') }
    : context.resolveRequest(context, name, platform);

module.exports = config;
