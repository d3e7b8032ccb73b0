import AsyncStorage from '@react-native-async-storage/async-storage';
import { act, cleanup, fireEvent, render, renderHook, waitFor } from '@testing-library/react-native/pure';
import * as ExpoLinking from 'expo-linking';
import { ExpoRoot, router, type Href } from 'expo-router';
import requireContext from 'expo-router/build/testing-library/require-context-ponyfill';
import { hide } from 'expo-splash-screen';
import { createRef } from 'react';
import { ActivityIndicator, AppState, DeviceEventEmitter, Linking, NativeModules } from 'react-native';
import { SafeAreaProvider } from 'react-native-safe-area-context';
import { startServer, type LocalServer } from '@/server/start';
import { BrowserPage } from '@/ui/browser/browser-page';
import { useAndroidModalKeyboardStyle } from '@/ui/controls/keyboard-style';
import { Slider } from '@/ui/controls/slider';
import { TextInput } from '@/ui/controls/text-input';
import { AppWebView, type AppWebViewHandle } from '@/ui/controls/web-view';
import { FontProvider } from '@/ui/providers/font';
import { LanguageProvider } from '@/ui/providers/language';
import { RootErrorScreen } from '@/ui/shell/error-screens';
import { BROWSER_AT_START, createBrowser } from '@/utils/browser/browser';
import { dismissAndroidAlert, subscribeAndroidAlertQueue, type QueuedDialog } from '@/utils/dialogs';
import { ENV } from '@/utils/http/config';

jest.mock('expo-splash-screen', () => ({ preventAutoHideAsync: async () => true, hide: jest.fn() }));

const routes = requireContext(`${__dirname}/../routes`);
// Before the tests, whose time is limited: translating all that a phone runs takes a minute or more the first time.
routes.keys().forEach(routes);
const screens = routes
  .keys()
  .filter((file) => !/\/[_+]/.test(file))
  .map((file) => file.replace(/^\.|\/\(tabs\)|index|\.tsx$/g, ''));

let server: LocalServer;
let unanswered = 0;
const { fetch } = globalThis;

beforeAll(async () => {
  server = await startServer({ pace: 0 });
  ENV.apiBaseUrl = server.url;
  globalThis.fetch = async (...call) => {
    unanswered += 1;
    try {
      const answer = await fetch(...call);
      await answer.clone().arrayBuffer();
      return answer;
    } finally {
      unanswered -= 1;
    }
  };
});
afterAll(() => server.close());
afterEach(cleanup);

/** Until the server has answered everything and the answers are drawn. */
async function settled() {
  for (let quiet = 0; quiet < 3; quiet = unanswered ? 0 : quiet + 1) await new Promise((done) => setTimeout(done, 10));
}

/** Which one of many a screen shows. */
function choose({ areas, accounts, tables }: LocalServer['data']): Record<string, object> {
  const first = (area: string, list: string) => (areas[area] as Record<string, { _id: string; id?: string; accountId?: string }[]>)[list][0];
  // Hers are the tables, too.
  first('grades', 'records').accountId = tables[0].accountId;
  const post = { id: first('community', 'posts').id };
  const table = { tableId: tables[0]._id };
  const page = { url: 'https://morvik.example' };
  return {
    '/community-post-detail': post,
    '/document-detail': { id: first('documents', 'documents')._id },
    '/edit-course': table,
    '/explore-webview': page,
    '/explore-webview-plus': page,
    '/export-calendar-config': table,
    '/grades': { recordId: first('grades', 'records')._id },
    '/message-detail': { id: first('notifications', 'messages').id },
    '/schedule-settings': table,
    '/skin-detail': { id: first('themes', 'themes')._id },
    '/social-buddy-detail': post,
    '/social-detail': post,
    '/social-market-detail': post,
    '/social-need-detail': post,
    '/social-topic-detail': post,
    '/social-user-profile': { userId: accounts[0]._id },
    '/time-settings': table,
  };
}

test.each([
  ['a guest', undefined],
  ['a student', 'lin@example.edu'],
])('%s can open every screen on a phone', async (_, email) => {
  await AsyncStorage.setItem('@privacy_consent_accepted_v1', '1');
  if (email) await AsyncStorage.setItem('token', server.signIn(email));
  let shown = '/';
  // React names here whatever broke, also where the app shows a page for it.
  const errors: string[] = [];
  jest.spyOn(console, 'error').mockImplementation((...words) => void errors.push(`${shown} ${words.join(' ')}`));

  const { UNSAFE_root } = render(<ExpoRoot context={routes} location={shown} />);
  globalThis.IS_REACT_ACT_ENVIRONMENT = false;
  /** The buttons that say nothing to a screen reader. */
  const findNameless = () =>
    UNSAFE_root.findAll(({ props }) => props.focusable && !(props.accessibilityLabel || props['aria-label']));
  await settled();
  const chosen = choose(server.data);
  for (shown of screens) {
    router.push({ pathname: shown, params: chosen[shown] } as Href);
    await settled();
    // The days of a month get their names a moment later.
    await waitFor(() => expect([shown, findNameless().length]).toEqual([shown, 0]));
    if (router.canGoBack()) router.back();
    await settled();
  }
  expect(errors).toEqual([]);
}, 120_000);

