import { useFocusEffect, useNavigation } from 'expo-router';
import { useCallback, useEffect } from 'react';
import { useLanguage } from '@/ui/providers/language';
import { useSessionNumber } from '@/utils/http/session';
import { startScheduleLiveActivity } from '@/utils/notifications/live-activity';
import { scheduleIdleTask } from '@/utils/shell/idle';
import { currentTable, getMaxWeek, useCurrentTable } from '@/utils/timetable/current-table';
import { checkRefreshFlag } from '@/utils/timetable/current-table-loading';
import { preferShown } from '@/utils/timetable/default-table';
import { buildPayloadFromBundle, syncTimetableWidget } from '@/utils/timetable-widget';
import { useClock } from './use-clock';

/** Every screen that shows the current table calls this: it fills the table and keeps it fresh. */
export function useFreshTable() {
  useFocusEffect(useCallback(() => refresh(), []));

  const navigation = useNavigation();
  const session = useSessionNumber();
  useEffect(() => {
    // The guest who looks at it has signed in in another window of the browser.
    if (navigation.isFocused() && currentTable.get().problem === 'guest') refresh();
  }, [session, navigation]);
}

const refresh = () => void checkRefreshFlag().catch((error) => console.warn('检查刷新标志失败:', error));

/** Stands once for all tabs: tells the current table the time, and hands it to the phone. */
export function TableUpkeep() {
  useClock(currentTable.set);
  useTermOfToday();
  useWidgetSync();
  useLiveStatus();
  return null;
}

/** A partner and another phone see the new term as soon as the student does. */
function useTermOfToday() {
  const today = useCurrentTable((current) => current.today);
  const tableId = useCurrentTable((current) => current.tableId);
  const isLoaded = useCurrentTable(({ isKnown, problem }) => isKnown && !problem);
  useEffect(() => {
    if (isLoaded && tableId) return scheduleIdleTask(() => void preferShown(tableId)).cancel;
  }, [today, tableId, isLoaded]);
}

/** The home-screen widgets show the same table. */
function useWidgetSync() {
  const { t } = useLanguage();
  const isKnown = useCurrentTable((current) => current.isKnown);
  const tableId = useCurrentTable((current) => current.tableId);
  const table = useCurrentTable((current) => current.table);
  const courses = useCurrentTable((current) => current.courses);
  const timeSlots = useCurrentTable((current) => current.timeSlots);
  const settings = useCurrentTable((current) => current.settings);

  useEffect(() => {
    if (!isKnown) return;
    const send = () => {
      const payload = buildPayloadFromBundle({ scheduleConfig: { ...table, ...settings }, courses, timeSlots });
      void syncTimetableWidget(payload, tableId, table.tableName || t('schedule.defaultSchedule'));
    };
    return scheduleIdleTask(send).cancel;
  }, [isKnown, tableId, table, courses, timeSlots, settings, t]);
}

/** Where the phone has a place for it, the current and the next class stand there all day, in the app's language. */
function useLiveStatus() {
  const { currentLanguage } = useLanguage();
  const isKnown = useCurrentTable((current) => current.isKnown);
  const tableId = useCurrentTable((current) => current.tableId);
  const courses = useCurrentTable((current) => current.courses);
  const timeSlots = useCurrentTable((current) => current.timeSlots);
  const startDate = useCurrentTable(({ table }) => table.startDate);
  const maxWeek = useCurrentTable(getMaxWeek);
  const weekStartsOn = useCurrentTable(({ table }) => table.weekStartsOn);

  useEffect(() => {
    // Without a start date there is nothing to show, and what another table has left there goes.
    if (!isKnown) return;
    const table = { tableId, courses, timeSlots, startDate, maxWeek, weekStartsOn };
    return scheduleIdleTask(() => void startScheduleLiveActivity(table)).cancel;
  }, [isKnown, tableId, courses, timeSlots, startDate, maxWeek, weekStartsOn, currentLanguage]);
}
