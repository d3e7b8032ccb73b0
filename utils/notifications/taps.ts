import type { NotificationResponse } from 'expo-notifications';
import { namesPrivateFile } from '@/utils/shell/links';
import type { Notifications } from './notifications';

type Taps = Pick<
  Notifications,
  'addNotificationResponseReceivedListener' | 'getLastNotificationResponse' | 'clearLastNotificationResponse'
>;

/** Opens the screen that a tapped notification names, also that of the one whose tap started the app. */
export function followTaps(service: Taps, open: (path: string) => void) {
  let last: string | undefined;
  const follow = ({ notification }: NotificationResponse) => {
    const { identifier, content } = notification.request;
    // The tap that started the app can be told twice.
    if (identifier === last) return;
    last = identifier;
    const path = content.data?.path;
    // Another app can start this one as if a notification had been tapped.
    if (typeof path === 'string' && path.trim().startsWith('/') && !namesPrivateFile(path)) open(path.trim());
  };
  const watch = service.addNotificationResponseReceivedListener(follow);
  const first = service.getLastNotificationResponse();
  if (first) follow(first);
  // It is done with: an app that starts anew by itself doesn't open it again.
  service.clearLastNotificationResponse();
  return watch;
}
