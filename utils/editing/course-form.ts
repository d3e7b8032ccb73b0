import type { CourseSchedule, FullSchedule, WeekType } from '@/api/schedule';
import type { TextKey, TextParams } from '@/i18n/texts';
import { clockMinutes, isClockTime } from '@/utils/timetable/breaks';
import { DEFAULT_COURSE_COLOR } from '@/utils/timetable/defaults';
import { getId, getRecord, getReferencedId, soundCount, soundDay, soundWeekType } from '@/utils/timetable/rows';
import { getWeeksForSlot } from '@/utils/timetable/visibility';

export const DEFAULT_MAX_WEEKS = 25;
export const DEFAULT_START = '08:00';
export const DEFAULT_END = '08:45';

/** A weekly meeting of the course while it is edited. */
export interface CourseFormSlot {
  /** Tells it from the others of its form; a meeting that the server knows has its id here. */
  key: string;
  /** 1 Monday to 7 Sunday. */
  day: number;
  startNode: number;
  step: number;
  startWeek: number;
  endWeek: number;
  weekType: WeekType;
  room: string;
  teacher: string;
  /** It has clock times of its own, beside its periods. */
  ownTime: boolean;
  startTime?: string;
  endTime?: string;
}

export interface CourseForm {
  courseName: string;
  color: string;
  /** Also the teacher of meetings that are added later. */
  teacher: string;
  note: string;
  timeSlots: CourseFormSlot[];
}

/** A course as the server has it. */
export interface LoadedCourse {
  courseId: string;
  form: CourseForm;
  maxWeek?: number;
}

/** A form may outlive the app, and meet new keys then. */
let lastKey = Date.now();
const newKey = () => `new-${++lastKey}`;

const newSlot = (fields: Partial<CourseFormSlot>): CourseFormSlot => ({
  day: 1,
  startNode: 1,
  step: 1,
  startWeek: 1,
  endWeek: 1,
  weekType: 0,
  room: '',
  teacher: '',
  ownTime: false,
  ...fields,
  key: newKey(),
});

/** The periods that were chosen in the grid, in every week. */
export interface ChosenPeriods {
  initialDay?: number;
  initialStartNode?: number;
  initialStep?: number;
}

export const newCourseForm = (
  { initialDay, initialStartNode, initialStep }: ChosenPeriods,
  maxWeeks: number,
): CourseForm => ({
  courseName: '',
  color: DEFAULT_COURSE_COLOR,
  teacher: '',
  note: '',
  timeSlots:
    initialDay && initialStartNode
      ? [newSlot({ day: initialDay, startNode: initialStartNode, step: Math.max(1, initialStep ?? 1), endWeek: maxWeeks })]
      : [],
});

export const addTimeSlot = (form: CourseForm): CourseForm => ({
  ...form,
  timeSlots: [...form.timeSlots, newSlot({ teacher: form.teacher })],
});

/** The meetings that the former teacher holds go along: each is shown with its own. */
export const changeTeacher = (form: CourseForm, teacher: string, loaded?: CourseForm): CourseForm => {
  // Half a name may be somebody else's. Meetings that were parted since are new ones.
  const isFormer = ({ key, ...slot }: CourseFormSlot) =>
    loaded &&
    slot.teacher === form.teacher &&
    !loaded.timeSlots.some((one) => one.key === key && one.teacher !== loaded.teacher);
  return { ...form, teacher, timeSlots: form.timeSlots.map((slot) => (isFormer(slot) ? { ...slot, teacher } : slot)) };
};

/** The whole course to which a meeting belongs; none when the table doesn't have that meeting any more. */
export function toLoadedCourse(
  { table, courses, schedules }: Partial<FullSchedule>,
  scheduleId: string,
): LoadedCourse | null {
  const chosen = schedules?.find((rule) => getId(rule) === scheduleId);
  if (!chosen) return null;
  const courseId = getReferencedId(chosen.courseId);
  const course = getRecord(chosen.courseId) ?? courses?.find((one) => getId(one) === courseId);
  const rules = schedules!.filter((rule) => getReferencedId(rule.courseId) === courseId);
  return {
    courseId,
    maxWeek: table?.maxWeek,
    form: {
      courseName: course?.courseName || '',
      color: course?.color || DEFAULT_COURSE_COLOR,
      teacher: rules[0].teacher || course?.teacher || '',
      note: course?.note || '',
      timeSlots: rules.map((rule) => toSlot(rule, course?.teacher)),
    },
  };
}

const toSlot = (rule: CourseSchedule, teacher = ''): CourseFormSlot => ({
  key: getId(rule),
  day: soundDay(rule.day),
  startNode: soundCount(rule.startNode, 1),
  step: soundCount(rule.step, 2),
  startWeek: soundCount(rule.startWeek, 1),
  endWeek: soundCount(rule.endWeek, 14),
  weekType: soundWeekType(rule.type),
  room: rule.room || '',
  teacher: rule.teacher || teacher,
  ownTime: !!(rule.ownTime && rule.startTime && rule.endTime),
  startTime: rule.startTime || undefined,
  endTime: rule.endTime || undefined,
});

