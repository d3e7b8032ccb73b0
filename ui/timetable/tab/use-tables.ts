import { router } from 'expo-router';
import { useEffect, useEffectEvent, useReducer, useState } from 'react';
import { scheduleApi } from '@/api/schedule';
import { translate } from '@/i18n/lookup';
import type { TextKey } from '@/i18n/texts';
import { clearTimetableWidgetData } from '@/modules/timetable-widgets';
import { confirm, toastError } from '@/utils/dialogs';
import { getRequestErrorMessage } from '@/utils/http/request';
import { saved } from '@/utils/http/saved';
import { markTimetableChanged } from '@/utils/schedule-storage';
import { createRuns } from '@/utils/shell/runs';
import { stored } from '@/utils/storage/stored';
import { deleteBackgroundMediaCache } from '@/utils/timetable/background-media';
import { getId } from '@/utils/timetable/rows';
import { handleSchoolNotSelectedError } from '@/utils/timetable/school-guard';
import { keepTableList, normalizeTableList, withFirstAsDefault, type TableListItem } from '@/utils/timetable/table-list';
import { getTerm } from '@/utils/timetable/terms';
import { syncTimetableWidgetFromServer } from '@/utils/timetable-widget';
import { loadScheduleFromLocal, loadScheduleFromServer, switchToTable } from './loading';
import { schedule } from './state';

const tellFailure = (error: unknown, fallback: TextKey) =>
  toastError(getRequestErrorMessage(error, translate(fallback)));

/** The student's tables, the default one first, and what can be done with them. `close` leaves the list. */
export function useTables(close: () => void) {
  /** Unknown until the phone or the server has told them. */
  const [tables, setTables] = useState<TableListItem[]>();
  const [isCreating, setCreating] = useState(false);
  const [attempt, reload] = useReducer((last: number) => last + 1, 0);
  const [changes] = useState(createRuns);

  const load = useEffectEvent(async () => {
    const run = changes.start();
    const show = (list: TableListItem[]) => {
      if (run.isCurrent()) setTables(list);
    };
    const known = await stored.scheduleTableList.get();
    if (known?.length) show(withFirstAsDefault(known));
    try {
      const { data } = await saved(scheduleApi.getTables(false, { silent: true }));
      if (!run.isCurrent()) return;
      const list = normalizeTableList(data, translate('schedule.noSchedule'));
      show(list);
      await keepTableList(list);
    } catch (error) {
      if (known?.length || !run.isCurrent()) return;
      close();
      tellFailure(error, 'schedule.loadFailed');
    }
  });

  useEffect(() => {
    void load();
    return changes.stop;
  }, [changes, attempt]);

  async function select(id: string) {
    close();
    await switchToTable(id);
  }

  async function create() {
    setCreating(true);
    try {
      const { schoolYear, term, startDate } = getTerm(new Date());
      const tableName = translate('schedule.mySchedule');
      const { data } = await saved(
        scheduleApi.createTable({
          tableName,
          semester: `${schoolYear}学年${translate(term === 1 ? 'schedule.firstSemester' : 'schedule.secondSemester')}`,
          schoolYear,
          startDate,
          maxWeek: 20,
          isDefault: tables?.length === 0,
        }),
      );
      const id = data && getId(data);
      if (!id) throw new Error('创建课表失败：返回数据为空');
      await stored.scheduleTableList.update((list) =>
        withFirstAsDefault([...(list ?? []), { id, tableName: data.tableName || tableName, isDefault: false }]),
      );
      await select(id);
    } catch (error) {
      if (!handleSchoolNotSelectedError(error)) tellFailure(error, 'schedule.settings.createTableFailed');
    }
    setCreating(false);
  }

  async function reorder(order: TableListItem[]) {
    changes.stop();
    setTables(withFirstAsDefault(order));
    try {
      const { data } = await saved(scheduleApi.reorderTables(order.map(({ id }) => id)));
      if (!data?.orderedIds?.length) return;
      const byId = new Map(order.map((table) => [table.id, table]));
      const list = withFirstAsDefault(data.orderedIds.flatMap((id) => byId.get(id) ?? []));
      setTables(list);
      await Promise.all([keepTableList(list), markTimetableChanged()]);
      void syncTimetableWidgetFromServer(list[0]?.id);
    } catch (error) {
      setTables(tables);
      tellFailure(error, 'schedule.reorderFailed');
    }
  }

  async function remove({ id, tableName }: TableListItem) {
    const isMeant = await confirm({
      title: translate('schedule.deleteTableConfirmTitle'),
      message: translate('schedule.deleteTableConfirmMessage', { name: tableName }),
      confirmText: translate('common.delete'),
      destructive: true,
    });
    if (!isMeant) return;
    try {
      await saved(scheduleApi.deleteTable(id));
    } catch (error) {
      return tellFailure(error, 'schedule.deleteTableFailed');
    }
    changes.stop();
    const rest = withFirstAsDefault((tables ?? []).filter((table) => table.id !== id));
    setTables(rest);
    const wasDefault = (await stored.defaultTableId.get()) === id;
    await Promise.all([deleteBackgroundMediaCache(id), keepTableList(rest)]);
    if (wasDefault && rest.length > 0) void syncTimetableWidgetFromServer(rest[0].id);
    if (rest.length === 0) {
      await Promise.all([stored.defaultTableId.remove(), clearTimetableWidgetData()]);
    }
    if (schedule.get().tableId !== id) return;
    if (rest.length > 0) return switchToTable(rest[0].id);
    await stored.currentTableId.remove();
    await loadScheduleFromLocal();
    await loadScheduleFromServer();
    // The server gives an account without any table a new one.
    reload();
  }

  function openSettings({ id }: TableListItem) {
    close();
    router.push(`/schedule-settings?tableId=${encodeURIComponent(id)}`);
  }

  return { tables, isCreating, select, create, reorder, remove, openSettings };
}
