import { launchImageLibraryAsync } from 'expo-image-picker';
import { useLocalSearchParams, useNavigation } from 'expo-router';
import { useEffect, useRef, useState } from 'react';
import { uploadError, uploadPickedFiles, type UploadResult } from '@/api/upload';
import type { UserProfile } from '@/api/user';
import { useLanguage } from '@/ui/providers/language';
import { generateAvatarOptions, uploadPresetAvatarIfNeeded, type AvatarOption } from '@/utils/account/preset-avatars';
import {
  EMPTY_FORM,
  formOf,
  profileOf,
  stepsOf,
  type ProfileCompleteForm,
  type ProfileEntry,
} from '@/utils/account/profile-form';
import { leaveSignIn } from '@/utils/account/sign-in';
import { rememberProfile, saveProfile } from '@/utils/account/user-record';
import { toastError, toastInfo, toastSuccess } from '@/utils/dialogs';
import { tokenManager } from '@/utils/http/request';
import { changesOf } from '@/utils/shell/changes-of';
import { isChanged, useLeaveQuestion } from '@/utils/shell/leave-question';
import { useLeftForm } from '@/utils/shell/left-forms';
import { tellFailure } from '@/utils/shell/tell-failure';
import { useAttempt } from '@/utils/shell/use-attempt';
import { useBusy } from '@/utils/shell/use-busy';
import { stored } from '@/utils/storage/stored';

/** The profile being filled in, up to the moment when the server has it and the student goes on. */
export function useProfileForm(entry: ProfileEntry) {
  const { t } = useLanguage();
  const navigation = useNavigation();
  const { then } = useLocalSearchParams<{ then?: string }>();
  const [known, setKnown] = useState<UserProfile | null>();
  const [before, setBefore] = useState(EMPTY_FORM);
  const [form, setForm] = useState(EMPTY_FORM);
  const [avatars, setAvatars] = useState<AvatarOption[]>([]);
  const [uploading, setUploading] = useState(false);
  const [, whileChoosing] = useBusy();
  const left = useLeftForm<ProfileCompleteForm>();
  const [submitting, attempt] = useAttempt(t('common.saveFailed'), () => left.reopen(form));
  useLeaveQuestion(entry === 'edit' && !submitting && isChanged(before, form));
  /** The photo on its way to the server, unless another picture was chosen since. */
  const photo = useRef<Promise<UploadResult>>(undefined);
  /** The student has gone on already; then it says nothing more. */
  const isAwaited = useRef(false);

  useEffect(() => {
    const begin = (profile: UserProfile | null) => {
      const last = profile ? formOf(profile, t('profile.newUser')) : EMPTY_FORM;
      const first = left.typed ?? last;
      setKnown(profile);
      setBefore(last);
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

  /** Answers may come when the student has gone on; then they neither speak nor navigate. */
  const say = (tell: (message: string) => void, message: string) => navigation.isFocused() && tell(message);

  function change(part: Partial<ProfileCompleteForm>) {
    if ('avatar' in part) photo.current = undefined;
    setForm((last) => ({ ...last, ...part }));
  }

  /** Lets the student pick a photo, cut to a square, and uploads it at once. */
  const choosePhoto = () =>
    whileChoosing(async () => {
      const options = { mediaTypes: ['images' as const], allowsEditing: true, aspect: [1, 1] as [number, number], quality: 0.8 };
      const picked = await launchImageLibraryAsync(options).catch((error) => {
        console.error('No photo could be picked:', error);
        say(toastError, t('profileEdit.selectImageFailed'));
      });
      const [first] = picked?.assets ?? [];
      if (!first) return;

      setUploading(true);
      const upload = uploadPickedFiles([first], 'avatar').then(([result]) => result);
      photo.current = upload;
      const result = await upload;
      setUploading(false);
      if (photo.current !== upload) return;
      if (result.success) {
        change({ avatar: result.url, avatarAssetId: undefined });
        if (!isAwaited.current) say(toastSuccess, t('profileEdit.avatarUploadSuccess'));
      } else {
        photo.current = undefined;
        if (navigation.isFocused()) tellFailure(uploadError(result));
      }
    });

  /** The address of the chosen picture; nothing when it didn't reach the server. */
  async function uploadAvatar(): Promise<string | undefined> {
    const late = await photo.current;
    if (late) return late.success ? late.url : undefined;
    try {
      const avatar = await uploadPresetAvatarIfNeeded(form.avatar, form.avatarAssetId);
      change({ avatar, avatarAssetId: undefined });
      return avatar;
    } catch (error) {
      console.error('上传预设头像失败:', error);
      say(toastInfo, t('profileComplete.avatarUploadRetry'));
      return undefined;
    }
  }

  const leave = () => leaveSignIn(entry === 'edit' ? 'back' : then);

  const submit = () =>
    attempt(async (isHere) => {
      isAwaited.current = true;
      const avatar = await uploadAvatar();
      isAwaited.current = false;
      if (avatar === undefined) return;
      const token = await tokenManager.getToken();
      const asked = { asksSchool: steps.includes('school'), isKnown: !!known };
      const profile = profileOf({ ...form, avatar }, asked);
      // What wasn't edited here may be newer on the server.
      const changes = known && entry === 'edit' ? changesOf(profileOf(before, asked), profile) : profile;
      const reply = isChanged({}, changes) ? await saveProfile(changes) : undefined;
      await rememberProfile(token, (last) => ({
        ...last,
        ...reply?.data,
        need_complete_profile: false,
        profile_completed: true,
      }));
      // Who has left in the meantime stays where they are.
      if (!isHere()) return;
      toastSuccess(reply?.message || t('profileComplete.saveSuccess'));
      leave();
    });

  const isReady = known !== undefined;
  return { isReady, form, change, steps, avatars, uploading, choosePhoto, submitting, submit, leave };
}
