import { useEffect, useEffectEvent, useImperativeHandle, useRef, useState, type CSSProperties } from 'react';
import { View, type NativeSyntheticEvent } from 'react-native';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';
import { withoutSession } from '@/utils/browser/session-address';
import { HintCard } from './hint-card';
import { createVisits, followFrame, pageOf, runInPage, type FramePage, type NavigateEvent } from './frame-page';
import { useLoadBar } from './load-bar';
import { useStableSource, type AppWebViewHandle, type AppWebViewProps } from './web-view-props';

export type { AppWebViewHandle, AppWebViewProps } from './web-view-props';

/**
 * In the browser a page stands in a frame. Scripts and messages work with pages of the app's own origin.
 * A page given as HTML is shut off from the app; a page of another origin opens in a tab of its own.
 */
export function AppWebView(props: AppWebViewProps) {
  const source = useStableSource(props.source);
  if (!source) return <View style={props.style} />;
  if ('html' in source) return <InlinePage {...props} html={source.html} />;
  if (!URL.canParse(source.uri, window.location.href)) return <NoPage {...props} address={source.uri} />;
  const address = new URL(source.uri, window.location.href);
  return address.origin === window.location.origin ? (
    <OwnPage {...props} address={address.href} />
  ) : (
    <ForeignPage {...props} address={address} />
  );
}

/** What every event of a web view tells. */
const eventOf = <Detail extends object>(detail: Detail) =>
  ({
    nativeEvent: { title: '', loading: false, canGoBack: false, canGoForward: false, lockIdentifier: 0, ...detail },
  }) as unknown as NativeSyntheticEvent<any>;

/** For pages of other origins, which scripts can't be put into. */
const openTab = (address: string) => void window.open(withoutSession(address), '_blank', 'noopener,noreferrer');

/** A page keeps its own shades, whatever the app's theme is. */
const whole: CSSProperties = { border: 0, width: '100%', height: '100%', display: 'block', colorScheme: 'normal' };

const paper: CSSProperties = { ...whole, background: '#fff' };

function OwnPage({ address, ref, style, ...props }: AppWebViewProps & { address: string }) {
  const { t } = useLanguage();
  const styles = useStyles();
  const frame = useRef<HTMLIFrameElement>(null);
  const handle = useRef<AppWebViewHandle>(null);
  const [visits] = useState(createVisits);
  /** Where the frame was last sent. Of a page that can't be shown it doesn't tell the address. */
  const heading = useRef(address);
  const { bar, follower } = useLoadBar(handle, props);

  useImperativeHandle(handle, () => {
    const lead = (target?: string) => {
      if (!target) return;
      heading.current = target;
      frame.current?.contentWindow?.location.replace(target);
    };
    return {
      injectJavaScript: (script) => runInPage(pageOf(frame.current), script),
      reload: () => {
        const page = pageOf(frame.current);
        // Safari leaves the frame empty when the page couldn't be reached.
        if (page && page.location.href !== 'about:blank') page.location.reload();
        else lead(heading.current);
      },
      stopLoading: () => pageOf(frame.current)?.stop(),
      goBack: () => lead(visits.go(-1)),
      goForward: () => lead(visits.go(1)),
    };
  }, [visits]);
  useImperativeHandle(ref, () => handle.current!, []);

  const describe = (page: FramePage | null, loading: boolean) => ({
    url: page ? page.location.href : heading.current,
    title: page ? page.document.title : '',
    loading,
    canGoBack: visits.canGo(-1),
    canGoForward: visits.canGo(1),
  });

  const receive = useEffectEvent((page: FramePage, message: unknown) => {
    const data = String(message);
    if (!follower?.takeMessage(data)) props.onMessage?.(eventOf({ ...describe(page, false), data }));
  });

  const tellPlace = (page: FramePage | null) =>
    props.onNavigationStateChange?.(eventOf(describe(page, false)).nativeEvent);

  /** Pages with an app of their own change their address without loading. */
  const moveWithin = useEffectEvent((page: FramePage, isNew: boolean) => {
    visits.visit(page.location.href, isNew);
    tellPlace(page);
  });

  /** Links, forms and the page's own scripts ask before they go elsewhere, as on a phone. */
  const holdBack = useEffectEvent((page: FramePage, event: NavigateEvent) => {
    const { navigationType, destination, cancelable } = event;
    const { url, sameDocument } = destination;
    if (!['push', 'replace'].includes(navigationType)) return;
    // Its address is the new one once the event is over.
    if (sameDocument) return void setTimeout(() => moveWithin(page, navigationType === 'push'));
    if (!cancelable) return;
    const request = eventOf({ url, isTopFrame: true, hasTargetFrame: true, navigationType: 'other' }).nativeEvent;
    if (props.onShouldStartLoadWithRequest?.(request) === false) return event.preventDefault();
    // Only a press may open a tab.
    if (new URL(url).origin !== window.location.origin && page.navigator.userActivation?.isActive) {
      event.preventDefault();
      openTab(url);
    } else heading.current = url;
  });

  const begin = useEffectEvent((page: FramePage) => {
    page.ReactNativeWebView = { postMessage: (message) => receive(page, message) };
    page.navigation?.addEventListener('navigate', (event) => holdBack(page, event));
    follower?.start();
    props.onLoadStart?.(eventOf(describe(page, true)));
    runInPage(page, props.injectedJavaScriptBeforeContentLoaded);
  });

  const finish = useEffectEvent((page: FramePage | null) => {
    follower?.finish();
    visits.visit(page ? page.location.href : heading.current);
    if (!page) {
      const failure = eventOf({ ...describe(null, false), code: -1, description: '' });
      props.onError?.(failure);
      props.onLoadEnd?.(failure);
      return tellPlace(null);
    }
    runInPage(page, props.injectedJavaScript);
    const state = describe(page, false);
    const [visit] = page.performance.getEntriesByType('navigation') as PerformanceNavigationTiming[];
    if (visit?.responseStatus >= 400) {
      props.onHttpError?.(eventOf({ ...state, statusCode: visit.responseStatus, description: '' }));
    }
    props.onLoad?.(eventOf(state));
    props.onLoadEnd?.(eventOf(state));
    tellPlace(page);
  });

  useEffect(
    () => followFrame(frame.current!, { begun: (page) => begin(page), loaded: (page) => finish(page) }),
    [],
  );

  return (
    <View style={[styles.frame, style]}>
      <iframe ref={frame} src={address} title={t('explore.webviewDefaultTitle')} style={paper} />
      {bar}
    </View>
  );
}

