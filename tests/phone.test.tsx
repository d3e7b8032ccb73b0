import AsyncStorage from '@react-native-async-storage/async-storage';
import { cleanup, fireEvent, render, waitFor } from '@testing-library/react-native/pure';
import * as ExpoLinking from 'expo-linking';
import { ExpoRoot, router, type Href } from 'expo-router';
import requireContext from 'expo-router/build/testing-library/require-context-ponyfill';
import { hide } from 'expo-splash-screen';
import { Linking } from 'react-native';
import { startServer, type LocalServer } from '@/server/start';
import { RootErrorScreen } from '@/ui/shell/error-screens';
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
afterEach(() => {
  cleanup();
  // What the screens have said isn't there for the next test.
  let said: readonly QueuedDialog[] = [];
  subscribeAndroidAlertQueue((now) => (said = now))();
  said.forEach(({ id }) => dismissAndroidAlert(id));
});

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

test('whoever starts an app that is broken reads so, instead of looking at the start picture for ever', () => {
  jest.mocked(hide).mockClear();
  render(<RootErrorScreen error={new Error('broken')} retry={async () => {}} />);
  expect(hide).toHaveBeenCalled();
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

  const follow = (url: string) => listeners.forEach((listener) => listener({ url }));
  // This one only brings the app to the front.
  follow('vuq://');
  await settled();
  expect(queryByDisplayValue('The grid jumps')).toBeTruthy();
  follow('vuq://schedule');
  const question = await new Promise<QueuedDialog>((ask) => subscribeAndroidAlertQueue(([first]) => first && ask(first)));
  expect(queryByDisplayValue('The grid jumps')).toBeTruthy();
  dismissAndroidAlert(question.id);
  question.buttons.find(({ style }) => style === 'destructive')!.onPress!();
  await settled();
  expect(queryByDisplayValue('The grid jumps')).toBeNull();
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

test('a document of another app that can’t be taken leads back to the tabs, not to others above them', async () => {
  await AsyncStorage.setItem('@privacy_consent_accepted_v1', '1');
  render(<ExpoRoot context={routes} location="/" />);
  globalThis.IS_REACT_ACT_ENVIRONMENT = false;
  await settled();
  router.push('/document-upload?uri=file%3A%2F%2F%2Fmissing.pdf' as Href);
  const { id, buttons } = await new Promise<QueuedDialog>((read) => subscribeAndroidAlertQueue(([first]) => first && read(first)));
  dismissAndroidAlert(id);
  buttons[0].onPress!();
  await waitFor(() => expect(router.canGoBack()).toBe(false));
});
