import { TurboModuleRegistry, type TurboModule } from 'react-native';
import { clearWebStorage } from '@/modules/web-storage';

interface Networking extends TurboModule {
  clearCookies(done: () => void): void;
}

/**
 * Signs the web views out, at the school too: some pages keep their session in a cookie, others in a storage of their own.
 * Nobody waits for it: a phone without a web view never answers.
 */
export function endWebSessions() {
  TurboModuleRegistry.get<Networking>('Networking')?.clearCookies(() => {});
  clearWebStorage().catch(() => {});
}
