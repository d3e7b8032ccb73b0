import { requireOptionalNativeModule } from 'expo';
import type { QqAuthorisation } from '@/api/user';

/** How a visit to QQ ended. */
export interface QqLoginResult extends Partial<QqAuthorisation> {
  success?: boolean;
  userCancelled?: boolean;
  errorMessage?: string;
  errorCode?: number | string;
  errorDetail?: string;
}

/** QQ's own sign-in on the phone. */
interface QqLogin {
  init(appId: string, universalLink: string | null): Promise<unknown>;
  isQQInstalledAsync(): Promise<boolean>;
  /** Opens QQ; the outcome comes as one `onLoginFinished`. */
  login(permissions: string[]): Promise<unknown>;
  /** Of the last visit. */
  getLoginTokenInfo(): Promise<Partial<QqAuthorisation> | null>;
  addListener(event: 'onLoginFinished', listener: (result: QqLoginResult) => void): { remove(): void };
}

/** `null` when this phone can't ask QQ. */
export const qqLogin = requireOptionalNativeModule<QqLogin>('QqLoginModule');
