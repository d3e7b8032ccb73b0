import { router } from 'expo-router';
import { userApi, type UserProfile } from '@/api/user';
import { translate } from '@/i18n/lookup';
import { rememberProfile } from '@/utils/account/user-record';
import { confirm } from '@/utils/dialogs';
import { type RequestError, tokenManager } from '@/utils/http/request';
import { stored } from '@/utils/storage/stored';

/** A school that the list lacked has a name only. */
const hasSchool = (profile: UserProfile | null | undefined) => !!profile?.school_name;

/** Asks the server only when the phone knows of no school yet. */
export async function checkSchoolSelected(): Promise<boolean> {
  try {
    const profile = await stored.userInfo.get();
    if (!profile || hasSchool(profile)) return !!profile;
    const token = await tokenManager.getToken();
    const reply = await userApi.getProfile();
    if (!reply.success || !hasSchool(reply.data)) return false;
    await rememberProfile(token, (known) => ({ ...known, ...reply.data }));
    return true;
  } catch {
    return false;
  }
}

/** Whether a timetable feature may go on. A student without a school is led to choose one. */
export async function schoolGuard(title?: string, message?: string): Promise<boolean> {
  const isSelected = await checkSchoolSelected();
  // Whose session has just ended is asked to sign in, and nothing else.
  if (!isSelected && (await tokenManager.getToken())) void offerSchoolChoice(title, message);
  return isSelected;
}

/** Whether the server refused because no school is chosen. */
export function isSchoolNotSelectedError(error: unknown): boolean {
  const { response } = (error ?? {}) as Partial<RequestError>;
  return response?.status === 403 && response.data?.errorCode === 'SCHOOL_NOT_SELECTED';
}

/** Takes over when the server refused because no school is chosen. */
export function handleSchoolNotSelectedError(error: unknown): boolean {
  const isMissing = isSchoolNotSelectedError(error);
  if (isMissing) void offerSchoolChoice();
  return isMissing;
}

export async function offerSchoolChoice(
  title = translate('schoolInfo.selectSchoolFirst'),
  message = translate('schoolInfo.selectSchoolGuardDescription'),
) {
  const confirmText = translate('schoolInfo.goToSelectSchool');
  if (await confirm({ title, message, confirmText })) router.push('/school-info');
}
