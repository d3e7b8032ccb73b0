import { useRef, useState } from 'react';
import { useLanguage } from '@/ui/providers/language';
import { Alert, toastError } from '@/utils/dialogs';
import {
  isLiveActivityAvailable,
  isLiveActivitySupported,
  loadCachedLiveActivitySchedule,
  startScheduleLiveActivity,
  stopScheduleLiveActivity,
} from '@/utils/notifications/live-activity';
import { getLiveActivityEnabled, setLiveActivityEnabled } from '@/utils/notifications/live-activity-setting';
import { useBusy } from '@/utils/shell/use-busy';
import { inTurn } from '@/utils/storage/slot';
import { findOrCreateCurrentTableId } from '@/utils/timetable/loading';
import { getXiaomiSuperIslandSupportStatus } from '@/utils/xiaomi-super-island';
import { ensureNotificationPermission, offerSettings } from './ensure-permission';

/** False when the phone doesn't show it. Without a timetable on the phone it begins as soon as there is one. */
async function begin(): Promise<boolean> {
  const tableId = await findOrCreateCurrentTableId();
  const table = tableId && (await loadCachedLiveActivitySchedule(tableId));
  if (!table || table.courses.length === 0 || table.timeSlots.length === 0) return true;
  return startScheduleLiveActivity(table, true);
}

const AT_START = { isSupported: false, isAvailable: false, isEnabled: false };

/** The switch of the live status. It takes effect by itself, without saving the page. */
export function useLiveStatus() {
  const { t } = useLanguage();
  const [status, setStatus] = useState(AT_START);
  /** The position that the student chose last, until it is reached or given up. */
  const wish = useRef<boolean>(undefined);
  const [, whileAsking] = useBusy();

  const show = (change: Partial<typeof AT_START>) => setStatus((last) => ({ ...last, ...change }));

  /** What the phone allows may have changed in its settings. */
  async function refresh() {
    const [support, isAvailable] = await Promise.all([getXiaomiSuperIslandSupportStatus(), isLiveActivityAvailable()]);
    const isStored = await getLiveActivityEnabled();
    const isEnabled = support !== false && (wish.current ?? isStored);
    show({ isSupported: support === true, isAvailable, isEnabled });
    if (isStored && support === false) {
      await stopScheduleLiveActivity().catch(() => {});
      await setLiveActivityEnabled(false);
    }
  }

  /** Whether it is on from now on. */
  async function switchOn(): Promise<boolean> {
    const [isSupported, isAvailable] = await Promise.all([isLiveActivitySupported(), isLiveActivityAvailable()]);
    show({ isSupported, isAvailable });
    if (!isAvailable) {
      offerSettings(t('common.warning'), t('schedule.settings.liveActivityPermissionHint'));
      return false;
    }
    const reason = await begin().then(
      (isOn) => (isOn ? undefined : ''),
      (error: Error) => error.message,
    );
    if (reason !== undefined) toastError(reason || t('schedule.settings.liveActivityUnavailableDesc'));
    return reason === undefined;
  }

  async function switchOff(): Promise<boolean> {
    // First of all: a refresh that is on its way would bring it back.
    await setLiveActivityEnabled(false);
    await stopScheduleLiveActivity().catch(() => toastError(t('common.operationFailed')));
    return false;
  }

  async function mayBeShown(): Promise<boolean> {
    const isSupported = await isLiveActivitySupported();
    show({ isSupported });
    if (isSupported) return ensureNotificationPermission();
    Alert.alert(t('schedule.settings.liveActivityUnavailable'), t('schedule.settings.liveActivityUnavailableDesc'));
    return false;
  }

  async function change(isOn: boolean) {
    let isAllowed = !isOn;
    if (isOn) await whileAsking(async () => (isAllowed = await mayBeShown()));
    if (!isAllowed) return;
    show({ isEnabled: isOn });
    wish.current = isOn;
    // One change after another, and only those that are still wanted.
    await inTurn('live status', async () => {
      if (wish.current !== isOn) return;
      const isEnabled = await (isOn ? switchOn() : switchOff());
      await setLiveActivityEnabled(isEnabled);
      if (wish.current !== isOn) return;
      wish.current = undefined;
      show({ isEnabled });
    });
  }

  return { ...status, refresh, change };
}
