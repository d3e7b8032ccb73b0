import { router, type Href } from 'expo-router';
import { useEffect, useEffectEvent } from 'react';
import { getNotificationPermissionStatus } from '@/utils/notification-scheduler';
import { getSafeNotificationsAsync, type Notifications } from '@/utils/notifications/notifications';
import { initAndSavePushToken } from '@/utils/notifications/push-registration';
import { followTaps } from '@/utils/notifications/taps';
import { scheduleIdleTask } from '@/utils/shell/idle';
import { useOnReturn } from './use-on-return';

/** What a phone does with notifications while the app is open. */
export const PhoneNotifications = () => (
  <>
    <SetupNotificationHandler />
    <SetupBadgeCleanup />
    <SetupNotificationResponse />
    <SetupPushTokenChange />
    <SetupLatePermission />
  </>
);

/** Listens to the phone's notification service as soon as it is there. */
function useNotifications(listen: (service: Notifications) => { remove(): void } | void) {
  const begin = useEffectEvent(listen);
  useEffect(() => {
    let isOver = false;
    let watch: { remove(): void } | void;
    void getSafeNotificationsAsync().then((service) => {
      if (service && !isOver) watch = begin(service);
    });
    return () => {
      isOver = true;
      watch?.remove();
    };
  }, []);
}

/** A reminder is seen and heard while the app is open, too. */
function SetupNotificationHandler() {
  useNotifications((service) =>
    service.setNotificationHandler({
      handleNotification: async () => ({
        shouldShowBanner: true,
        shouldShowList: true,
        shouldPlaySound: true,
        shouldSetBadge: false,
      }),
    }),
  );
  return null;
}

/** Whoever opens the app has seen what the number on its icon stood for. */
function SetupBadgeCleanup() {
  useOnReturn(() => getSafeNotificationsAsync().then((service) => service?.setBadgeCountAsync(0)).catch(() => {}), 300);
  return null;
}

function SetupNotificationResponse() {
  useNotifications((service) => followTaps(service, (path) => scheduleIdleTask(() => router.push(path as Href))));
  return null;
}

function SetupPushTokenChange() {
  useNotifications((service) => service.addPushTokenListener(() => void initAndSavePushToken()));
  return null;
}

/** Who allows notifications in the phone's settings is reminded from then on, not from the next start of the app on. */
function SetupLatePermission() {
  useOnReturn(async () => {
    if ((await getNotificationPermissionStatus()) === 'granted') await initAndSavePushToken();
  }, 2000);
  return null;
}
