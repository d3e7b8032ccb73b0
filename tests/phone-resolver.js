const reactNative = require('@react-native/jest-preset/jest/resolver');
const worklets = require('react-native-worklets/jest/resolver');

/** Finds a package's files as the phone's bundle does: from its sources, where it names them. */
module.exports = (path, options) =>
  reactNative(path, {
    ...options,
    defaultResolver: (request, given) => worklets(request, { ...given, defaultResolver: options.defaultResolver }),
    packageFilter: (pkg) => ({ ...pkg, main: typeof pkg['react-native'] === 'string' ? pkg['react-native'] : pkg.main }),
  });
