import { getCourseLocation, hasOwnTimes, type DisplayCourse } from '@/utils/timetable/courses';
import type { TimeSlot } from '@/utils/timetable/periods';
import { isCourseVisibleOnDate, isInWeekRange } from '@/utils/timetable/visibility';
import { computeActualCurrentWeek, getSemesterWeekStatus, getWeekday1To7, toDateText } from '@/utils/timetable/weeks';

/** A table as the live status follows it. */
export interface LiveTable {
  tableId?: string;
  courses: readonly DisplayCourse[];
  timeSlots: readonly TimeSlot[];
  startDate?: string;
  maxWeek?: number;
  weekStartsOn?: number;
}

/** One of today's classes. */
export interface TodayCourseEntry {
  course: DisplayCourse;
  startTime: string;
  endTime: string;
  /** Minutes since midnight. */
  startMinutes: number;
  endMinutes: number;
}

export type LiveCourseStatus =
  | 'no_class'
  /** The first class is still too far away to be shown. */
  | 'before_start_window'
  | 'before_class'
  | 'in_class'
  | 'break'
  | 'after_class'
  /** Between the morning's last class and the afternoon. */
  | 'between_sessions';

type Session = 'morning' | 'afternoon';

/** Where a student stands in today's classes. Texts are empty where there is nothing to say. */
export interface LiveCourseState {
  status: LiveCourseStatus;
  sessionKey?: Session;
  currentCourseName: string;
  currentCourseRoom: string;
  /** What `progress` measures. */
  periodStart: string;
  periodEnd: string;
  nextCourseName: string;
  nextCourseRoom: string;
  nextCourseStart: string;
  /** From 0 to 1. */
  progress: number;
  /** The classes left in this half of the day, the running one included. */
  remainingCount: number;
  totalCount: number;
  /** 0 before the semester. */
  currentWeek: number;
  /** 1 Monday to 7 Sunday. */
  dayOfWeek: number;
}

/** What the day's classes alone decide. */
type SessionState = Omit<LiveCourseState, 'currentWeek' | 'dayOfWeek'>;

/** So long before the first class of a session its status begins. */
const START_WINDOW = 40;

const NOTHING = {
  currentCourseName: '',
  currentCourseRoom: '',
  periodStart: '',
  periodEnd: '',
  nextCourseName: '',
  nextCourseRoom: '',
  nextCourseStart: '',
  progress: 0,
  remainingCount: 0,
  totalCount: 0,
};

/** Minutes since midnight; `NaN` when the text names no time of a day. */
export function timeToMinutes(text: string | undefined): number {
  const [hours, minutes, ...more] = (text ?? '').split(':').map((piece) => parseInt(piece, 10));
  const isTime = more.length === 0 && hours >= 0 && hours <= 23 && minutes >= 0 && minutes <= 59;
  return isTime ? hours * 60 + minutes : NaN;
}

/** A class that reaches below the last row with times ends there. */
function getTimes(course: DisplayCourse, timeSlots: readonly TimeSlot[]) {
  if (hasOwnTimes(course)) return { startTime: course.startTime!, endTime: course.endTime! };
  const rows = timeSlots[course.slot] ? timeSlots.slice(course.slot, course.slot + course.span) : [];
  return { startTime: rows[0]?.start ?? '', endTime: rows.filter(({ end }) => end).pop()?.end ?? '' };
}

/** Every class of today, in their order. */
export function getClassesOfToday(
  courses: readonly DisplayCourse[],
  timeSlots: readonly TimeSlot[],
  currentWeek: number,
  today = new Date(),
): TodayCourseEntry[] {
  const date = toDateText(today);
  return courses
    .filter((course) => course.day === getWeekday1To7(today) && isInWeekRange(course, currentWeek))
    .filter((course) => isCourseVisibleOnDate(course, date, currentWeek))
    .map((course) => ({ course, ...getTimes(course, timeSlots) }))
    .map((entry) => ({
      ...entry,
      startMinutes: timeToMinutes(entry.startTime),
      endMinutes: timeToMinutes(entry.endTime),
    }))
    .filter(({ startMinutes, endMinutes }) => !Number.isNaN(startMinutes + endMinutes))
    .sort((a, b) => a.startMinutes - b.startMinutes);
}

/** The same for a status that has room for one class: of several at the same times the first one stands for all. */
export function getTodayCourses(...day: Parameters<typeof getClassesOfToday>): TodayCourseEntry[] {
  const entries = getClassesOfToday(...day);
  const times = entries.map(({ startTime, endTime }) => `${startTime}-${endTime}`);
  return entries.filter((_, index) => times.indexOf(times[index]) === index);
}

/** A class with clock times of its own may stand in any row: one late at night in the first one is no morning class. */
const getPeriod = ({ course }: TodayCourseEntry, timeSlots: readonly TimeSlot[]) =>
  hasOwnTimes(course) ? undefined : timeSlots[course.slot]?.period;

