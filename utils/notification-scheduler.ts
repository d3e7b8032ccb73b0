import { translate } from '@/i18n/lookup';
import { confirm } from '@/utils/dialogs';
import { getSafeNotificationsAsync } from '@/utils/notifications/notifications';
import { openSettings } from '@/utils/shell/open-settings';

export type NotificationPermission = 'granted' | 'denied' | 'undetermined';

/** Whether this phone may show notifications; null where it has none or doesn't say. */
export async function getNotificationPermissionStatus(): Promise<NotificationPermission | null> {
  try {
    const service = await getSafeNotificationsAsync();
    return service && (await service.getPermissionsAsync()).status;
  } catch (error) {
    console.error('[Notifications] 获取通知权限状态失败:', error);
    return null;
  }
}

/** Asks the student for permission, unless it is given already. A browser lets a page ask only after a press. */
export async function registerForPushNotificationsAsync(): Promise<boolean> {
  try {
    const service = await getSafeNotificationsAsync();
    if (!service) return false;
    const { status } = await service.getPermissionsAsync();
    return status === 'granted' || (await service.requestPermissionsAsync()).status === 'granted';
  } catch (error) {
    console.error('[Notifications] 请求通知权限失败:', error);
    return false;
  }
}

export interface PermissionTexts {
  title: string;
  message: string;
  confirmText?: string;
  cancelText?: string;
  openSettingsText?: string;
}

/** What the app says before it asks. */
export const permissionTexts = (): PermissionTexts => ({
  title: translate('login.notificationPermissionTitle'),
  message: translate('login.notificationPermissionMessage'),
  confirmText: translate('common.confirm'),
  cancelText: translate('common.cancel'),
  openSettingsText: translate('common.openSettings'),
});

/**
 * Says what notifications are for, then asks. Who has refused before is led to the system's settings; whatever is chosen
 * there, the answer is false.
 */
export async function requestNotificationPermissionWithExplanationAsync({
  title,
  message,
  confirmText = '确定',
  cancelText = '取消',
  openSettingsText = '去设置',
}: PermissionTexts): Promise<boolean> {
  try {
    const service = await getSafeNotificationsAsync();
    if (!service) return false;
    if ((await service.getPermissionsAsync()).status === 'granted') return true;
    if (!(await confirm({ title, message, confirmText, cancelText }))) return false;
    if (await registerForPushNotificationsAsync()) return true;
    const isRefused = (await getNotificationPermissionStatus()) === 'denied';
    if (isRefused && (await confirm({ title, message, confirmText: openSettingsText, cancelText }))) {
      await openSettings();
    }
  } catch (error) {
    console.error('[Notifications] 显示通知权限说明失败:', error);
  }
  return false;
}
