import Constants from 'expo-constants';
import * as Device from 'expo-device';
import { getLocales } from 'expo-localization';
import { Platform } from 'react-native';
import { getAppBuild } from '@/utils/shell/app-version';
import { buildSettings } from '@/utils/shell/build-settings';
import { stored } from '@/utils/storage/stored';
import { getAppChannel } from './config';

/** What the server learns of the app and the device, once the student has agreed to it. */
export async function appHeaders(): Promise<Record<string, string>> {
  const language = await appLanguage();
  const headers = {
    'x-app-channel': getAppChannel(),
    'x-app-version': Constants.expoConfig?.version,
    'x-app-build': getAppBuild(),
    'x-app-env': buildSettings.appVariant,
    'x-device-type': 'android',
    'x-app-language': language,
    'Accept-Language': language,
    'x-os-name': Device.osName || 'Android',
    'x-os-version': Device.osVersion || String(Platform.Version),
    'x-device-model': Device.modelName || Device.deviceName,
    'x-timezone': Intl.DateTimeFormat().resolvedOptions().timeZone,
  };
  return Object.fromEntries(
    Object.entries(headers).filter((header): header is [string, string] => canBeSent(header[1])),
  );
}

/** A header with other characters fails the whole call, and a phone's name may hold any. */
const canBeSent = (value: string | null | undefined) => !!value && /^[\x20-\x7e]+$/.test(value);

async function appLanguage(): Promise<string> {
  try {
    const chosen = (await stored.languageMode.get())?.trim();
    if (chosen && chosen !== 'auto') return chosen.replace('_', '-');
  } catch (error) {
    console.warn('The chosen language could not be read:', error);
  }
  const [locale] = getLocales();
  return locale?.languageTag?.replace('_', '-') || locale?.languageCode || 'zh-CN';
}
