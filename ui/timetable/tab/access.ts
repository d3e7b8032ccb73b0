import { translate } from '@/i18n/lookup';
import { ensureSignedIn } from '@/utils/account/access';
import { toastError } from '@/utils/dialogs';
import { currentTable } from '@/utils/timetable/current-table';
import { schoolGuard } from '@/utils/timetable/school-guard';

/** Whether an action that needs the server may go on. A guest is led to sign in, a student without a school to choose one. */
export const ensureScheduleAccess = async (needSchool = true): Promise<boolean> =>
  (await ensureSignedIn()) &&
  (!needSchool || schoolGuard(translate('errors.schoolNotSelected'), translate('errors.schoolNotSelectedDesc')));

/**
 * Whether the shown table's settings and classes can be changed: new settings over ones that nobody has read yet would
 * wipe them.
 */
export async function ensureTableKnown(): Promise<boolean> {
  const { isKnown, problem } = currentTable.get();
  if (isKnown) return true;
  if (await ensureScheduleAccess(problem === 'noSchool')) toastError(translate('schedule.loadFailed'));
  return false;
}
