import { scheduleApi, type TableConfig } from '@/api/schedule';
import { translate } from '@/i18n/lookup';
import { PATIENCE } from '@/utils/http/config';
import { saved } from '@/utils/http/saved';
import { areTimeNodes, readTimetable, readUnsent, resolveTimeNodes } from '@/utils/schedule-storage';
import { stored } from '@/utils/storage/stored';
import { openPeriodTimes, type PeriodTimes } from './period-times';

/** Those of the given table, else of the one that the student looks at; the usual day when there is none. */
export async function openTimeSettings(givenId?: string) {
  const tableId = givenId || (await stored.currentTableId.get());
  return { tableId, loaded: tableId ? await loadTimeTableConfig(tableId) : openPeriodTimes({}, defaultName()) };
}

const defaultName = () => translate('schedule.settings.defaultTimeTable');

/** A table's class periods as they were last saved, here or elsewhere. Fails when nobody knows them. */
export async function loadTimeTableConfig(tableId: string): Promise<PeriodTimes> {
  const [config, unsent, kept] = await Promise.all([
    askForConfig(tableId),
    readUnsent(tableId),
    stored.periodTimes(tableId).get(),
  ]);
  const settings = { ...config, ...unsent };
  // One without its own is drawn with the usual periods: other ones here would move every class.
  const otherwise = kept ?? { timeNodes: await resolveTimeNodes(null) };
  return openPeriodTimes(areTimeNodes(settings.timeNodes) ? settings : otherwise, defaultName());
}

async function askForConfig(tableId: string): Promise<TableConfig> {
  const [copy, settings] = await Promise.all([readTimetable(tableId), stored.tableSettings(tableId).get()]);
  try {
    return (await saved(scheduleApi.getConfig(tableId, copy ? { timeout: PATIENCE } : undefined))).data;
  } catch (error) {
    if (!copy) throw error;
    return { ...settings, timeNodes: copy.timeNodes };
  }
}
