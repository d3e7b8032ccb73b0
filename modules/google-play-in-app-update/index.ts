import { requireOptionalNativeModule } from 'expo';

/** The store's own update within the app. Only builds for Google Play carry it. */
interface GooglePlayInAppUpdate {
  startImmediateUpdate?(): Promise<boolean>;
  resumeImmediateUpdate?(): Promise<boolean>;
}

const module = () => requireOptionalNativeModule<GooglePlayInAppUpdate>('GooglePlayInAppUpdateModule');

export const isGooglePlayBuild = () => typeof module()?.startImmediateUpdate === 'function';

async function ask(operation: keyof GooglePlayInAppUpdate): Promise<boolean> {
  try {
    return (await module()?.[operation]?.()) === true;
  } catch (error) {
    console.warn('[NativeAppUpdate] Google Play refused:', error);
    return false;
  }
}

/** Goes on with an update that was interrupted; false when there is none. */
export const resumeImmediateUpdate = () => ask('resumeImmediateUpdate');

export const startImmediateUpdate = () => ask('startImmediateUpdate');
