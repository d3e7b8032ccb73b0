// Students live with summer time, so the tests do too.
process.env.TZ = 'Europe/Paris';
// On the phone, Expo would put its own `fetch` in place of Node's.
process.env.EXPO_PUBLIC_USE_RN_FETCH = '1';

const phone = require('jest-expo/android/jest-preset');

const common = {
  modulePathIgnorePatterns: ['<rootDir>/dist', '<rootDir>/.local'],
  // These come as ES modules only.
  transformIgnorePatterns: phone.transformIgnorePatterns.map((pattern) =>
    pattern.replace('(.pnpm|', '(.pnpm|@noble/|react-freeze|reanimated-color-picker|'),
  ),
  moduleNameMapper: {
    // A font is an asset like any picture.
    '\\.woff2$': '<rootDir>/assets/icons/favicon.png',
    '^@/(.*)$': '<rootDir>/$1',
    // The package's own store in memory.
    '^@react-native-async-storage/async-storage$':
      '@react-native-async-storage/async-storage/jest/async-storage-mock',
  },
};

module.exports = {
  projects: [
    /** Logic and the local server run as they do in the browser build, in Node with its own `fetch`. Screens have journeys in tests/. */
    {
      ...common,
      preset: 'jest-expo/web',
      testEnvironment: 'node',
      testMatch: ['<rootDir>/{api,i18n,modules,scripts,server,ui,utils}/**/!(*.phone).test.ts?(x)'],
    },
    /** The screens as a phone runs them: its own files and React Native's components. Only what lies below JavaScript is played. */
    {
      ...common,
      preset: 'jest-expo/android',
      resolver: '<rootDir>/tests/phone-resolver.js',
      setupFiles: [...phone.setupFiles, 'react-native-gesture-handler/jestSetup', '<rootDir>/tests/phone-parts.ts'],
      testMatch: ['<rootDir>/tests/phone.test.tsx', '<rootDir>/ui/**/*.phone.test.tsx'],
    },
  ],
};
