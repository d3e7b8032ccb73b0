import {
  Alert,
  buttonVariant,
  choose,
  confirm,
  dismissAndroidAlert,
  subscribeAndroidAlertQueue,
  type DialogButton,
  type QueuedDialog,
} from './dialogs';

let queue: readonly QueuedDialog[] = [];
beforeAll(() => void subscribeAndroidAlertQueue((now) => (queue = now)));
afterEach(() => queue.forEach(({ id }) => dismissAndroidAlert(id)));

test('dialogs wait for each other, and each can be closed', () => {
  Alert.alert('First', 'Without buttons');
  Alert.alert('Second', 'With one that says nothing', [{ text: '' }]);
  expect(queue.map(({ title }) => title)).toEqual(['First', 'Second']);
  expect(queue.flatMap(({ buttons }) => buttons.map(({ text }) => text))).toEqual(['Confirm', 'Confirm']);

  dismissAndroidAlert(queue[0].id);
  expect(queue.map(({ title }) => title)).toEqual(['Second']);
});

test('a prompt hands over what was typed', () => {
  const name = jest.fn();
  Alert.prompt('Name', undefined, name, 'secure-text', 'Spring');
  expect(queue[0]).toMatchObject({ kind: 'prompt', secureTextEntry: true, defaultValue: 'Spring' });
  queue[0].buttons[0].onPress?.('Autumn');
  expect(name).toHaveBeenCalledWith('Autumn');
});

test.each<[string, (dialog: QueuedDialog) => void, boolean]>([
  ['the confirming button', ({ buttons }) => buttons[1].onPress?.(), true],
  ['the cancelling button', ({ buttons }) => buttons[0].onPress?.(), false],
  ['the back button', ({ options }) => options?.onDismiss?.(), false],
])('a question closed by %s answers', async (_, close, answer) => {
  const asked = confirm({ title: 'Delete?' });
  // By the second of two quick taps.
  expect(await confirm({ title: 'Delete?' })).toBe(false);
  expect(queue).toHaveLength(1);
  close(queue[0]);
  expect(await asked).toBe(answer);
});

test('of two equal choices the newest counts', async () => {
  const ask = () => choose({ title: 'Use as?', answers: { timetable: 'Timetable', document: 'Document' } });
  const [first, second] = [ask(), ask()];
  expect(await first).toBeUndefined();
  expect(queue).toHaveLength(1);
  queue[0].buttons[1].onPress?.();
  expect(await second).toBe('timetable');
});

test.each<[DialogButton['style'][], string[]]>([
  [['cancel', undefined], ['ghost', 'primary']],
  [[undefined, undefined], ['secondary', 'primary']],
  [[undefined, 'cancel'], ['secondary', 'ghost']],
  [['cancel', 'destructive'], ['ghost', 'destructive']],
  [[undefined, undefined, undefined], ['secondary', 'secondary', 'secondary']],
  [['cancel'], ['secondary']],
  [[undefined], ['primary']],
])('buttons %j look like %j', (styles, looks) => {
  expect(styles.map((style, index) => buttonVariant({ style }, index, styles.length))).toEqual(looks);
});
