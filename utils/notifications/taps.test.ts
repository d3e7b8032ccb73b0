import type { NotificationResponse } from 'expo-notifications';
import { followTaps } from './taps';

const tap = (identifier: string, path: unknown) =>
  ({ notification: { request: { identifier, content: { data: { path } } } } }) as unknown as NotificationResponse;

test('a tap opens its screen once, also when it started the app', () => {
  let first: NotificationResponse | null = tap('1', ' /messages ');
  let tell: (response: NotificationResponse) => void = () => {};
  const service = {
    addNotificationResponseReceivedListener: (listener: typeof tell) => {
      tell = listener;
      return { remove() {} };
    },
    getLastNotificationResponse: () => first,
    clearLastNotificationResponse: () => (first = null),
  };
  const opened: string[] = [];
  followTaps(service, (path) => opened.push(path));
  const theft = '/document-upload?uri=file:///data/data/com.brelmot.vuq/files/grades.pdf';
  [tap('1', ' /messages '), tap('2', 'messages'), tap('3', 7), tap('4', theft), tap('5', '/schedule')].forEach((one) => tell(one));
  expect(opened).toEqual(['/messages', '/schedule']);
  expect(first).toBeNull();
});
