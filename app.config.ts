import { mkdirSync, writeFileSync } from 'node:fs';
import type { ExpoConfig } from 'expo/config';
import { AndroidConfig, withAndroidManifest, withAndroidStyles, withDangerousMod } from 'expo/config-plugins';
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
  android: {
    package: 'com.brelmot.vuq',
    versionCode: 1,
    // A backup would carry the student's sessions, here and at the school, to wherever it is restored.
    allowBackup: false,
    // Packages ask for these; nothing in the app needs them, and a page in a web view could use the microphone.
    blockedPermissions: ['RECORD_AUDIO', 'SYSTEM_ALERT_WINDOW', 'ACTIVITY_RECOGNITION'].map(
      (name) => `android.permission.${name}`,
    ),
  },
  web: { bundler: 'metro', output: 'single' },
  plugins: [['expo-router', { root: 'routes', sitemap: false }], 'expo-localization', 'expo-font', 'expo-splash-screen'],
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

const { assignStylesValue, getAppThemeGroup } = AndroidConfig.Styles;

/** Many schools' systems only speak plain HTTP. Morvik's own server never does in a release. */
function withPlainSchoolPages(app: ExpoConfig): ExpoConfig {
  const own = release && app.extra?.apiBaseUrl ? new URL(app.extra.apiBaseUrl).hostname : undefined;
  const ownRule = own ? `<domain-config cleartextTrafficPermitted="false"><domain>${own}</domain></domain-config>` : '';
  const rules = `<network-security-config><base-config cleartextTrafficPermitted="true"/>${ownRule}</network-security-config>`;
  const named = withAndroidManifest(app, (android) => {
    const main = AndroidConfig.Manifest.getMainApplicationOrThrow(android.modResults);
    main.$['android:networkSecurityConfig'] = '@xml/network_security_config';
    return android;
  });
  return withDangerousMod(named, [
    'android',
    (android) => {
      const folder = `${android.modRequest.platformProjectRoot}/app/src/main/res/xml`;
      mkdirSync(folder, { recursive: true });
      writeFileSync(`${folder}/network_security_config.xml`, rules);
      return android;
    },
  ]);
}

/** Lists end without a stretch or a glow, unless one asks for it. */
export default withAndroidStyles(withPlainSchoolPages(config), (android) => {
  const calm = { add: true, parent: getAppThemeGroup(), name: 'android:overScrollMode', value: 'never' };
  return { ...android, modResults: assignStylesValue(android.modResults, calm) };
});
