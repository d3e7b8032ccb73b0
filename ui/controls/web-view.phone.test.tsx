import { act, cleanup, fireEvent, render } from '@testing-library/react-native/pure';
import { createRef } from 'react';
import { ActivityIndicator, AppState, Linking, NativeModules } from 'react-native';
import { BrowserPage } from '@/ui/browser/browser-page';
import { LanguageProvider } from '@/ui/providers/language';
import { BROWSER_AT_START, createBrowser } from '@/utils/browser/browser';
import { dismissAndroidAlert, subscribeAndroidAlertQueue, type QueuedDialog } from '@/utils/dialogs';
import { AppWebView, type AppWebViewHandle } from './web-view';

afterEach(cleanup);

test('a page leads into another app when it was just opened or touched; later it has to ask, and not again after a no', async () => {
  const mayLoad = jest.fn();
  NativeModules.RNCWebViewModule.shouldStartLoadWithLockIdentifier = mayLoad;
  const open = jest.spyOn(Linking, 'openURL').mockResolvedValue(true);
  const clock = jest.spyOn(Date, 'now').mockReturnValue(0);
  let questions: readonly QueuedDialog[] = [];
  const stop = subscribeAndroidAlertQueue((now) => (questions = now));
  const page = render(<AppWebView testID="page" source={{ uri: 'https://morvik.example' }} />).getByTestId('page');

  const lead = (second: number, url: string) => {
    clock.mockReturnValue(second * 1000);
    fireEvent(page, 'shouldStartLoadWithRequest', { nativeEvent: { url, lockIdentifier: second } });
    return questions.length;
  };
  const answer = async (button: 0 | 1) => {
    const [{ id, buttons }] = questions;
    dismissAndroidAlert(id);
    buttons[button].onPress?.();
    await act(async () => {});
  };

  expect(lead(1, 'intent://pay#Intent;package=com.tencent.mm;scheme=weixin;end')).toBe(0);
  expect(lead(59, 'data:text/html,ad')).toBe(0);
  expect(lead(60, 'tel:+8610')).toBe(1);
  expect(lead(61, 'tel:+8610')).toBe(1);
  await answer(1);
  expect(lead(98, 'market://details?id=ad')).toBe(1);
  await answer(0);
  expect(lead(99, 'market://details?id=ad')).toBe(0);
  expect(lead(121, 'https://morvik.example/next')).toBe(0);
  fireEvent(page, 'touchStart');
  expect(lead(122, 'mailto:lin@example.edu')).toBe(0);
  clock.mockRestore();
  stop();

  expect(open.mock.calls.flat()).toEqual(['weixin://pay', 'tel:+8610', 'mailto:lin@example.edu']);
  expect(mayLoad.mock.calls.filter(([may]) => may)).toEqual([[true, 121]]);
});

test('a page that fails stays failed, though a phone tells its start last; one that changes its address has loaded', () => {
  const heard: string[] = [];
  const hear = (what: string) => () => void heard.push(what);
  const page = render(
    <AppWebView
      testID="page"
      source={{ uri: 'https://morvik.example' }}
      onLoadStart={hear('start')}
      onLoadEnd={hear('end')}
      onError={hear('error')}
      onHttpError={hear('refused')}
    />,
  ).getByTestId('page');
  /** In the order of Android's web view. */
  const tell = (...events: [name: string, url: string, loading: boolean][]) => {
    heard.length = 0;
    for (const [name, url, loading] of events) {
      fireEvent(page, name, { nativeEvent: { url, loading, progress: 1 }, persist() {}, isDefaultPrevented: () => true });
    }
    return heard.join(' ');
  };

  expect(tell(['loadingProgress', '/file', false])).toBe('end');
  expect(tell(['loadingFinish', '/a', false], ['loadingError', '/a', false], ['loadingStart', '/a', false])).toBe('end start error end');
  // Another try.
  expect(tell(['loadingStart', '/a', true], ['loadingFinish', '/a', false])).toBe('start end');
  expect(tell(['httpError', '/b', true], ['loadingStart', '/b', true], ['loadingFinish', '/b', false])).toBe('start refused end');
  expect(tell(['loadingStart', '/b', true], ['loadingFinish', '/b', false])).toBe('start end');
  expect(tell(['loadingStart', '/b#2', false])).toBe('start end');
  expect(tell(['loadingStart', '/b#3', true], ['loadingProgress', '/b#3', true])).toBe('start end');
  // Without a word of the server's own.
  expect(tell(['httpError', '/e', true], ['loadingFinish', '/e', true], ['loadingStart', '/e', true])).toBe('start refused end');
  // Wrong certificates: of a picture, and of a page that a link led to.
  expect(tell(['loadingSubResourceError', '/c.png', true], ['loadingFinish', '/c', false])).toBe('end');
  expect(tell(['loadingSubResourceError', '/d', false], ['loadingFinish', '/d', false])).toBe('start error end');
});

test('a page that is loaded anew stays in sight: of one that a form led to, a phone never tells the end', () => {
  const handle = createRef<AppWebViewHandle>();
  const { UNSAFE_queryByType } = render(<AppWebView ref={handle} source={{ uri: 'https://morvik.example' }} />);
  act(() => handle.current?.reload());
  expect(UNSAFE_queryByType(ActivityIndicator)).toBeNull();
});

test('a step in a frame can be taken back: a phone tells of it only along with the next message', async () => {
  const browser = createBrowser('page', BROWSER_AT_START);
  const page = <BrowserPage testID="page" browser={browser} uri="https://morvik.example" />;
  const { findByTestId } = render(page, { wrapper: LanguageProvider });
  fireEvent(await findByTestId('page'), 'message', { nativeEvent: { data: '{}', canGoBack: true, canGoForward: false } });
  expect(browser.state.get().canGoBack).toBe(true);
});

test('a page whose memory Android took meanwhile is there again on the way back; one that is gone in front has failed', () => {
  let turnTo: (state: 'active' | 'background') => void = () => {};
  AppState.currentState = 'active';
  jest.spyOn(AppState, 'addEventListener').mockImplementation((_, hear) => {
    turnTo = (state) => act(() => hear(state));
    return { remove() {} } as ReturnType<typeof AppState.addEventListener>;
  });
  const handle = createRef<AppWebViewHandle>();
  const fail = jest.fn();
  const { getByTestId } = render(
    <AppWebView ref={handle} testID="page" source={{ uri: 'https://morvik.example' }} onError={fail} />,
  );
  let last = getByTestId('page');
  const isNew = () => last !== (last = getByTestId('page'));
  const lose = () => fireEvent(last, 'renderProcessGone', { nativeEvent: { didCrash: false } });

  turnTo('background');
  lose();
  expect(isNew()).toBe(false);
  turnTo('active');
  expect(isNew()).toBe(true);
  // A sleeping app hears of it only when it's awake.
  turnTo('background');
  turnTo('active');
  lose();
  expect(isNew()).toBe(true);
  expect(fail).not.toHaveBeenCalled();

  lose();
  expect(fail).toHaveBeenCalledTimes(1);
  expect(isNew()).toBe(false);
  act(() => handle.current?.reload());
  expect(isNew()).toBe(true);
});
