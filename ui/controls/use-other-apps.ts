import { NavigationContext } from 'expo-router/react-navigation';
import { use, useEffect, useRef } from 'react';
import { translate } from '@/i18n/lookup';
import { confirm, toastError } from '@/utils/dialogs';
import { openOutside } from '@/utils/shell/open-outside';

/** How long after a touch a page may still lead into another app unasked: some ask their server first. */
const WISH_LASTS = 10_000;

/** What a page makes for itself is for no other app. */
const OWN_ADDRESS = /^(about|blob|data|file|filesystem|javascript):/i;

/** For Chrome, which the app's web views pass for, pages write "weixin://pay" as "intent://pay#Intent;scheme=weixin;end". */
function withoutIntent(address: string): string {
  const [, place, scheme] = /^intent:(.*)#Intent;(?:.*;)?scheme=([^;]+);/i.exec(address) ?? [];
  return scheme ? `${scheme}:${place}` : address;
}

/** A page leads into other apps where the student wants it to, and never by itself. */
export function useOtherApps() {
  const navigation = use(NavigationContext);
  /** When the student last wanted something of the page: they opened it, or touched it. */
  const wishedAt = useRef(0);
  /** Else a page could ask without end. */
  const isRefused = useRef(false);

  function wish() {
    wishedAt.current = Date.now();
    isRefused.current = false;
  }
  useEffect(wish, []);

  /** Screen readers press without a touch, and nothing tells that from what a page does by itself. */
  async function ask(address: string) {
    if (isRefused.current || navigation?.isFocused() === false) return;
    // One question at a time.
    isRefused.current = true;
    const mayOpen = await confirm({ title: translate('webView.openApp') });
    isRefused.current = !mayOpen;
    if (mayOpen && !(await openOutside(address))) toastError(translate('messages.actionOpenFailed'));
  }

  function open(target: string) {
    const address = withoutIntent(target);
    if (OWN_ADDRESS.test(address)) return;
    void (Date.now() - wishedAt.current < WISH_LASTS ? openOutside(address) : ask(address));
  }

  return { wish, open };
}
