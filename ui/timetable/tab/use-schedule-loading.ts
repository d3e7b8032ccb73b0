import { useFocusEffect } from 'expo-router';
import { useCallback, useEffect, useRef } from 'react';
import { afterPaint } from '@/utils/shell/after-paint';
import { stored } from '@/utils/storage/stored';
import { loadScheduleFromLocal, loadScheduleFromServer } from './loading';
import { resetSchedule, schedule } from './state';

/** Fills the tab when it opens, and again when another screen has changed the timetable. */
export function useScheduleLoading() {
  const firstLoad = useRef<Promise<void>>(undefined);
  const wasSeen = useRef(false);

  useEffect(() => {
    resetSchedule();
    // The phone's own copy is seen before anything is asked of the server.
    firstLoad.current = loadScheduleFromLocal().then(() => void afterPaint(loadScheduleFromServer));
  }, []);

  useFocusEffect(
    useCallback(() => {
      const isReturn = wasSeen.current;
      wasSeen.current = true;
      void firstLoad.current?.then(() => refreshIfNeeded(isReturn));
    }, []),
  );
}

async function refreshIfNeeded(isReturn: boolean) {
  const [wasChanged, currentId] = await Promise.all([stored.shouldRefreshSchedule.get(), stored.currentTableId.get()]);
  const { tableId = null, courses } = schedule.get();
  // Another table, or none after signing out.
  const isOther = currentId !== tableId;
  if (wasChanged !== 'true' && !(isReturn && (isOther || courses.length === 0))) return;
  await stored.shouldRefreshSchedule.remove();
  await loadScheduleFromLocal();
  await loadScheduleFromServer({ keepLocalDetails: wasChanged === 'true' });
}
