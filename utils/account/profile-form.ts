import type { UserProfile } from '@/api/user';
import { getReferencedId } from '@/utils/timetable/rows';
import { cleanAvatarPath } from './avatar-path';

/** What the student enters while completing or editing the profile. */
export interface ProfileCompleteForm {
  gender: 0 | 1 | 2;
  /** The picture's web address. */
  avatar: string;
  /** A ready-made picture that isn't on the web yet. It goes before `avatar`. */
  avatarAssetId?: number;
  birthday?: Date;
  nickname: string;
  school_id: string;
  school_name: string;
  signature: string;
}

export const EMPTY_FORM: ProfileCompleteForm = {
  gender: 0,
  avatar: '',
  nickname: '',
  school_id: '',
  school_name: '',
  signature: '',
};

/** Who fills in the form: somebody who has just signed in, in the usual way or with QQ, or who edits the profile. */
export type ProfileEntry = 'login' | 'qq' | 'edit';

export const entryOf = ({ from, provider }: { from?: string; provider?: string }): ProfileEntry =>
  from !== 'login' ? 'edit' : provider === 'qq' ? 'qq' : 'login';

export type ProfileStep = 'gender' | 'avatar' | 'birthday' | 'school' | 'nickname' | 'bio';

const STEPS: Record<ProfileEntry, ProfileStep[]> = {
  login: ['avatar', 'school', 'nickname'],
  qq: ['avatar', 'nickname'],
  edit: ['gender', 'avatar', 'birthday', 'school', 'nickname', 'bio'],
};

/** A school, once chosen, is changed on its own page: that can only be done a few times a year. */
export const stepsOf = (entry: ProfileEntry, schoolMissing: boolean): ProfileStep[] =>
  STEPS[entry].filter((step) => step !== 'school' || schoolMissing);

export function isStepDone(step: ProfileStep, form: ProfileCompleteForm): boolean {
  if (step === 'avatar') return form.avatarAssetId !== undefined || form.avatar !== '';
  if (step === 'school') return form.school_name !== '';
  return step !== 'nickname' || form.nickname.trim() !== '';
}

const DAY = 86_400_000;

/** It is kept as the midnight with which it began where it was chosen. For a phone elsewhere the nearest one in UTC tells the day. */
function readBirthday(text: string | undefined): Date | undefined {
  const moment = new Date(text || NaN);
  if (Number.isNaN(moment.getTime())) return undefined;
  if (moment.getHours() === 0) return moment;
  const midnight = new Date(Math.round(moment.getTime() / DAY) * DAY);
  return new Date(midnight.getUTCFullYear(), midnight.getUTCMonth(), midnight.getUTCDate());
}

/** `newUser` is the name that the server gives to those who have none: nobody should keep it unawares. */
export function formOf(profile: UserProfile, newUser: string): ProfileCompleteForm {
  const avatar: unknown = profile.avatar;
  return {
    gender: profile.gender || 0,
    avatar: cleanAvatarPath(avatar) ?? '',
    avatarAssetId: typeof avatar === 'number' ? avatar : undefined,
    birthday: readBirthday(profile.birthday),
    nickname: profile.nickname === newUser ? '' : (profile.nickname ?? ''),
    school_id: getReferencedId(profile.school_id),
    school_name: profile.school_name ?? '',
    signature: profile.introduction ?? '',
  };
}

/**
 * What the server is told. When the phone doesn't know the profile, fields left empty aren't sent:
 * they would wipe out what the server knows.
 */
export function profileOf(
  form: ProfileCompleteForm,
  { asksSchool, isKnown }: { asksSchool: boolean; isKnown: boolean },
): Partial<UserProfile> {
  const { gender, avatar, birthday, school_id, school_name } = form;
  const introduction = form.signature.trim();
  return {
    nickname: form.nickname.trim(),
    ...((isKnown || gender) && { gender }),
    ...((isKnown || avatar) && { avatar }),
    ...((isKnown || introduction) && { introduction }),
    ...(asksSchool && (isKnown || school_name) && { school_id, school_name }),
    ...(birthday && { birthday: birthday.toISOString() }),
  };
}
