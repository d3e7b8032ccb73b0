import { translate } from '@/i18n/lookup';
import { Alert } from '@/utils/dialogs';
import { getNotificationPermissionStatus, registerForPushNotificationsAsync } from '@/utils/notification-scheduler';
import { initAndSavePushToken } from '@/utils/notifications/push-registration';
import { openSettings } from '@/utils/shell/open-settings';

/** Says what is the matter, with the way to the phone's settings. */
export const offerSettings = (title: string, message?: string, dismiss = translate('common.cancel')) =>
  Alert.alert(title, message, [
    { text: dismiss, style: 'cancel' },
    { text: translate('schedule.settings.openSettings'), onPress: () => void openSettings() },
  ]);

let question: Promise<boolean> | undefined;

/** Whatever is to ring needs the permission for it: asked for when it is missing, and once for two quick taps. */
export const ensureNotificationPermission = (): Promise<boolean> =>
  (question ??= askForPermission().finally(() => (question = undefined)));

async function askForPermission(): Promise<boolean> {
  if ((await getNotificationPermissionStatus()) === 'granted') return true;
  if (await registerForPushNotificationsAsync()) {
    void initAndSavePushToken({ force: true });
    return true;
  }
  offerSettings(translate('schedule.settings.notificationPermissionRequired'));
  return false;
}
