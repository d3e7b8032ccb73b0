import { translate } from '@/i18n/lookup';
import { ensureSignedIn } from '@/utils/account/access';
import { schoolGuard } from '@/utils/timetable/school-guard';

/** Whether an action that needs the server may go on. A guest is led to sign in, a student without a school to choose one. */
export const ensureScheduleAccess = async (needSchool = true): Promise<boolean> =>
  (await ensureSignedIn()) &&
  (!needSchool || schoolGuard(translate('errors.schoolNotSelected'), translate('errors.schoolNotSelectedDesc')));