export function getCourseSessionKey(entry: TodayCourseEntry, timeSlots: readonly TimeSlot[]): Session {
  const period = getPeriod(entry, timeSlots);
  const isMorning = period ? period === 'morning' : entry.startMinutes < 12 * 60;
  return isMorning ? 'morning' : 'afternoon';
}

/** Whether lunch lies between two classes. It ends half an hour later than the one drawn in the grid. */
export function isLunchBreakBoundary(
  previous: TodayCourseEntry,
  next: TodayCourseEntry,
  timeSlots: readonly TimeSlot[],
): boolean {
  const [before, after] = [getPeriod(previous, timeSlots), getPeriod(next, timeSlots)];
  if (before && after) return before === 'morning' && after !== 'morning';
  const { endMinutes } = previous;
  return next.startMinutes - endMinutes >= 30 && endMinutes >= 11 * 60 && endMinutes <= 14 * 60;
}

export function splitTodayCoursesBySession(entries: TodayCourseEntry[], timeSlots: readonly TimeSlot[]) {
  const lunch = entries.findIndex((entry, index) => index > 0 && isLunchBreakBoundary(entries[index - 1], entry, timeSlots));
  if (lunch > 0) return { morning: entries.slice(0, lunch), afternoon: entries.slice(lunch) };
  const of = (session: Session) => entries.filter((entry) => getCourseSessionKey(entry, timeSlots) === session);
  return { morning: of('morning'), afternoon: of('afternoon') };
}

const asCurrent = ({ course }: TodayCourseEntry) => ({
  currentCourseName: course.courseName,
  currentCourseRoom: getCourseLocation(course),
});

const asNext = ({ course, startTime }: TodayCourseEntry) => ({
  nextCourseName: course.courseName,
  nextCourseRoom: getCourseLocation(course),
  nextCourseStart: startTime,
});

/** The state within the morning or the afternoon, which has one class at least. */
export function computeSessionState(sessionKey: Session, entries: TodayCourseEntry[], now: number): SessionState {
  const say = (status: LiveCourseStatus, details: Partial<SessionState>): SessionState => ({
    status,
    sessionKey,
    ...NOTHING,
    totalCount: entries.length,
    ...details,
  });

  for (const [index, entry] of entries.entries()) {
    const next = entries.at(index + 1);
    const { startTime, endTime, startMinutes, endMinutes } = entry;
    if (startMinutes <= now && now < endMinutes) {
      return say('in_class', {
        ...asCurrent(entry),
        periodStart: startTime,
        periodEnd: endTime,
        ...(next && asNext(next)),
        progress: (now - startMinutes) / (endMinutes - startMinutes),
        remainingCount: entries.length - index,
      });
    }
    if (next && endMinutes <= now && now < next.startMinutes) {
      return say('break', {
        ...asCurrent(entry),
        periodStart: endTime,
        periodEnd: next.startTime,
        ...asNext(next),
        progress: (now - endMinutes) / (next.startMinutes - endMinutes),
        remainingCount: entries.length - index - 1,
      });
    }
  }

  const [first] = entries;
  const lead = first.startMinutes - now;
  if (lead <= 0) return say('after_class', { progress: 1 });
  const isNear = lead <= START_WINDOW;
  return say(isNear ? 'before_class' : 'before_start_window', {
    ...asCurrent(first),
    periodEnd: first.startTime,
    ...asNext(first),
    progress: isNear ? (START_WINDOW - lead) / START_WINDOW : 0,
    remainingCount: entries.length,
  });
}

function computeDayState(entries: TodayCourseEntry[], timeSlots: readonly TimeSlot[], now: number): SessionState {
  const { morning, afternoon } = splitTodayCoursesBySession(entries, timeSlots);
  const [next] = afternoon;
  if (!next) return morning.length ? computeSessionState('morning', morning, now) : { status: 'no_class', ...NOTHING };
  // A long class may go on after those that began later.
  const isMorning = morning.some(({ startMinutes, endMinutes }) => now < startMinutes || now < endMinutes);
  if (isMorning) return computeSessionState('morning', morning, now);
  if (morning.length === 0 || now >= next.startMinutes - START_WINDOW) {
    return computeSessionState('afternoon', afternoon, now);
  }
  const count = afternoon.length;
  return { status: 'between_sessions', ...NOTHING, ...asNext(next), remainingCount: count, totalCount: count };
}

export function computeLiveActivityState(
  { courses, timeSlots, startDate, maxWeek = 20, weekStartsOn }: LiveTable,
  now = new Date(),
): LiveCourseState {
  const dayOfWeek = getWeekday1To7(now);
  const semester = getSemesterWeekStatus(startDate, maxWeek, weekStartsOn, now);
  if (semester !== 'normal') {
    return { status: 'no_class', ...NOTHING, currentWeek: semester === 'ended' ? maxWeek : 0, dayOfWeek };
  }
  const currentWeek = computeActualCurrentWeek(startDate, maxWeek, weekStartsOn, now);
  const entries = getTodayCourses(courses, timeSlots, currentWeek, now);
  return { ...computeDayState(entries, timeSlots, now.getHours() * 60 + now.getMinutes()), currentWeek, dayOfWeek };
}
