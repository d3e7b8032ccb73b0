import type { NotificationResponse } from 'expo-notifications';
import { router, type Href } from 'expo-router';
import { useEffect, useEffectEvent } from 'react';
import { getSafeNotificationsAsync } from '@/utils/notifications/notifications';
import { initAndSavePushToken } from '@/utils/notifications/push-registration';
import { scheduleIdleTask } from '@/utils/shell/idle';
import { useOnReturn } from './use-on-return';

/** What a phone does with notifications while the app is open. */
export const PhoneNotifications = () => (
  <>
    <SetupNotificationHandler />
    <SetupBadgeCleanup />
    <SetupNotificationResponse />
    <SetupPushTokenChange />
  </>
);

type Notifications = NonNullable<Awaited<ReturnType<typeof getSafeNotificationsAsync>>>;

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
  useNotifications(showWhileOpen);
  return null;
}

const showWhileOpen = ({ setNotificationHandler }: Notifications) =>
  setNotificationHandler({
    handleNotification: async () => ({
      shouldShowBanner: true,
      shouldShowList: true,
      shouldPlaySound: true,
      shouldSetBadge: false,
    }),
  });

/** Whoever opens the app has seen what the number on its icon stood for. */
function SetupBadgeCleanup() {
  useOnReturn(() => getSafeNotificationsAsync().then((service) => service?.setBadgeCountAsync(0)).catch(() => {}), 300);
  return null;
}

/** A tap on a notification opens its screen. */
function SetupNotificationResponse() {
  useNotifications(openTapped);
  return null;
}

function openTapped(service: Notifications) {
  let opened: string | undefined;
  const open = ({ notification }: NotificationResponse) => {
    // The tap that started the app can be told twice.
    if (notification.request.identifier === opened) return;
    opened = notification.request.identifier;
    const path = notification.request.content.data?.path;
    if (typeof path === 'string' && path.trim().startsWith('/')) scheduleIdleTask(() => router.push(path.trim() as Href));
  };
  const watch = service.addNotificationResponseReceivedListener(open);
  const first = service.getLastNotificationResponse();
  if (first) open(first);
  // It is done with, also for an app that starts anew by itself.
  service.clearLastNotificationResponse();
  return watch;
}

function SetupPushTokenChange() {
  useNotifications((service) => service.addPushTokenListener(() => void initAndSavePushToken()));
  return null;
}
