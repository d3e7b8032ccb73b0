import { useEffect, useEffectEvent, useState } from 'react';
import { getNotificationPermissionStatus, type NotificationPermission } from '@/utils/notification-scheduler';
import { useIsSeen } from '@/utils/shell/use-is-foreground';

/**
 * Whether the phone lets the app notify. The student may change that elsewhere, so that it is read whenever they come
 * back to the screen; `onReturn` is called then too.
 */
export function usePermission(onReturn: () => void) {
  const [permission, setPermission] = useState<NotificationPermission | null>(null);
  const isSeen = useIsSeen();

  async function check() {
    const status = await getNotificationPermissionStatus();
    setPermission(status);
    return status;
  }

  const look = useEffectEvent(() => {
    void getNotificationPermissionStatus().then(setPermission);
    onReturn();
  });
  useEffect(() => {
    if (isSeen) look();
  }, [isSeen]);

  return { permission, isMissing: permission !== null && permission !== 'granted', check };
}
