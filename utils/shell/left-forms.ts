import { router, useLocalSearchParams, usePathname, useRoute, type Href } from 'expo-router';
import { useEffect, useState } from 'react';
import { allDialogsRead } from '@/utils/dialogs';
import { accountNumber, currentStudent, tokenManager, useAccountNumber } from '@/utils/http/session';
import { createStore } from './store';

interface LeftForm {
  id: string;
  account: number;
  page: { pathname: string; params?: object };
  typed: unknown;
  isOpen?: boolean;
}

const left = createStore<{ forms: readonly LeftForm[] }>({ forms: [] });

/**
 * A form may be left while it saves. If that fails, its page opens again with all that was typed: wherever the student is
 * by then, and after signing in again where the session has ended.
 *
 *     const { typed, reopen } = useLeftForm<Draft>();
 *     const [draft, setDraft] = useState(typed ?? EMPTY);
 *     const [saving, attempt] = useAttempt(t('…'), () => reopen(draft));
 *
 * A sheet names the page on which its form can be found.
 */
export function useLeftForm<Typed>(page?: LeftForm['page']) {
  const route = useRoute();
  const account = useAccountNumber();
  const { left: id } = useLocalSearchParams<{ left?: string }>();
  const [typed] = useState(() => left.get().forms.find((form) => form.id === id)?.typed as Typed | undefined);
  useEffect(() => {
    if (id) left.set({ forms: left.get().forms.filter((form) => form.id !== id) });
  }, [id]);

  const reopen = (given: Typed) =>
    reopenForm(page ?? { pathname: `/${route.name}`, params: route.params }, given, account);
  return { typed, reopen };
}

/** The same for a form that nobody has open any more: `typed` is what its own `useLeftForm` takes along. */
export function reopenForm(page: LeftForm['page'], typed: unknown, account = accountNumber()) {
  const { forms } = left.get();
  left.set({ forms: [...forms, { id: `${Date.now()}${forms.length}`, account, page, typed }] });
}

/** No form opens above these pages: they lead away when they are done. */
const SIGN_IN = ['/login', '/profile-complete'];

/** Opens the forms that were left, for the student who has typed them. */
export function useLeftFormsAgain() {
  const account = useAccountNumber();
  const path = usePathname();
  const waiting = left.useValue(({ forms }) => forms.find(({ isOpen }) => !isOpen));

  useEffect(() => {
    left.set({ forms: left.get().forms.filter((form) => form.account === account) });
  }, [account, waiting]);

  useEffect(() => {
    if (!waiting || SIGN_IN.includes(path)) return;
    let isOver = false;
    void isSessionAwaited().then(async (isAwaited) => {
      await allDialogsRead();
      if (isAwaited || isOver || !left.get().forms.includes(waiting)) return;
      left.set({ forms: left.get().forms.map((form) => (form === waiting ? { ...form, isOpen: true } : form)) });
      const { pathname, params } = waiting.page;
      router.push({ pathname, params: { ...params, left: waiting.id } } as Href);
    });
    return () => void (isOver = true);
  }, [waiting, path]);
}

/** The session has run out, and its student hasn't signed in again. */
const isSessionAwaited = async () => !(await tokenManager.getToken()) && (await currentStudent()) !== '';
