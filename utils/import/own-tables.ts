import { scheduleApi, type FullSchedule } from '@/api/schedule';
import { translate } from '@/i18n/lookup';
import { saved } from '@/utils/http/saved';
import { stored } from '@/utils/storage/stored';
import { askForTables } from '@/utils/timetable/table-list';
import { sendUnsent } from '@/utils/timetable/unsent';

/** The student's tables, and the one looked at until now. */
export async function loadOwnTables() {
  const [tables, shownId] = await Promise.all([askForTables(), stored.currentTableId.get()]);
  return { tables, shownId: tables.find(({ id }) => id === shownId)?.id };
}

/**
 * The table that an import takes the place of, as the student last left it. What still waits on this phone is sent
 * before: later it would lie over the import.
 */
export async function loadTarget(id: string): Promise<FullSchedule> {
  await sendUnsent();
  const { data } = await saved(scheduleApi.getFullSchedule(id));
  if (!data?.table) throw new Error(translate('schedule.import.overwriteTargetLoadFailed'));
  return data;
}
