import { useEffect, useState } from 'react';
import { userApi, type UserProfile } from '@/api/user';
import { useLanguage } from '@/ui/providers/language';
import { generateAvatarOptions, uploadPresetAvatar, type AvatarOption } from '@/utils/account/preset-avatars';
import {
  changesOf,
  EMPTY_FORM,
  formOf,
  stepsOf,
  type ProfileCompleteForm,
  type ProfileEntry,
} from '@/utils/account/profile-form';
import { rememberProfile } from '@/utils/account/user-record';
import { toastError, toastInfo, toastSuccess } from '@/utils/dialogs';
import { getRequestErrorMessage, tokenManager } from '@/utils/http/request';
import { saved } from '@/utils/http/saved';
import { stored } from '@/utils/storage/stored';

/** The profile being filled in. `onSaved` is called once the server has it. */
export function useProfileForm(entry: ProfileEntry, onSaved: () => void) {
  const { t } = useLanguage();
  const [known, setKnown] = useState<UserProfile | null>();
  const [form, setForm] = useState(EMPTY_FORM);
  const [avatars, setAvatars] = useState<AvatarOption[]>([]);
  const [submitting, setSubmitting] = useState(false);

  const change = (part: Partial<ProfileCompleteForm>) => setForm((last) => ({ ...last, ...part }));

  useEffect(() => {
    const begin = (profile: UserProfile | null) => {
      const first = profile ? formOf(profile, t('profile.newUser')) : EMPTY_FORM;
      setKnown(profile);
      setForm(first);
      setAvatars(generateAvatarOptions(first.avatarAssetId ?? first.avatar));
    };
    stored.userInfo.get().then(begin, (error) => {
      console.error('加载本地数据失败:', error);
      begin(null);
    });
    // What has been entered outlives a change of the language.
    // eslint-disable-next-line react-hooks/exhaustive-deps
  }, []);

  /** Who edits a profile that this phone doesn't know may well have a school already. */
  const schoolMissing = known ? !known.school_id && !known.school_name : entry !== 'edit';
  const steps = stepsOf(entry, schoolMissing);

  async function submit() {
    setSubmitting(true);
    try {
      const { avatarAssetId } = form;
      let { avatar } = form;
      if (avatarAssetId !== undefined) {
        try {
          avatar = await uploadPresetAvatar(avatarAssetId);
        } catch (error) {
          console.error('上传预设头像失败:', error);
          return toastInfo(t('profileComplete.avatarUploadRetry'));
        }
        change({ avatar, avatarAssetId: undefined });
      }
      const token = await tokenManager.getToken();
      const changes = changesOf({ ...form, avatar }, { asksSchool: steps.includes('school'), isKnown: !!known });
      const { data, message } = await saved(userApi.updateProfile(changes));
      await rememberProfile(token, (last) => ({
        ...last,
        ...data,
        need_complete_profile: false,
        profile_completed: true,
      }));
      toastSuccess(message || t('profileComplete.saveSuccess'));
      onSaved();
    } catch (error) {
      toastError(getRequestErrorMessage(error, t('common.saveFailed')));
    } finally {
      setSubmitting(false);
    }
  }

  return { isReady: known !== undefined, form, change, steps, avatars, submitting, submit };
}
