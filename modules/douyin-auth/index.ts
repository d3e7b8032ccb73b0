import { requireOptionalNativeModule } from 'expo';
import { translate } from '@/i18n/lookup';

/** Douyin's own sign-in on the phone. */
interface DouyinAuth {
  /** Opens Douyin, and answers once the student has agreed there. */
  authorizeAsync(scope: string, state: string): Promise<{ code?: string; state?: string }>;
}

const native = requireOptionalNativeModule<DouyinAuth>('DouyinAuth');
if (!native) console.info('[douyin-native] module not available');

export async function authorizeWithDouyinNativeAsync({ scope, state }: { scope: string; state: string }) {
  if (!native) throw new Error(translate('login.douyinUnavailable'));
  return native.authorizeAsync(scope, state);
}

/** The student turned back in Douyin. */
export function isDouyinAuthCancelled(error: unknown): boolean {
  const { code, message } = (error ?? {}) as { code?: unknown; message?: unknown };
  return code === 'ERR_DOUYIN_AUTH_CANCELLED' || /cancel/i.test(String(message));
}