/** The way to the app for a page that can't reach it. */
const CHANNEL = `<script>window.ReactNativeWebView = { postMessage: (message) => parent.postMessage(String(message), '*') };</script>`;

/** Has an origin of its own, so that nothing in it can reach what the app stores. */
function InlinePage({ html, style, javaScriptEnabled = true, ...props }: AppWebViewProps & { html: string }) {
  const { t } = useLanguage();
  const styles = useStyles();
  const frame = useRef<HTMLIFrameElement>(null);
  const listens = !!props.onMessage;

  const receive = useEffectEvent(({ source, data }: MessageEvent) => {
    if (source && source === frame.current?.contentWindow) props.onMessage?.(eventOf({ url: 'about:srcdoc', data: String(data) }));
  });
  useEffect(() => {
    if (!listens) return;
    const hear = (event: MessageEvent) => receive(event);
    window.addEventListener('message', hear);
    return () => window.removeEventListener('message', hear);
  }, [listens]);

  return (
    <View style={[styles.frame, style]}>
      <iframe
        ref={frame}
        srcDoc={listens ? html.replace(/<head[^>]*>|^/i, (begin) => begin + CHANNEL) : html}
        sandbox={`allow-popups allow-popups-to-escape-sandbox ${javaScriptEnabled ? 'allow-scripts' : ''}`}
        title={t('explore.webviewDefaultTitle')}
        style={whole}
        onLoad={() => {
          const state = eventOf({ url: 'about:srcdoc' });
          props.onLoad?.(state);
          props.onLoadEnd?.(state);
        }}
      />
    </View>
  );
}

/** An address that can't be one fails as a page that can't be reached. */
function NoPage({ address, style, onError, onLoadEnd }: AppWebViewProps & { address: string }) {
  const tell = useEffectEvent(() => {
    const failure = eventOf({ url: address, code: -1, description: '' });
    onError?.(failure);
    onLoadEnd?.(failure);
  });
  useEffect(() => tell(), [address]);
  return <View style={style} />;
}

function ForeignPage({ address, style, onLoadEnd }: AppWebViewProps & { address: URL }) {
  const { t } = useLanguage();
  const styles = useStyles();
  const tell = useEffectEvent(() => onLoadEnd?.(eventOf({ url: address.href })));
  useEffect(() => tell(), [address.href]);

  const isPage = address.protocol === 'https:' || address.protocol === 'http:';
  return (
    <View style={[styles.frame, style]}>
      <HintCard
        picture="open-outline"
        text={t(isPage ? 'webView.opensOutside' : 'common.pathInvalid')}
        hint={address.host}
        action={
          isPage
            ? {
                title: t('webView.openOutside'),
                onPress: () => openTab(address.href),
              }
            : undefined
        }
      />
    </View>
  );
}

const useStyles = makeStyles((theme) => ({
  frame: { flex: 1, minHeight: 0, backgroundColor: theme.background },
}));
