import { isSideLoadingEnabledAsync } from 'expo-device';
import { AppState, Linking } from 'react-native';
import { translate } from '@/i18n/lookup';
import { isGooglePlayBuild, resumeImmediateUpdate, startImmediateUpdate } from '@/modules/google-play-in-app-update';
import {
  openGenericAppMarketDetail,
  openHonorAppStoreSelfUpdate,
  openOppoAppStoreSelfUpdate,
  openVivoAppStoreSelfUpdate,
  packageInstaller,
} from '@/modules/package-installer';
import { openAppStoreForReview } from '@/utils/account/store-review';
import { Alert, confirm } from '@/utils/dialogs';
import { downloadFile, folderIn } from '@/utils/files/local-files';
import { fileNameFromUri, sanitizeFileName } from '@/utils/files/open-files';
import { ENV } from '@/utils/http/config';
import { registerForPushNotificationsAsync } from '@/utils/notification-scheduler';
import { openSettings } from './open-settings';

/** Told from 0 to 1. */
type ProgressListener = (progress: number) => void;

const PACKAGE_TYPE = 'application/vnd.android.package-archive';
const LONGEST_DOWNLOAD = 30 * 60_000;

/**
 * Leads to the newest version of the app: by Google Play, by the phone's market, or by a package that is downloaded here.
 * When none of these works, a page opens to get it from. False when the student hasn't been led anywhere.
 */
export async function openAndroidNativeUpdate(
  storeUrl: string,
  fallbackUrl = ENV.apiBaseUrl,
  onProgress?: ProgressListener,
): Promise<boolean> {
  if (isGooglePlayBuild()) return updateByGooglePlay(storeUrl, fallbackUrl);
  return (
    (await openHonorAppStoreSelfUpdate()) ||
    (await openOppoAppStoreSelfUpdate(versionCodeIn(storeUrl))) ||
    (await openVivoAppStoreSelfUpdate()) ||
    (await openGenericAppMarketDetail()) ||
    // Without the native part the market's page still has its link.
    (!packageInstaller() && (await openAppStoreForReview())) ||
    installAndroidPackageUpdate(storeUrl, fallbackUrl, onProgress)
  );
}

/** A student may have left Google Play's update half-way. */
export const resumeGooglePlayImmediateUpdateIfNeeded = resumeImmediateUpdate;

async function updateByGooglePlay(storeUrl: string, fallbackUrl: string): Promise<boolean> {
  if ((await resumeImmediateUpdate()) || (await startImmediateUpdate()) || (await open(storeUrl))) return true;
  await open(fallbackUrl);
  return false;
}

const versionCodeIn = (url: string) => /[?&]v_code=(\d+)/.exec(url)?.[1];

/** The addresses come from the server. */
async function open(address: string): Promise<boolean> {
  if (!/^(https?|market):/i.test(address)) return false;
  return Linking.openURL(address).then(
    () => true,
    (error) => {
      console.warn('[NativeAppUpdate] The page could not be opened:', error);
      return false;
    },
  );
}

/** Downloads a package and hands it to the system's installer. */
export async function installAndroidPackageUpdate(
  url: string,
  fallbackUrl = ENV.apiBaseUrl,
  onProgress: ProgressListener = () => {},
): Promise<boolean> {
  try {
    // Nobody on the way may exchange what is installed. The server of a development build is this machine's own.
    const isSafe = /^https:/i.test(url) || url.startsWith(`${ENV.apiBaseUrl}/`);
    const installer = packageInstaller();
    if (!isSafe || !/\.apk/i.test(url) || !installer?.installPackage) throw new Error(`No package to install: ${url}`);
    if (!(await mayInstallPackages())) return false;

    onProgress(0);
    if (installer.startPackageDownload) {
      await registerForPushNotificationsAsync();
      await downloadByModule(url, onProgress);
      return true;
    }
    const file = await downloadFile(url, folderIn('cache', 'app-updates'), packageNameOf(url), {
      onProgress: ({ bytesWritten, totalBytes }) => onProgress(totalBytes > 0 ? bytesWritten / totalBytes : 0),
    });
    onProgress(1);
    await installer.installPackage(file, PACKAGE_TYPE);
    return true;
  } catch (error) {
    console.warn('[NativeAppUpdate] The package could not be installed:', error);
    const isOpen = await open(fallbackUrl);
    Alert.alert(
      translate('settings.nativeUpdatePromptTitle'),
      translate(isOpen ? 'settings.nativeUpdateOpenFallbackMessage' : 'common.operationFailed'),
    );
    return false;
  }
}

function packageNameOf(url: string): string {
  const name = sanitizeFileName(fileNameFromUri(url, ''));
  return /\.apk$/i.test(name) ? name : `vuq-update-${Date.now()}.apk`;
}

/** The native part downloads by itself and goes on while the app is in the background. */
function downloadByModule(url: string, onProgress: ProgressListener): Promise<void> {
  const installer = packageInstaller();
  const requestId = `update-${Date.now()}-${Math.random().toString(36).slice(2, 10)}`;
  return new Promise<void>((resolve, reject) => {
    const timer = setTimeout(() => end(new Error('The download took too long')), LONGEST_DOWNLOAD);
    const watch = installer?.addListener?.('PackageInstallerDownloadProgress', (event) => {
      if (event.requestId !== requestId) return;
      onProgress(Math.min(Math.max(Number(event.progress) || 0, 0), 1));
      if (event.status === 'completed') end();
      if (event.status === 'failed') end(new Error('The download failed'));
    });
    function end(error?: unknown) {
      clearTimeout(timer);
      watch?.remove();
      if (error) reject(error);
      else resolve();
    }
    Promise.resolve(installer?.startPackageDownload?.(url, packageNameOf(url), requestId)).catch(end);
  });
}

/** Android lets an app install packages only after the student has allowed it in the system's settings. */
async function mayInstallPackages(): Promise<boolean> {
  if (await isInstallingAllowed()) return true;
  const wantsTo = await confirm({
    title: translate('settings.nativeUpdatePromptTitle'),
    message: translate('settings.nativeUpdateInstallPermissionMessage'),
    confirmText: translate('settings.openSettings'),
  });
  if (!wantsTo) return false;
  try {
    const back = comeBack();
    await (packageInstaller()?.openUnknownAppSourcesSettings ?? openSettings)();
    await back;
    return await isInstallingAllowed();
  } catch (error) {
    console.warn('[NativeAppUpdate] The settings could not be opened:', error);
    return false;
  }
}

async function isInstallingAllowed(): Promise<boolean> {
  try {
    const answer = await packageInstaller()?.canRequestPackageInstalls?.();
    if (answer !== undefined) return answer;
  } catch (error) {
    console.warn('[NativeAppUpdate] The permission could not be read:', error);
  }
  return isSideLoadingEnabledAsync().catch(() => false);
}

/** Resolves once the student has left the app and returned, or after two minutes. */
const comeBack = () =>
  new Promise<void>((resolve) => {
    let hasLeft = AppState.currentState !== 'active';
    const end = (wait: number) => {
      clearTimeout(timer);
      watch.remove();
      setTimeout(resolve, wait);
    };
    const timer = setTimeout(() => end(0), 120_000);
    const watch = AppState.addEventListener('change', (state) => {
      if (state !== 'active') hasLeft = true;
      // The system tells of the new permission a moment later.
      else if (hasLeft) end(300);
    });
  });
