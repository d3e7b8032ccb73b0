// Students live with summer time, so the tests do too.
process.env.TZ = 'Europe/Paris';

const { transformIgnorePatterns } = require('jest-expo/web/jest-preset');

/** Logic and the local server run as they do in the browser build, in Node with its own `fetch`. Screens have journeys in tests/. */
module.exports = {
  preset: 'jest-expo/web',
  testEnvironment: 'node',
  testMatch: ['<rootDir>/{api,i18n,modules,scripts,server,ui,utils}/**/*.test.ts?(x)'],
  modulePathIgnorePatterns: ['<rootDir>/dist', '<rootDir>/.local'],
  transform: { '\\.woff2$': 'jest-expo/src/preset/assetFileTransformer.js' },
  // ES modules, and a font.
  transformIgnorePatterns: transformIgnorePatterns.map((pattern) => pattern.replace('(.pnpm|', '(.pnpm|@noble/|@fontsource-variable/|')),
  moduleNameMapper: {
    '^@/(.*)$': '<rootDir>/$1',
    // The package's own store in memory.
    '^@react-native-async-storage/async-storage$':
      '@react-native-async-storage/async-storage/jest/async-storage-mock',
  },
};
