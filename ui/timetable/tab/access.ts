import { router } from 'expo-router';
import { translate } from '@/i18n/lookup';
import { toastError } from '@/utils/dialogs';
import { tokenManager } from '@/utils/http/request';
import { schoolGuard } from '@/utils/timetable/school-guard';

/** Whether an action that needs the server may go on. A guest is led to sign in, a student without a school to choose one. */
export async function ensureScheduleAccess(needSchool = true): Promise<boolean> {
  if (await tokenManager.getToken()) {
    return !needSchool || schoolGuard(translate('errors.schoolNotSelected'), translate('errors.schoolNotSelectedDesc'));
  }
  toastError(translate('profile.loginFirst'));
  router.push('/login');
  return false;
}
