import { Linking } from 'react-native';

/** Hands an address to whatever app opens it; false when none does. */
export async function openOutside(address: string): Promise<boolean> {
  try {
    if (!(await Linking.canOpenURL(address))) return false;
    await Linking.openURL(address);
    return true;
  } catch {
    return false;
  }
}
