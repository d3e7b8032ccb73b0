import { userApi, type UserProfile } from '@/api/user';
import { useLoad } from '@/utils/shell/use-load';
import type { OtherApp } from './app-logo';

/** The signed-in account as the server knows it. */
export function useAccount() {
  const account = useLoad(() => userApi.getProfile(), [], { needsAccount: true });

  /** After a change that the server has confirmed: shown at once, then asked for anew. */
  function showChange(part: Partial<UserProfile>) {
    account.change((profile) => ({ ...profile, ...part }));
    account.renew();
  }

  function showBinding(app: OtherApp, isBound: boolean) {
    account.change((profile) => ({ ...profile, bindings: { ...profile.bindings, [app]: isBound } }));
    account.renew();
  }

  return { ...account, showChange, showBinding };
}
