import { useImperativeHandle, useRef, useState, type ComponentProps, type Ref } from 'react';
import { StyleSheet, View } from 'react-native';
import { WebView } from 'react-native-webview';
import type { WebViewErrorEvent } from 'react-native-webview/lib/WebViewTypes';
// From the sources, as Metro takes the package itself: a second copy would register the view twice, which fails.
import PlatformView from 'react-native-webview/src/RNCWebViewNativeComponent';
import { navigateWebViewToUrl } from '@/utils/browser/same-window';
import { useIsForeground } from '@/utils/shell/use-is-foreground';
import { useLoadBar } from './load-bar';
import { useOtherApps } from './use-other-apps';
import { usePageEvents } from './use-page-events';
import { useStableSource, type AppWebViewHandle, type AppWebViewProps } from './web-view-props';

export type { AppWebViewHandle, AppWebViewProps } from './web-view-props';

const isWithin = (url: string, origins: readonly string[]) =>
  ['about:blank', ...origins].some((origin) => url.startsWith(origin.replace('*', '')));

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
  const { bar, follower } = useLoadBar(webView, {
    showTopProgress,
    progressBarColor,
    progressTrackColor,
    progressBarHeight,
    progressContainerStyle,
  });
  const { events, fail, missing } = usePageEvents(follower, rest);
  useImperativeHandle(ref, () => ({
    ...(webView.current as AppWebViewHandle),
    reload: () => (missing.current ? navigateWebViewToUrl(webView, missing.current) : webView.current?.reload()),
    ...(life.isOver && { reload: beginAnew, goBack: beginAnew }),
  }));
  const otherApps = useOtherApps();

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
        {...events}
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
