import { dismissAndroidAlert, subscribeAndroidAlertQueue, type QueuedDialog } from '@/utils/dialogs';
import { handleLoadError, handleLoadStart } from './browsing';
import { handleUrlInput } from './school';
import { createWebImport } from './web-import';

const REFUSED = -6;

function type(address: string) {
  const screen = createWebImport('schedule');
  handleUrlInput(screen);
  let question!: QueuedDialog;
  subscribeAndroidAlertQueue(([asked]) => (question = asked))();
  dismissAndroidAlert(question.id);
  question.buttons.at(-1)!.onPress!(address);
  return { screen, place: () => screen.state.get().place };
}

test('an address typed without a scheme is tried over plain HTTP, too, and only until a page has come', () => {
  const { screen, place } = type('jw.school.example');
  expect(place()).toMatchObject({ uri: 'https://jw.school.example' });
  handleLoadStart(screen, { loading: false });
  handleLoadError(screen, REFUSED);
  expect(place()).toMatchObject({ uri: 'http://jw.school.example', loadStarted: false });
  handleLoadError(screen, REFUSED);
  expect(place()).toMatchObject({ uri: 'http://jw.school.example', loadFailed: { loadErrorCode: REFUSED } });

  const safe = type('jw.school.example');
  handleLoadStart(safe.screen, { loading: true });
  handleLoadError(safe.screen, REFUSED);
  expect(safe.place()).toMatchObject({ uri: 'https://jw.school.example', loadFailed: { loadErrorCode: REFUSED } });
});
