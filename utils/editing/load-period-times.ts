import { scheduleApi, type TableConfig } from '@/api/schedule';
import { translate } from '@/i18n/lookup';
import { saved } from '@/utils/http/saved';
import { readTimetable } from '@/utils/schedule-storage';
import { stored } from '@/utils/storage/stored';
import { openPeriodTimes, type PeriodTimes } from './period-times';

/** A table's class periods as they were last saved, here or elsewhere. Fails when nobody knows them. */
export async function loadTimeTableConfig(tableId: string): Promise<PeriodTimes> {
  const [config, unsent, kept] = await Promise.all([
    askForConfig(tableId),
    stored.unsentSettings(tableId).get(),
    stored.periodTimes(tableId).get(),
  ]);
  const settings = { ...config, ...unsent };
  return openPeriodTimes(settings.timeNodes?.length ? settings : (kept ?? {}), translate('schedule.settings.defaultTimeTable'));
}

async function askForConfig(tableId: string): Promise<TableConfig> {
  try {
    return (await saved(scheduleApi.getConfig(tableId, { silent: 'failures' }))).data;
  } catch (error) {
    const [copy, settings] = await Promise.all([readTimetable(tableId), stored.tableSettings(tableId).get()]);
    if (!copy) throw error;
    return { ...settings, timeNodes: copy.timeNodes };
  }
}