/** What the server is told of a meeting. */
export const toRule = (slot: CourseFormSlot) => ({
  day: slot.day,
  startNode: slot.startNode,
  step: slot.step,
  startWeek: slot.startWeek,
  endWeek: slot.endWeek,
  type: slot.weekType,
  room: slot.room,
  teacher: slot.teacher,
  ownTime: slot.ownTime,
  startTime: (slot.ownTime && slot.startTime) || null,
  endTime: (slot.ownTime && slot.endTime) || null,
});

export const weeksOf = ({ startWeek, endWeek, weekType }: CourseFormSlot): number[] =>
  getWeeksForSlot(startWeek, endWeek, weekType);

/** What a tap on "odd", "even" or "all" leaves selected; "all" takes everything away when all are selected already. */
export function selectWeekType(type: WeekType, selected: readonly number[], maxWeek: number): number[] {
  const weeks = getWeeksForSlot(1, maxWeek, type);
  const isAll = type === 0 && selected.length === weeks.length && weeks.every((week) => selected.includes(week));
  return isAll ? [] : weeks;
}

type WeekRun = Pick<CourseFormSlot, 'startWeek' | 'endWeek' | 'weekType'>;

const countSteps = (weeks: readonly number[], step: number) => {
  const end = weeks.findIndex((week, at) => week !== weeks[0] + at * step);
  return end < 0 ? weeks.length : end;
};

/** Any set of weeks as runs that each follow one rule: every week, odd or even ones. */
export function toWeekRuns(selected: readonly number[]): WeekRun[] {
  let weeks = [...selected].sort((a, b) => a - b);
  const runs: WeekRun[] = [];
  while (weeks.length) {
    const inARow = countSteps(weeks, 1);
    const byTwos = countSteps(weeks, 2);
    const count = Math.max(inARow, byTwos);
    const [startWeek] = weeks;
    runs.push({
      startWeek,
      endWeek: weeks[count - 1],
      weekType: byTwos <= inARow ? 0 : startWeek % 2 ? 1 : 2,
    });
    weeks = weeks.slice(count);
  }
  return runs;
}

/** Weeks that don't follow one rule make further meetings, right behind the one that was edited. */
export function chooseWeeks(slots: readonly CourseFormSlot[], key: string, weeks: readonly number[]): CourseFormSlot[] {
  const [first, ...others] = toWeekRuns(weeks);
  return slots.flatMap((slot) =>
    slot.key === key ? [{ ...slot, ...first }, ...others.map((run) => newSlot({ ...slot, ...run }))] : [slot],
  );
}

/** Without own times the next ones begin anew. */
export const toggleOwnTime = ({ startTime = DEFAULT_START, endTime = DEFAULT_END, ownTime }: CourseFormSlot) =>
  ownTime
    ? { ownTime: false, startTime: undefined, endTime: undefined }
    : { ownTime: true, startTime, endTime };

const minutesOf = (time = '') => (isClockTime(time.padStart(5, '0')) ? clockMinutes(time) : undefined);

/** Why the first meeting with unusable times of its own can't be saved. */
export function findTimeProblem(
  slots: readonly Pick<CourseFormSlot, 'ownTime' | 'startTime' | 'endTime'>[],
): TextKey | undefined {
  for (const { ownTime, startTime, endTime } of slots) {
    if (!ownTime) continue;
    const [start, end] = [minutesOf(startTime), minutesOf(endTime)];
    if (start === undefined || end === undefined) return 'schedule.editCourse.timeFormat';
    if (end <= start) return 'schedule.editCourse.endNotAfterStart';
  }
}

type Translate = (key: TextKey, params?: TextParams) => string;

/** "Week 1-3 | Week 5-9" */
export function describeWeeks(slot: CourseFormSlot, t: Translate): string {
  const weeks = weeksOf(slot);
  const runs: { start: number; end: number }[] = [];
  for (const week of weeks) {
    const last = runs.at(-1);
    if (last && week - last.end <= (slot.weekType ? 2 : 1)) last.end = week;
    else runs.push({ start: week, end: week });
  }
  if (!runs.length) return t('schedule.editCourse.selectPeriod');
  return runs
    .map(({ start, end }) => (start === end ? t('schedule.week', { week: start }) : t('schedule.weekRange', { start, end })))
    .join(' | ');
}

/** "Monday Lesson 3-4 · 10:00-11:35" */
export function describePeriods(slot: CourseFormSlot, dayNames: readonly string[], t: Translate): string {
  const { day, startNode, step, ownTime, startTime, endTime } = slot;
  // Where the word isn't a mere sign behind the number, the one before it says enough.
  const counter = t('schedule.editCourse.sections').replace(/^[a-z].*/i, '');
  // A line may break before the periods and before the times, not inside them.
  const last = step > 1 ? `-\u2060${startNode + step - 1}${counter}` : '';
  const times = ownTime && startTime && endTime ? ` · ${startTime}-\u2060${endTime}` : '';
  return `${dayNames[day % 7]} ${t('schedule.settings.lessonNumber', { number: startNode })}${last}${times}`;
}
