import { openBrowserAsync } from 'expo-web-browser';
import { Linking } from 'react-native';

/** Hands an address to whatever app opens it; false when none does. Asking first would rule out most apps. */
export async function openOutside(address: string): Promise<boolean> {
  try {
    // An empty address is refused before there is a promise.
    await Linking.openURL(address);
    return true;
  } catch {
    return false;
  }
}

/** Opens a page in the phone's own browser, above the app where that is possible. */
export const openInBrowser = (address: string): Promise<boolean> =>
  openBrowserAsync(address).then(
    () => true,
    () => openOutside(address),
  );
