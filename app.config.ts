import type { ExpoConfig } from 'expo/config';
import development from './profiles/development.json';

/**
 * What a build is told from outside. Development builds speak to this repository's local server;
 * a release names its own values in MORVIK_… variables and doesn't build when one is missing.
 */
const release = process.env.MORVIK_VARIANT === 'production';

function setting(variable: string, name: keyof typeof development): string {
  const value = process.env[variable] ?? (release ? undefined : development[name]);
  if (value === undefined) throw new Error(`A release build needs the setting ${variable}.`);
  if (release && /^http(:|$)/i.test(value)) throw new Error(`${variable} must be https in a release.`);
  return value;
}

const config: ExpoConfig = {
  name: 'Morvik',
  slug: 'morvik',
  version: '1.0.0',
  scheme: 'vuq',
  orientation: 'portrait',
  userInterfaceStyle: 'automatic',
  platforms: ['android', 'web'],
  icon: './assets/icons/icon.png',
  android: {
    package: 'com.brelmot.vuq',
    versionCode: 1,
    adaptiveIcon: {
      foregroundImage: './assets/icons/adaptive.png',
      monochromeImage: './assets/icons/monochrome.png',
      backgroundColor: '#1677ff',
    },
    // A backup would carry the student's sessions, here and at the school, to wherever it is restored.
    allowBackup: false,
    // Packages ask for these; nothing in the app needs them, and a page in a web view could use the microphone.
    blockedPermissions: ['RECORD_AUDIO', 'SYSTEM_ALERT_WINDOW', 'ACTIVITY_RECOGNITION'].map(
      (name) => `android.permission.${name}`,
    ),
  },
  web: { bundler: 'metro', output: 'single', favicon: './assets/icons/favicon.png' },
  plugins: [
    ['expo-router', { root: 'routes', sitemap: false }],
    'expo-localization',
    'expo-font',
    // On the ground of the first screen, so that the start runs into it.
    [
      'expo-splash-screen',
      {
        image: './assets/icons/start.png',
        imageWidth: 180,
        backgroundColor: '#f5f5f5',
        dark: { backgroundColor: '#1c1c1e' },
      },
    ],
    './scripts/android-project.ts',
  ],
  experiments: { reactCompiler: true },
  extra: {
    appVariant: release ? 'production' : 'development',
    apiBaseUrl: setting('MORVIK_API_URL', 'apiBaseUrl'),
    cipherKey: setting('MORVIK_CIPHER_KEY', 'cipherKey'),
    cipherVector: setting('MORVIK_CIPHER_VECTOR', 'cipherVector'),
    signKey: setting('MORVIK_SIGN_KEY', 'signKey'),
    analyticsKey: setting('MORVIK_ANALYTICS_KEY', 'analyticsKey'),
    crashReportDsn: setting('MORVIK_CRASH_REPORT_DSN', 'crashReportDsn'),
    storageScheme: setting('MORVIK_STORAGE_SCHEME', 'storageScheme'),
    // Prefixes of mirrors, tried before the font's own address, with blanks between them.
    fontMirrors: setting('MORVIK_FONT_MIRRORS', 'fontMirrors'),
    harmonyFontUrl: setting('MORVIK_HARMONY_FONT_URL', 'harmonyFontUrl'),
    xiaolaiFontUrl: setting('MORVIK_XIAOLAI_FONT_URL', 'xiaolaiFontUrl'),
  },
};

export default config;