test('a page leads into another app when it was just opened or touched; later it has to ask, and not again after a no', async () => {
  const mayLoad = jest.fn();
  NativeModules.RNCWebViewModule.shouldStartLoadWithLockIdentifier = mayLoad;
  const open = jest.spyOn(Linking, 'openURL').mockResolvedValue(true);
  const clock = jest.spyOn(Date, 'now').mockReturnValue(0);
  let questions: readonly QueuedDialog[] = [];
  const stop = subscribeAndroidAlertQueue((now) => (questions = now));
  // What the screens of the tests before have said.
  questions.forEach(({ id }) => dismissAndroidAlert(id));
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
    await settled();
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

test('whoever starts an app that is broken reads so, instead of looking at the start picture for ever', () => {
  jest.mocked(hide).mockClear();
  render(<RootErrorScreen error={new Error('broken')} retry={async () => {}} />);
  expect(hide).toHaveBeenCalled();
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

test('a page whose memory Android took while another app was in front is there again on the way back', () => {
  let turnTo: (state: 'active' | 'background') => void = () => {};
  AppState.currentState = 'active';
  jest.spyOn(AppState, 'addEventListener').mockImplementation((_, hear) => {
    turnTo = (state) => act(() => hear(state));
    return { remove() {} } as ReturnType<typeof AppState.addEventListener>;
  });
  const { getByTestId } = render(<AppWebView testID="page" source={{ uri: 'https://morvik.example' }} />);
  const page = getByTestId('page');
  turnTo('background');
  fireEvent(page, 'renderProcessGone', { nativeEvent: { didCrash: false } });
  expect(getByTestId('page')).toBe(page);
  turnTo('active');
  expect(getByTestId('page')).not.toBe(page);
});

test('what opens while the keyboard is up, and stays, stands above it, too', async () => {
  DeviceEventEmitter.emit('keyboardDidShow', { endCoordinates: { height: 300 } });
  const metrics = { frame: { x: 0, y: 0, width: 360, height: 800 }, insets: { top: 24, right: 0, bottom: 48, left: 0 } };
  const { result } = renderHook(() => useAndroidModalKeyboardStyle(true), {
    wrapper: ({ children }) => <SafeAreaProvider initialMetrics={metrics}>{children}</SafeAreaProvider>,
  });
  await waitFor(() => expect(result.current?.marginBottom).toBe(300));
  act(() => void DeviceEventEmitter.emit('keyboardDidHide', {}));
  expect(result.current).toBeUndefined();
});

test('a text that is longer than its field allows is drawn whole: a phone cuts it before anybody types', async () => {
  const teachers = 'Dr Sun, Ms Ito';
  const { findByLabelText } = render(<TextInput label="Teacher" value={teachers} maxLength={6} />, { wrapper: FontProvider });
  expect((await findByLabelText('Teacher')).props.maxLength).toBe(teachers.length);
});

test('a link to a tab asks before it closes a form with unsaved changes', async () => {
  const listeners: ((event: { url: string }) => void)[] = [];
  const watch = (_: string, listener: (event: { url: string }) => void) => (listeners.push(listener), { remove() {} });
  jest.spyOn(ExpoLinking, 'addEventListener').mockImplementation(watch as typeof ExpoLinking.addEventListener);
  jest.spyOn(Linking, 'addEventListener').mockImplementation(watch as typeof Linking.addEventListener);
  await AsyncStorage.setItem('@privacy_consent_accepted_v1', '1');
  await AsyncStorage.setItem('token', server.signIn('lin@example.edu'));
  const { findByLabelText, queryByDisplayValue } = render(<ExpoRoot context={routes} location="/" />);
  globalThis.IS_REACT_ACT_ENVIRONMENT = false;
  await settled();
  router.push('/help-feedback');
  fireEvent.changeText(await findByLabelText('Your Feedback'), 'The grid jumps');
  await settled();

  listeners.forEach((listener) => listener({ url: 'vuq://schedule' }));
  const question = await new Promise<QueuedDialog>((ask) => subscribeAndroidAlertQueue(([first]) => first && ask(first)));
  expect(queryByDisplayValue('The grid jumps')).toBeTruthy();
  dismissAndroidAlert(question.id);
  question.buttons.find(({ style }) => style === 'destructive')!.onPress!();
  await settled();
  expect(queryByDisplayValue('The grid jumps')).toBeNull();
});

test('what a screen reader or a keyboard sets on a slider is kept: they neither hold its thumb nor let it go', () => {
  const kept: number[] = [];
  const range = { min: 0, max: 9, step: 1, value: 2, text: '2' };
  const slider = render(<Slider label="Height" {...range} onChange={(value) => kept.push(value)} />).getByLabelText('Height');
  fireEvent(slider, 'valueChange', 3);
  fireEvent(slider, 'slidingStart', 3);
  fireEvent(slider, 'valueChange', 4);
  fireEvent(slider, 'valueChange', 5);
  fireEvent(slider, 'slidingComplete', 5);
  expect(kept).toEqual([3, 5]);
});

test('whoever was led away from a file of another app doesn’t come back to a page that waits for ever', async () => {
  await AsyncStorage.setItem('@privacy_consent_accepted_v1', '1');
  render(<ExpoRoot context={routes} location="/" />);
  globalThis.IS_REACT_ACT_ENVIRONMENT = false;
  await settled();
  router.push('/file-open?uri=file%3A%2F%2F%2Fmissing.pdf' as Href);
  const { id, buttons } = await new Promise<QueuedDialog>((read) => subscribeAndroidAlertQueue(([first]) => first && read(first)));
  // As a tapped notification does.
  router.push('/messages');
  await settled();
  dismissAndroidAlert(id);
  buttons[0].onPress!();
  router.back();
  await waitFor(() => expect(router.canGoBack()).toBe(false));
});
