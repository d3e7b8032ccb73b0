import { Linking } from 'react-native';
import { ENV } from '@/utils/http/config';

/** Leads to the newest version of the app: its place in the market, else a page to get it from. */
export async function openAndroidNativeUpdate(storeUrl: string, fallbackUrl = ENV.apiBaseUrl): Promise<boolean> {
  for (const address of [storeUrl, fallbackUrl]) {
    try {
      if (!address) continue;
      await Linking.openURL(address);
      return true;
    } catch (error) {
      console.warn('The update could not be opened:', error);
    }
  }
  return false;
}
