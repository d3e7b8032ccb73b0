// Students live with summer time, so the tests do too.
process.env.TZ = 'Europe/Paris';

const { transformIgnorePatterns } = require('jest-expo/web/jest-preset');

/** Logic and the local server run as they do in the browser build, in Node with its own `fetch`. Screens have journeys in tests/. */
module.exports = {
  preset: 'jest-expo/web',
  testEnvironment: 'node',
  testMatch: ['<rootDir>/{api,i18n,modules,scripts,server,ui,utils}/**/*.test.ts?(x)'],
  modulePathIgnorePatterns: ['<rootDir>/dist', '<rootDir>/.local'],
  // Comes as ES modules only.
  transformIgnorePatterns: transformIgnorePatterns.map((pattern) => pattern.replace('(.pnpm|', '(.pnpm|@noble/|')),
  moduleNameMapper: {
    // A font is an asset like any picture.
    '\\.woff2$': '<rootDir>/assets/icons/favicon.png',
    '^@/(.*)$': '<rootDir>/$1',
    // The package's own store in memory.
    '^@react-native-async-storage/async-storage$':
      '@react-native-async-storage/async-storage/jest/async-storage-mock',
  },
};
