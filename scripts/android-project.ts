import { mkdirSync, writeFileSync } from 'node:fs';
import type { ExpoConfig } from 'expo/config';
import { AndroidConfig, withAndroidManifest, withAndroidStyles, withDangerousMod, withMainActivity } from 'expo/config-plugins';

const { addMetaDataItemToMainApplication, getMainActivityOrThrow, getMainApplicationOrThrow } = AndroidConfig.Manifest;
const { assignStylesValue, getAppThemeGroup } = AndroidConfig.Styles;

const named = (name: string) => ({ $: { 'android:name': name } });

/** What the Android project needs beyond Expo's settings. */
export default function withAndroidProject(app: ExpoConfig): ExpoConfig {
  const withManifest = withAndroidManifest(app, (android) => {
    const { manifest } = android.modResults;
    const application = getMainApplicationOrThrow(android.modResults);
    Object.assign(application.$, {
      'android:networkSecurityConfig': '@xml/network_security_config',
      'android:dataExtractionRules': '@xml/data_extraction_rules',
      // None of the app's languages is written from right to left: a phone in Arabic or Uyghur must not mirror the week.
      'android:supportsRtl': 'false',
      // Whatever a package says of itself.
      'tools:replace': 'android:supportsRtl',
    });
    // React Native follows larger texts by itself; else the open page and all that is typed there would be gone.
    getMainActivityOrThrow(android.modResults).$['android:configChanges'] += '|fontScale';
    // Otherwise Google's push service registers the phone at the first start, before the student has agreed to anything.
    addMetaDataItemToMainApplication(application, 'firebase_messaging_auto_init_enabled', 'false');
    // Without these the app can't see the phone's market, where students rate it, nor WeChat, nor what shows a file.
    const opening = (scheme: string, kind = {}) => ({
      action: [named('android.intent.action.VIEW')],
      data: [{ $: { 'android:scheme': scheme, ...kind } }],
    });
    const files = opening('content', { 'android:mimeType': '*/*' });
    (manifest.queries[0].intent ??= []).push(opening('market'), opening('weixin'), files);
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

  const withActivity = withMainActivity(withNetworkRules, (android) => {
    let { contents } = android.modResults;
    for (const [line, code] of Object.entries(ACTIVITY)) {
      if (!contents.includes(line)) throw new Error('The main activity has another form than expected.');
      // With `--no-clean` it is there already.
      if (contents.includes(code)) continue;
      contents = contents.replace(line, (found) => found + code);
    }
    return { ...android, modResults: { ...android.modResults, contents } };
  });

  return withAndroidStyles(withActivity, (android) => {
    // Lists end without a stretch or a glow, unless one asks for it.
    const calm = { add: true, parent: getAppThemeGroup(), name: 'android:overScrollMode', value: 'never' };
    return { ...android, modResults: assignStylesValue(android.modResults, calm) };
  });
}

/** What the main activity does besides, each piece behind the line that it follows. */
const ACTIVITY = {
  'class MainActivity : ReactActivity() {\n': `
  /**
   * With a permission for the camera, a web view would hand it to every page that asks. Photos are taken by the phone's own
   * camera app, which needs none of ours; but the package that calls it insists on one.
   */
  override fun requestPermissions(
      permissions: Array<String>,
      requestCode: Int,
      listener: com.facebook.react.modules.core.PermissionListener?
  ) {
    super.requestPermissions(permissions, requestCode) { code, names, answers ->
      val camera = names.indexOf(android.Manifest.permission.CAMERA)
      if (camera in answers.indices) answers[camera] = android.content.pm.PackageManager.PERMISSION_GRANTED
      listener?.onRequestPermissionsResult(code, names, answers) ?: true
    }
  }

  /** Where Android has ended the app meanwhile, it starts with this link, file, launcher action or tap on a notification. */
  override fun onNewIntent(intent: android.content.Intent) {
    setIntent(intent)
    expo.modules.quickactions.QuickActionsSingleton.launchAction =
        expo.modules.quickactions.ExpoQuickActionsModule.convertShortcutIntent(intent)
    // Those of Google's push service: the packages hear of nothing while the newest scripts are still looked for.
    if (intent.hasExtra("google.message_id")) {
      expo.modules.notifications.notifications.NotificationManager.onNotificationResponseFromExtras(intent.extras!!)
    }
    super.onNewIntent(intent)
  }

  /** A file that the student opens is for another app to show: this one takes such files, too, but none of its own. */
  override fun startActivityForResult(intent: android.content.Intent, requestCode: Int, options: Bundle?) {
    val isOwnFile = intent.action == android.content.Intent.ACTION_VIEW && intent.data?.host.orEmpty().startsWith(packageName)
    if (!isOwnFile) return super.startActivityForResult(intent, requestCode, options)
    val apps = packageManager.queryIntentActivities(intent, android.content.pm.PackageManager.MATCH_DEFAULT_ONLY)
    if (apps.all { it.activityInfo.packageName == packageName }) throw android.content.ActivityNotFoundException()
    val choice = android.content.Intent.createChooser(intent, null)
        .putExtra(android.content.Intent.EXTRA_EXCLUDE_COMPONENTS, arrayOf(componentName))
    super.startActivityForResult(choice, requestCode, options)
  }

  /**
   * The phone's own buttons below the app follow the look that its student chose, which is in the resources alone: else they
   * lie on a white strip below a dark page.
   */
  override fun onConfigurationChanged(newConfig: android.content.res.Configuration) {
    super.onConfigurationChanged(newConfig)
    if (Build.VERSION.SDK_INT < Build.VERSION_CODES.Q) return
    val shade = resources.configuration.uiMode and android.content.res.Configuration.UI_MODE_NIGHT_MASK
    androidx.core.view.WindowCompat.getInsetsController(window, window.decorView).isAppearanceLightNavigationBars =
        shade != android.content.res.Configuration.UI_MODE_NIGHT_YES
  }

`,
  'override fun onCreate(savedInstanceState: Bundle?) {\n': `    // What started the app once is done with when the student only comes back to it.
    val isOld = intent.flags and android.content.Intent.FLAG_ACTIVITY_LAUNCHED_FROM_HISTORY != 0
    if (savedInstanceState != null || isOld) intent = android.content.Intent(this, javaClass)

`,
};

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
