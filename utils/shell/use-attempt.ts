import { useNavigation } from 'expo-router';
import { useEffect, useRef } from 'react';
import { accountNumber } from '@/utils/http/session';
import { type FailureText, tellFailure } from './tell-failure';
import { useBusy } from './use-busy';

/**
 * What a press does: once at a time, however often it is pressed. A failure is told once, wherever the student is by
 * then, but to nobody who has signed in since; `failure` is what `tellFailure` says where the server gives no reason.
 *
 *     const [saving, attempt] = useAttempt(t('partner.settingsSaveFailed'));
 *     const save = () =>
 *       attempt(async (isHere) => {
 *         await saved(partnerApi.updatePartnerConfig(config));
 *         // Who has gone back meanwhile isn't led back once more.
 *         if (isHere()) router.back();
 *       });
 *
 * Where something was typed, `reopen` opens its form again, in case it was left before the failure (`useLeftForm`). The form
 * of a sheet says whether that is open: it lives on while its sheet is closed.
 */
export function useAttempt(failure?: FailureText, reopen?: () => void, visible = true) {
  const navigation = useNavigation();
  const [busy, run] = useBusy();
  const isOpen = useRef(true);
  useEffect(() => {
    isOpen.current = visible;
    return () => void (isOpen.current = false);
  }, [visible]);

  const isHere = () => isOpen.current && navigation.isFocused();
  const attempt = (work: (isHere: () => boolean) => Promise<unknown>) =>
    run(() => {
      const account = accountNumber();
      return work(isHere).catch((error) => {
        if (accountNumber() !== account) return;
        if (!isOpen.current) reopen?.();
        tellFailure(error, failure);
      });
    });
  return [busy, attempt] as const;
}
