import { requireOptionalNativeModule } from 'expo';

export interface PackageDownloadEvent {
  requestId: string;
  progress?: number;
  totalBytesWritten?: number;
  totalBytesExpectedToWrite?: number;
  status?: string;
}

/**
 * Installs a newer version of this app, by the phone's market or from a package file. The native part must refuse a
 * package whose id or signing certificate isn't this app's own: its address comes over the network.
 */
interface PackageInstaller {
  isHonorAppStoreSelfUpdateAvailable?(): Promise<boolean>;
  openHonorAppStoreSelfUpdate?(): Promise<boolean>;
  isOppoAppStoreSelfUpdateAvailable?(): Promise<boolean>;
  openOppoAppStoreSelfUpdate?(versionCode?: string): Promise<boolean>;
  isVivoAppStoreSelfUpdateAvailable?(): Promise<boolean>;
  openVivoAppStoreSelfUpdate?(): Promise<boolean>;
  isGenericAppMarketDetailAvailable?(): Promise<boolean>;
  openGenericAppMarketDetail?(): Promise<boolean>;
  canRequestPackageInstalls?(): Promise<boolean>;
  openUnknownAppSourcesSettings?(): Promise<unknown>;
  /** Hands the whole package to the system's installer by itself; reports by events until then. */
  startPackageDownload?(url: string, fileName: string, requestId: string): Promise<unknown>;
  installPackage?(fileUri: string, mimeType: string): Promise<unknown>;
  addListener?(
    event: 'PackageInstallerDownloadProgress',
    listener: (event: PackageDownloadEvent) => void,
  ): { remove(): void };
}

/** `null` on a phone whose build lacks it. */
export const packageInstaller = () => requireOptionalNativeModule<PackageInstaller>('PackageInstallerModule');

/** False when the operation is missing, and whenever it fails. */
async function succeeds(call: (installer: PackageInstaller) => Promise<boolean> | undefined): Promise<boolean> {
  try {
    const installer = packageInstaller();
    return !!installer && (await call(installer)) === true;
  } catch (error) {
    console.warn('[NativeAppUpdate] The market refused:', error);
    return false;
  }
}

export const openHonorAppStoreSelfUpdate = async () =>
  (await succeeds((phone) => phone.isHonorAppStoreSelfUpdateAvailable?.())) &&
  succeeds((phone) => phone.openHonorAppStoreSelfUpdate?.());

export const openOppoAppStoreSelfUpdate = async (versionCode?: string) =>
  (await succeeds((phone) => phone.isOppoAppStoreSelfUpdateAvailable?.())) &&
  succeeds((phone) => phone.openOppoAppStoreSelfUpdate?.(versionCode));

export const openVivoAppStoreSelfUpdate = async () =>
  (await succeeds((phone) => phone.isVivoAppStoreSelfUpdateAvailable?.())) &&
  succeeds((phone) => phone.openVivoAppStoreSelfUpdate?.());

export const openGenericAppMarketDetail = async () =>
  (await succeeds((phone) => phone.isGenericAppMarketDetailAvailable?.())) &&
  succeeds((phone) => phone.openGenericAppMarketDetail?.());
