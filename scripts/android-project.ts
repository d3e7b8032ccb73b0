import { mkdirSync, writeFileSync } from 'node:fs';
import type { ExpoConfig } from 'expo/config';
import { AndroidConfig, withAndroidManifest, withAndroidStyles, withDangerousMod } from 'expo/config-plugins';

const { getMainApplicationOrThrow } = AndroidConfig.Manifest;
const { assignStylesValue, getAppThemeGroup } = AndroidConfig.Styles;

const named = (name: string) => ({ $: { 'android:name': name } });

/** What the Android project needs beyond Expo's settings. */
export default function withAndroidProject(app: ExpoConfig): ExpoConfig {
  const withManifest = withAndroidManifest(app, (android) => {
    const { manifest } = android.modResults;
    Object.assign(getMainApplicationOrThrow(android.modResults).$, {
      'android:networkSecurityConfig': '@xml/network_security_config',
      'android:dataExtractionRules': '@xml/data_extraction_rules',
    });
    // Without these the app can't see the phone's market, where students rate it, nor WeChat.
    const opening = (scheme: string) => ({
      action: [named('android.intent.action.VIEW')],
      data: [{ $: { 'android:scheme': scheme } }],
    });
    (manifest.queries[0].intent ??= []).push(opening('market'), opening('weixin'));
    return android;
  });

  const withNetworkRules = withDangerousMod(withManifest, [
    'android',
    (android) => {
      const folder = `${android.modRequest.platformProjectRoot}/app/src/main/res/xml`;
      mkdirSync(folder, { recursive: true });
      writeFileSync(`${folder}/network_security_config.xml`, networkRules(app.extra));
      writeFileSync(`${folder}/data_extraction_rules.xml`, NOTHING_LEAVES);
      return android;
    },
  ]);

  return withAndroidStyles(withNetworkRules, (android) => {
    // Lists end without a stretch or a glow, unless one asks for it.
    const calm = { add: true, parent: getAppThemeGroup(), name: 'android:overScrollMode', value: 'never' };
    return { ...android, modResults: assignStylesValue(android.modResults, calm) };
  });
}

const nothing = ['root', 'file', 'database', 'sharedpref', 'external'].map((domain) => `<exclude domain="${domain}" />`).join('');

/** From Android 12 on, `allowBackup` no longer keeps the sessions out of a move from phone to phone. */
const NOTHING_LEAVES = `<data-extraction-rules>
  <cloud-backup>${nothing}</cloud-backup>
  <device-transfer>${nothing}</device-transfer>
</data-extraction-rules>
`;

/** Many schools' systems only speak plain HTTP. Morvik's own server never does in a release. */
function networkRules({ appVariant, apiBaseUrl }: ExpoConfig['extra'] = {}): string {
  const own = appVariant === 'production' && `<domain>${new URL(apiBaseUrl).hostname}</domain>`;
  return `<network-security-config>
  <base-config cleartextTrafficPermitted="true" />
  ${own ? `<domain-config cleartextTrafficPermitted="false">${own}</domain-config>` : ''}
</network-security-config>
`;
}
