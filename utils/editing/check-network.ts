import { Platform } from 'react-native';
import { serviceAddress } from '@/utils/http/config';

const PATIENCE = 5_000;

/** A browser's script can't read what a foreign host answers, so there the app's own one is asked. */
const probeAddress = () => (Platform.OS === 'web' ? globalThis.location.origin : serviceAddress('probeUrl'));

/** Whether the phone has a line to the world, so that a dead one is told before anything is sent. */
export async function checkNetwork(): Promise<boolean> {
  const address = probeAddress();
  if (!address) return true;
  const patience = new AbortController();
  const timer = setTimeout(() => patience.abort(), PATIENCE);
  try {
    return (await fetch(address, { method: 'HEAD', cache: 'no-store', signal: patience.signal })).ok;
  } catch {
    return false;
  } finally {
    clearTimeout(timer);
  }
}
