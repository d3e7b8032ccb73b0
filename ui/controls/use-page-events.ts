import { useRef } from 'react';
import type { NativeSyntheticEvent } from 'react-native';
import type { WebViewNavigation } from 'react-native-webview';
import type { WebViewErrorEvent } from 'react-native-webview/lib/WebViewTypes';
import type { useLoadBar } from './load-bar';
import type { AppWebViewProps } from './web-view-props';

type Listeners = Pick<
  AppWebViewProps,
  'onLoadStart' | 'onLoadProgress' | 'onLoadEnd' | 'onLoadSubResourceError' | 'onError' | 'onHttpError'
>;

/** With a wrong certificate the page before is still there; and a phone doesn't send a form again to which one went back. */
const NO_RELOAD = /^(SSL error|net::ERR_CACHE_MISS)/;

/** Puts in order what a phone tells of a page: it starts, may fail, and ends. The load bar follows. */
export function usePageEvents(
  follower: ReturnType<typeof useLoadBar>['follower'],
  { onLoadStart, onLoadProgress, onLoadEnd, onLoadSubResourceError, onError, onHttpError }: Listeners,
) {
  /** Where a page is missing that no reload would bring. */
  const missing = useRef<string>(undefined);
  /** A phone tells the start of a page that fails only after its failure, which would be forgotten. It is told here before. */
  const failed = useRef<string>(undefined);
  const refused = useRef<string>(undefined);
  /** A wrong certificate. Where a link or a redirection led to it, a phone calls even the page itself a part of the last one. */
  const untrusted = useRef<WebViewErrorEvent>(undefined);
  /** From the very beginning: an address may turn out to be a file, which a phone loads elsewhere. */
  const isLoading = useRef(true);

  function beginToFail(event: NativeSyntheticEvent<unknown>) {
    follower?.finish();
    onLoadStart?.(event as NativeSyntheticEvent<WebViewNavigation>);
  }
  function fail(event: WebViewErrorEvent) {
    const { url, description } = event.nativeEvent;
    failed.current = url;
    missing.current = NO_RELOAD.test(description) ? url : undefined;
    beginToFail(event);
    onError?.(event);
  }
  function end(event: NativeSyntheticEvent<unknown>) {
    isLoading.current = false;
    follower?.finish();
    onLoadEnd?.(event as NativeSyntheticEvent<WebViewNavigation>);
  }

  const events: Listeners = {
    onLoadStart(event) {
      const { url, loading } = event.nativeEvent;
      const isTold = url === refused.current || (url === failed.current && !loading);
      refused.current = undefined;
      if (isTold) return;
      missing.current = undefined;
      isLoading.current = true;
      follower?.start();
      onLoadStart?.(event);
      // A page that only changes its address loads nothing, and has no end of its own.
      if (!loading) end(event);
    },
    onLoadProgress(event) {
      const { progress = 0 } = event.nativeEvent;
      follower?.report(progress);
      onLoadProgress?.(event);
      // Of a page that changes its address while it loads, a phone may tell no other end.
      if (progress >= 1 && isLoading.current) end(event);
    },
    onLoadEnd(event) {
      // Only a page has an end.
      if (untrusted.current?.nativeEvent.url === event.nativeEvent.url) fail(untrusted.current);
      untrusted.current = undefined;
      end(event);
    },
    onLoadSubResourceError(event) {
      event.persist();
      untrusted.current = event;
      onLoadSubResourceError?.(event);
    },
    onError: fail,
    onHttpError(event) {
      refused.current = event.nativeEvent.url;
      beginToFail(event);
      onHttpError?.(event);
    },
  };
  return { events, fail, missing };
}
