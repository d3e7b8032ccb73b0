import type { UserProfile } from '@/api/user';
import { changesOf } from '@/utils/shell/changes-of';
import { getReferencedId } from '@/utils/timetable/rows';

/** Where and since when the student studies. */
export interface SchoolInfoForm {
  /** Empty for a school whose name was typed. */
  school_id: string;
  school_name: string;
  department: string;
  enrollment_year: number | null;
}

const DEFAULT_SCHOOL_INFO_CHANGES = 3;
const MIN_ENROLLMENT_YEAR = 1990;

export const schoolInfoOf = (profile: UserProfile): SchoolInfoForm => ({
  school_id: getReferencedId(profile.school_id),
  school_name: profile.school_name ?? '',
  department: profile.department ?? '',
  enrollment_year: profile.enrollment_year || null,
});

/** How often the student may still move to another school this year. */
export const remainingChangesOf = ({ school_info_changes_remaining: told }: UserProfile): number =>
  Math.max(0, told ?? DEFAULT_SCHOOL_INFO_CHANGES);

export const isSchoolChanged = (form: SchoolInfoForm, known: SchoolInfoForm): boolean =>
  form.school_id !== known.school_id || form.school_name !== known.school_name;

/** Nothing can be saved without a school. */
export const canSaveSchoolInfo = (form: SchoolInfoForm, known: SchoolInfoForm): boolean =>
  form.school_name !== '' && Object.keys(changesOf(known, form)).length > 0;

/**
 * What the server is told. An unchanged school isn't sent: it must not count as one of the year's changes. Nor is anything
 * else that wasn't changed here: it may be newer on the server, or on its way there.
 */
export const schoolInfoChanges = (form: SchoolInfoForm, known: SchoolInfoForm): Partial<SchoolInfoForm> => ({
  ...changesOf(known, form),
  // Its id and name belong together.
  ...(isSchoolChanged(form, known) && { school_id: form.school_id, school_name: form.school_name }),
});

/** This year first. */
export const enrollmentYears = (today: Date): number[] =>
  Array.from({ length: today.getFullYear() - MIN_ENROLLMENT_YEAR + 1 }, (_, ago) => today.getFullYear() - ago);
