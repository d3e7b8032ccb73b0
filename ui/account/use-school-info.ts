import { router } from 'expo-router';
import { useState } from 'react';
import { userApi } from '@/api/user';
import { useLanguage } from '@/ui/providers/language';
import {
  canSaveSchoolInfo,
  isSchoolChanged,
  remainingChangesOf,
  schoolInfoChanges,
  schoolInfoOf,
  type SchoolInfoForm,
} from '@/utils/account/school-info';
import { rememberProfile, saveProfile } from '@/utils/account/user-record';
import { toastInfo, toastSuccess } from '@/utils/dialogs';
import { tokenManager } from '@/utils/http/request';
import { useLeftForm } from '@/utils/shell/left-forms';
import { useAttempt } from '@/utils/shell/use-attempt';
import { useLoad } from '@/utils/shell/use-load';

/** The student's school, department and year as the server knows them, with what has been edited since. */
export function useSchoolInfo() {
  const { t } = useLanguage();
  const profile = useLoad(() => userApi.getProfile(), [], { needsAccount: true });
  const left = useLeftForm<Partial<SchoolInfoForm>>();
  const [edits, setEdits] = useState(left.typed ?? {});
  const [saving, attempt] = useAttempt(t('common.saveFailed'), () => left.reopen(edits));

  const known = schoolInfoOf(profile.data ?? {});
  const form = { ...known, ...edits };
  const remainingChanges = remainingChangesOf(profile.data ?? {});

  /** Whether another school may be chosen; says so if not. */
  function mayChangeSchool() {
    const may = remainingChanges > 0 || !known.school_name;
    if (!may) toastInfo(t('schoolInfo.changeLimitExceeded'));
    return may;
  }

  function save() {
    if (isSchoolChanged(form, known) && remainingChanges === 0) {
      return toastInfo(t('schoolInfo.schoolChangeLimitExceeded'));
    }
    void attempt(async (isHere) => {
      const token = await tokenManager.getToken();
      const changes = schoolInfoChanges(form, known);
      const { data } = await saveProfile(changes);
      await rememberProfile(token, (last) => ({
        ...(last ?? profile.data),
        ...changes,
        school_id: data?.school_id ?? form.school_id,
        school_name: data?.school_name ?? form.school_name,
        school_info_changes_remaining: data?.school_info_changes_remaining,
      }));
      // Who has left in the meantime stays where they are.
      if (!isHere()) return;
      toastSuccess(t('common.success'));
      router.back();
    });
  }

  return {
    profile,
    form,
    change: (part: Partial<SchoolInfoForm>) => setEdits((last) => ({ ...last, ...part })),
    remainingChanges,
    mayChangeSchool,
    canSave: canSaveSchoolInfo(form, known),
    saving,
    save,
  };
}
