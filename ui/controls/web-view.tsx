import { useImperativeHandle, useRef, useState, type ComponentProps, type Ref } from 'react';
import { StyleSheet, View, type NativeSyntheticEvent } from 'react-native';
import { WebView, type WebViewNavigation } from 'react-native-webview';
import type { WebViewErrorEvent } from 'react-native-webview/lib/WebViewTypes';
// From the sources, as Metro takes the package itself: a second copy would register the view twice, which fails.
import PlatformView from 'react-native-webview/src/RNCWebViewNativeComponent';
import { navigateWebViewToUrl } from '@/utils/browser/same-window';
import { useIsForeground } from '@/utils/shell/use-is-foreground';
import { useLoadBar } from './load-bar';
import { useOtherApps } from './use-other-apps';
import { useStableSource, type AppWebViewHandle, type AppWebViewProps } from './web-view-props';

export type { AppWebViewHandle, AppWebViewProps } from './web-view-props';

const isWithin = (url: string, origins: readonly string[]) =>
  ['about:blank', ...origins].some((origin) => url.startsWith(origin.replace('*', '')));

/** With a wrong certificate the page before is still there; and a phone doesn't send a form again to which one went back. */
const NO_RELOAD = /^(SSL error|net::ERR_CACHE_MISS)/;

/** Every page of the web that the app shows. Any other setting of the platform's web view is passed on. */
export function AppWebView({
  ref,
  source,
  style,
  showTopProgress,
  progressBarColor,
  progressTrackColor,
  progressBarHeight,
  progressContainerStyle,
  onNativeViewRef,
  nativeConfig,
  originWhitelist = ['http://*', 'https://*'],
  onShouldStartLoadWithRequest,
  onLoadStart,
  onLoadProgress,
  onLoadEnd,
  onLoadSubResourceError,
  onError,
  onHttpError,
  onMessage,
  ...rest
}: AppWebViewProps) {
  const webView = useRef<WebView>(null);
  /**
   * While another app is in front, Android may take the memory of a page, and often tells it only on the way back. What is
   * left of its web view stays white and doesn't even reload. So each way back is good for one new view; without that, a
   * page that is gone has failed: it may be too much for the phone each time.
   */
  const [life, live] = useState({ number: 0, isOver: false, mayBegin: false });
  const isForeground = useIsForeground();
  const beginAnew = () => live({ number: life.number + 1, isOver: false, mayBegin: false });
  if (!isForeground && !life.mayBegin) live({ ...life, mayBegin: true });
  if (isForeground && life.isOver && life.mayBegin) beginAnew();
  /** Where a page is missing that no reload would bring. */
  const missing = useRef<string>(undefined);
  useImperativeHandle(ref, () => ({
    ...(webView.current as AppWebViewHandle),
    reload: () => (missing.current ? navigateWebViewToUrl(webView, missing.current) : webView.current?.reload()),
    ...(life.isOver && { reload: beginAnew, goBack: beginAnew }),
  }));
  const { bar, follower } = useLoadBar(webView, {
    showTopProgress,
    progressBarColor,
    progressTrackColor,
    progressBarHeight,
    progressContainerStyle,
  });
  const otherApps = useOtherApps();

  /** A phone tells the start of a page that fails only after its failure, which would be forgotten. It is told here before. */
  const failed = useRef<string>(undefined);
  const refused = useRef<string>(undefined);
  /** A wrong certificate. Where a link or a redirection led to it, a phone calls even the page itself a part of the last one. */
  const untrusted = useRef<WebViewErrorEvent>(undefined);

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
  /** From the very beginning: an address may turn out to be a file, which a phone loads elsewhere. */
  const isLoading = useRef(true);
  function end(event: NativeSyntheticEvent<unknown>) {
    isLoading.current = false;
    follower?.finish();
    onLoadEnd?.(event as NativeSyntheticEvent<WebViewNavigation>);
  }

  return (
    <View style={styles.frame} onTouchStart={otherApps.wish}>
      <WebView
        key={life.number}
        overScrollMode="never"
        sharedCookiesEnabled
        cacheEnabled
        thirdPartyCookiesEnabled
        mixedContentMode="compatibility"
        // The bar tells of loading. The package would hide the page meanwhile: for good where a form led to it, which no phone sends again.
        renderLoading={() => <View />}
        {...rest}
        ref={webView}
        source={useStableSource(source)}
        style={style}
        // By itself the package opens other apps unasked, and of those only the ones that the manifest names.
        originWhitelist={['*']}
        onShouldStartLoadWithRequest={(request) => {
          if (isWithin(request.url, originWhitelist)) return onShouldStartLoadWithRequest?.(request) ?? true;
          otherApps.open(request.url);
          return false;
        }}
        nativeConfig={
          onNativeViewRef
            ? {
                ...nativeConfig,
                component: NativeWebViewRefCapture as unknown as typeof PlatformView,
                props: Object.assign({}, nativeConfig?.props, { appNativeViewRef: onNativeViewRef }),
              }
            : nativeConfig
        }
        onLoadStart={(event) => {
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
        }}
        onLoadProgress={(event) => {
          const { progress = 0 } = event.nativeEvent;
          follower?.report(progress);
          onLoadProgress?.(event);
          // Of a page that changes its address while it loads, a phone may tell no other end.
          if (progress >= 1 && isLoading.current) end(event);
        }}
        onLoadEnd={(event) => {
          // Only a page has an end.
          if (untrusted.current?.nativeEvent.url === event.nativeEvent.url) fail(untrusted.current);
          untrusted.current = undefined;
          end(event);
        }}
        onLoadSubResourceError={(event) => {
          event.persist();
          untrusted.current = event;
          onLoadSubResourceError?.(event);
        }}
        onError={fail}
        onHttpError={(event) => {
          refused.current = event.nativeEvent.url;
          beginToFail(event);
          onHttpError?.(event);
        }}
        onMessage={(event) => {
          if (!follower?.takeMessage(event.nativeEvent.data)) onMessage?.(event);
        }}
        onRenderProcessGone={(event) => {
          live({ ...life, isOver: true });
          if (!isForeground || life.mayBegin) return;
          // The phone gives no reason.
          const nativeEvent = { code: 0, description: '', ...event.nativeEvent };
          fail({ ...event, nativeEvent } as object as WebViewErrorEvent);
        }}
      />
      {bar}
    </View>
  );
}

type PlatformViewProps = ComponentProps<typeof PlatformView>;

/** Lets a native module work in the same view that the web view draws. */
export function NativeWebViewRefCapture({
  ref,
  appNativeViewRef,
  ...rest
}: PlatformViewProps & { ref?: Ref<unknown>; appNativeViewRef: (view: unknown) => void }) {
  const capture = (view: unknown) => {
    if (typeof ref === 'function') ref(view);
    else if (ref) ref.current = view;
    appNativeViewRef(view);
  };
  return <PlatformView {...rest} ref={capture} />;
}

const styles = StyleSheet.create({ frame: { flex: 1, minHeight: 0 } });
