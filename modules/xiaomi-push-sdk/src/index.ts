import { requireOptionalNativeModule } from 'expo';
import { optionalModule, pushService } from '../../push-service';

const MODULE = 'XiaomiPushModule';

export const { isSupportedAsync, getCachedRegIdAsync, getRegIdAsync } = pushService(MODULE, 'RegId');

/** What this phone says about its super island; `null` where it can't tell. */
export interface SuperIslandDiagnostics {
  nativeModuleAvailable: boolean;
  contextAvailable: boolean;
  superIslandConfigPresent: boolean | null;
  islandFeatureEnabled: boolean | null;
  /** 0 when there is none. */
  focusProtocolVersion: number;
  focusPermissionGranted: boolean;
  notificationsEnabled: boolean | null;
  supported: boolean;
}

interface SuperIsland {
  isSuperIslandSupportedAsync(): Promise<boolean>;
  getFocusProtocolVersionAsync(): Promise<number>;
  hasFocusPermissionAsync(): Promise<boolean>;
  /** Takes its content as JSON. */
  showSuperIslandAsync(content: string): Promise<boolean>;
  cancelSuperIslandAsync(): Promise<boolean>;
}

const island = optionalModule<SuperIsland>(MODULE, {
  isSuperIslandSupportedAsync: false,
  getFocusProtocolVersionAsync: 0,
  hasFocusPermissionAsync: false,
  showSuperIslandAsync: false,
  cancelSuperIslandAsync: false,
});

export const { isSuperIslandSupportedAsync, getFocusProtocolVersionAsync, hasFocusPermissionAsync, cancelSuperIslandAsync } =
  island;

/** Shows the island, or replaces what it shows. */
export const showSuperIslandAsync = (content: object): Promise<boolean> =>
  island.showSuperIslandAsync(JSON.stringify(content));

export async function getSuperIslandDiagnosticsAsync(): Promise<SuperIslandDiagnostics> {
  const phone = requireOptionalNativeModule<{
    /** Older builds lack it. */
    getSuperIslandDiagnosticsAsync?(): Promise<SuperIslandDiagnostics>;
  }>(MODULE);
  if (phone?.getSuperIslandDiagnosticsAsync) return phone.getSuperIslandDiagnosticsAsync();
  const [supported, focusProtocolVersion, focusPermissionGranted] = await Promise.all([
    isSuperIslandSupportedAsync(),
    getFocusProtocolVersionAsync(),
    hasFocusPermissionAsync(),
  ]);
  return {
    nativeModuleAvailable: phone !== null,
    contextAvailable: phone !== null,
    superIslandConfigPresent: null,
    islandFeatureEnabled: null,
    focusProtocolVersion,
    focusPermissionGranted,
    notificationsEnabled: null,
    supported,
  };
}
