import { relative } from 'node:path';
import type { ExpoConfig } from 'expo/config';
import development from './profiles/development.json';

const { env } = process;
const release = env.MORVIK_VARIANT === 'production';
// "Production" or "prod" would send this repository's keys and server to students.
if (!release && !['development', '', undefined].includes(env.MORVIK_VARIANT)) {
  throw new Error('MORVIK_VARIANT must be "production" for a release and is left out otherwise.');
}

/** Without these no release can be built. Any other that it isn't given is empty, and the app does without the service. */
const NEEDED = ['apiBaseUrl', 'cipherKey', 'cipherVector', 'signKey', 'storageScheme'];

/**
 * What a build is told from outside. `profiles/development.json` declares each setting, with the value that leads to this
 * repository's local server. A release names its own in variables: `apiBaseUrl` is MORVIK_API_BASE_URL.
 */
const settings = Object.fromEntries(
  Object.entries(development).map(([name, local]) => {
    const variable = `MORVIK_${name.replace(/[A-Z]/g, '_$&').toUpperCase()}`;
    const given = env[variable];
    // The browser app may belong to the server that it comes from, and then has no address of one.
    const isMissing = name === 'apiBaseUrl' ? given === undefined : !given;
    if (release && isMissing && NEEDED.includes(name)) {
      throw new Error(`A release build needs the setting ${variable}.`);
    }
    const value = given ?? (release ? '' : local);
    const isAddress = !name.endsWith('Url') || /^($|\/|\w+:\/\/)/.test(value);
    if (release && (!isAddress || /^http(:|$)/i.test(value))) throw new Error(`${variable} must be https in a release.`);
    // Paths are put behind it, each with a slash of its own.
    return [name, value.replace(/^(\w+:\/\/[^/]+)\/$/, '$1')];
  }),
) as typeof development;

/** Google's push service belongs to the Google Play build. Without its file the phone simply has no token from there. */
const { googleServicesFile, updateCertificate, updateChannel, ...told } = settings;

/**
 * Newer scripts come over the air to releases alone, and signed: a build without a certificate never asks for any.
 * `updateCertificate` is the path of a PEM file.
 */
const updates: ExpoConfig['updates'] =
  release && updateCertificate
    ? {
        url: `${settings.apiBaseUrl}/api/ota/manifest`,
        // The app looks for them itself.
        checkAutomatically: 'ON_ERROR_RECOVERY',
        // Expo looks for it below this folder, wherever the path begins.
        codeSigningCertificate: relative('', updateCertificate),
        codeSigningMetadata: { keyid: 'main', alg: 'rsa-v1_5-sha256' },
        // Only headers that stand here can be set while the app runs.
        requestHeaders: {
          'expo-channel-name': updateChannel,
          'Cache-Control': 'no-cache',
          Pragma: 'no-cache',
          Expires: '0',
          'X-Update-Check-Nonce': '',
        },
      }
    : { enabled: false };

/** What the app takes from others: documents, tables and pictures, as in utils/files/file-types.ts. */
const OPENABLE = [
  'application/pdf',
  'application/msword',
  'application/vnd.openxmlformats-officedocument.wordprocessingml.document',
  'application/vnd.ms-excel',
  'application/vnd.openxmlformats-officedocument.spreadsheetml.sheet',
  'application/vnd.ms-powerpoint',
  'application/vnd.openxmlformats-officedocument.presentationml.presentation',
  'image/*',
];

/** The app's own name among all apps. */
const packageName = 'com.brelmot.vuq';
const versionCode = 1;

const config: ExpoConfig = {
  name: 'Morvik',
  slug: 'morvik',
  version: '1.0.0',
  runtimeVersion: { policy: 'appVersion' },
  updates,
  scheme: 'vuq',
  orientation: 'portrait',
  userInterfaceStyle: 'automatic',
  platforms: ['android', 'web'],
  icon: './assets/icons/icon.png',
  android: {
    package: packageName,
    ...(googleServicesFile && { googleServicesFile }),
    versionCode,
    adaptiveIcon: {
      foregroundImage: './assets/icons/adaptive.png',
      monochromeImage: './assets/icons/monochrome.png',
      backgroundColor: '#1677ff',
    },
    // "Open with" in other apps: the file comes as a link.
    intentFilters: [
      {
        action: 'VIEW',
        category: ['DEFAULT'],
        data: OPENABLE.map((mimeType) => ({ scheme: 'content', mimeType })),
      },
    ],
    // A backup would carry the student's sessions, here and at the school, to wherever it is restored.
    allowBackup: false,
    // Packages ask for these; nothing in the app needs them, and a page in a web view could use camera and microphone.
    blockedPermissions: ['CAMERA', 'RECORD_AUDIO', 'SYSTEM_ALERT_WINDOW', 'ACTIVITY_RECOGNITION'].map(
      (name) => `android.permission.${name}`,
    ),
  },
  web: { bundler: 'metro', output: 'single', favicon: './assets/icons/favicon.png' },
  plugins: [
    ['expo-router', { root: 'routes', sitemap: false }],
    'expo-localization',
    'expo-font',
    'expo-calendar',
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
    [
      'expo-notifications',
      { icon: './assets/icons/monochrome.png', color: '#1677ff', defaultChannel: 'default' },
    ],
    [
      'expo-quick-actions',
      {
        androidIcons: Object.fromEntries(
          ['schedule', 'import', 'efficiency', 'documents'].map((action) => [
            `quick_action_${action}`,
            { foregroundImage: `./assets/icons/action-${action}.png`, backgroundColor: '#e8f1ff' },
          ]),
        ),
      },
    ],
    './scripts/android-project.ts',
  ],
  experiments: { reactCompiler: true },
  // The browser is told nothing of what stands under `android`.
  extra: { appVariant: release ? 'production' : 'development', packageName, versionCode, ...told },
};

export default config;
