import { TurboModuleRegistry, type TurboModule } from 'react-native';

interface Networking extends TurboModule {
  clearCookies(done: () => void): void;
}

/** Signs the web views out, at the school too. Nobody waits for it: a phone without a web view never answers. */
export const clearWebCookies = () => TurboModuleRegistry.get<Networking>('Networking')?.clearCookies(() => {});
