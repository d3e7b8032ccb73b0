import type { DayPeriod, TableConfig, TimeNode } from '@/api/schedule';

export const DAY_PERIODS = ['morning', 'afternoon', 'evening'] as const satisfies readonly DayPeriod[];

/** Its place within the day period gives its number. */
export interface LessonTime {
  startTime: string;
  endTime: string;
}

/** Minutes. The long break follows every second lesson of a day period. */
export interface Durations {
  classDuration: number;
  shortBreak: number;
  longBreak: number;
}

/** The class periods of a table as their student edits them. */
export interface PeriodTimes extends Durations {
  timeTableName: string;
  /** Each lesson has times of its own; otherwise all follow from the starts, the length and the breaks. */
  customDurationMode: boolean;
  starts: Record<DayPeriod, string>;
  lessons: Record<DayPeriod, LessonTime[]>;
}

type EditorField =
  | keyof Durations
  | 'timeTableName'
  | 'customDurationMode'
  | 'timeNodes'
  | `${DayPeriod}Count`
  | `${DayPeriod}StartTime`;

/** The same as the server and the phone keep it. */
export type TimeTableSettings = Required<Pick<TableConfig, EditorField>>;

export const MOST_LESSONS: Record<DayPeriod, number> = { morning: 8, afternoon: 8, evening: 6 };

const FIRST_STARTS: Record<DayPeriod, string> = { morning: '08:00', afternoon: '14:00', evening: '18:30' };
const FIRST_COUNTS: Record<DayPeriod, number> = { morning: 4, afternoon: 4, evening: 2 };
const FIRST_DURATIONS: Durations = { classDuration: 50, shortBreak: 10, longBreak: 20 };

/** A longer pause is no break between two lessons. */
const LONGEST_BREAK = 180;
const LAST_MINUTE = 24 * 60 - 1;

const ofEach = <Value>(valueOf: (period: DayPeriod) => Value): Record<DayPeriod, Value> => ({
  morning: valueOf('morning'),
  afternoon: valueOf('afternoon'),
  evening: valueOf('evening'),
});

function toMinutes(time: string): number {
  const [hours, minutes] = time.split(':').map(Number);
  return hours * 60 + minutes;
}

const toTime = (minutes: number): string =>
  [Math.floor(minutes / 60), minutes % 60].map((part) => String(part).padStart(2, '0')).join(':');

const breakAfter = (lesson: number, { shortBreak, longBreak }: Durations) => (lesson % 2 === 0 ? longBreak : shortBreak);

/** From the start of a day period to that of one of its lessons, counted from 0. */
function offsetOf(index: number, durations: Durations): number {
  let offset = 0;
  for (let lesson = 1; lesson <= index; lesson++) offset += durations.classDuration + breakAfter(lesson, durations);
  return offset;
}

export const generateDayPeriodLessons = (startTime: string, count: number, durations: Durations): LessonTime[] =>
  Array.from({ length: Math.max(0, count) }, (_, index) => {
    const start = toMinutes(startTime) + offsetOf(index, durations);
    return { startTime: toTime(start), endTime: toTime(start + durations.classDuration) };
  });

/** When the day period has to start for one of its lessons to begin at the given time. */
export const dayPeriodStartForLesson = (time: string, index: number, durations: Durations): string =>
  toTime(toMinutes(time) - offsetOf(index, durations));

function dayPeriodOf({ period, startTime }: TimeNode): DayPeriod {
  if (period && DAY_PERIODS.includes(period)) return period;
  const hour = parseInt(startTime, 10);
  return hour < 12 ? 'morning' : hour < 18 ? 'afternoon' : 'evening';
}

/** The lessons by day period, with the length and the breaks that they seem to follow. */
export function splitTimeNodesByDayPeriod(nodes: readonly TimeNode[]): Pick<PeriodTimes, 'lessons'> & Durations {
  const sorted = [...nodes].sort((a, b) => a.node - b.node);
  const lessons = ofEach((period) =>
    sorted
      .filter((node) => dayPeriodOf(node) === period)
      .map(({ startTime, endTime }): LessonTime => ({ startTime, endTime })),
  );
  const breaks = DAY_PERIODS.flatMap((period) =>
    lessons[period].slice(1).map(({ startTime }, index) => toMinutes(startTime) - toMinutes(lessons[period][index].endTime)),
  ).filter((minutes) => minutes >= 0 && minutes <= LONGEST_BREAK);
  const [first] = sorted;
  return {
    lessons,
    classDuration: first ? toMinutes(first.endTime) - toMinutes(first.startTime) : FIRST_DURATIONS.classDuration,
    shortBreak: breaks.length ? Math.min(...breaks) : FIRST_DURATIONS.shortBreak,
    longBreak: breaks.length ? Math.max(...breaks) : FIRST_DURATIONS.longBreak,
  };
}

/** Numbered over the whole day. */
export const buildCurrentTimeNodes = ({ lessons }: Pick<PeriodTimes, 'lessons'>): TimeNode[] =>
  DAY_PERIODS.flatMap((period) => lessons[period].map((lesson) => ({ ...lesson, period }))).map((lesson, index) => ({
    node: index + 1,
    ...lesson,
  }));

export const toTimeTableSettings = (times: PeriodTimes): TimeTableSettings => ({
  timeTableName: times.timeTableName,
  classDuration: times.classDuration,
  shortBreak: times.shortBreak,
  longBreak: times.longBreak,
  customDurationMode: times.customDurationMode,
  morningCount: times.lessons.morning.length,
  afternoonCount: times.lessons.afternoon.length,
  eveningCount: times.lessons.evening.length,
  morningStartTime: times.starts.morning,
  afternoonStartTime: times.starts.afternoon,
  eveningStartTime: times.starts.evening,
  timeNodes: buildCurrentTimeNodes(times),
});

/** All lessons as they follow from the starts, the length and the breaks. */
const compute = (times: PeriodTimes): PeriodTimes => ({
  ...times,
  customDurationMode: false,
  lessons: ofEach((period) => generateDayPeriodLessons(times.starts[period], times.lessons[period].length, times)),
});

const startsOf = ({ lessons }: Pick<PeriodTimes, 'lessons'>, otherwise: Record<DayPeriod, string>) =>
  ofEach((period) => lessons[period][0]?.startTime ?? otherwise[period]);

/**
 * The times as they were saved. Lessons that follow from a few figures can be edited by these; all others stay as they
 * are, each with its own times.
 */
export function openPeriodTimes(settings: Partial<TimeTableSettings>, defaultName: string): PeriodTimes {
  const { timeNodes } = settings;
  const timeTableName = settings.timeTableName ?? defaultName;
  const given = ofEach((period) => settings[`${period}StartTime`] || undefined);
  if (!timeNodes?.length) {
    const durations = durationsOf(settings, FIRST_DURATIONS);
    const starts = ofEach((period) => given[period] ?? FIRST_STARTS[period]);
    const countOf = (period: DayPeriod) => settings[`${period}Count`] ?? FIRST_COUNTS[period];
    const lessons = ofEach((period) => generateDayPeriodLessons(starts[period], countOf(period), durations));
    return { timeTableName, ...durations, customDurationMode: false, starts, lessons };
  }

  const split = splitTimeNodesByDayPeriod(timeNodes);
  const starts = startsOf(split, ofEach((period) => given[period] ?? FIRST_STARTS[period]));
  const own: PeriodTimes = {
    ...split,
    ...durationsOf(settings, split),
    timeTableName,
    customDurationMode: true,
    starts: ofEach((period) => given[period] ?? starts[period]),
  };
  if (settings.customDurationMode) return own;
  const isSame = ({ lessons }: PeriodTimes) => JSON.stringify(lessons) === JSON.stringify(split.lessons);
  // An import replaces the lessons, but not the figures that older ones followed from.
  return [own, { ...own, ...split, starts }].map(compute).find(isSame) ?? own;
}

const durationsOf = ({ classDuration, shortBreak, longBreak }: Partial<Durations>, otherwise: Durations): Durations => ({
  classDuration: classDuration || otherwise.classDuration,
  shortBreak: shortBreak ?? otherwise.shortBreak,
  longBreak: longBreak ?? otherwise.longBreak,
});

export const applyTemplate = (times: PeriodTimes, nodes: readonly TimeNode[]): PeriodTimes => {
  const split = splitTimeNodesByDayPeriod(nodes);
  return { ...times, ...split, customDurationMode: true, starts: startsOf(split, times.starts) };
};

/** Times of one's own begin with the computed ones, and are lost with the way back. */
export const setCustomMode = (times: PeriodTimes, customDurationMode: boolean): PeriodTimes =>
  customDurationMode ? { ...times, customDurationMode } : compute(times);

const settle = (times: PeriodTimes): PeriodTimes => (times.customDurationMode ? times : compute(times));

export const setDuration = (times: PeriodTimes, field: keyof Durations, minutes: number): PeriodTimes =>
  settle({ ...times, [field]: minutes });

/** All lessons of the day period move with its start; those with times of their own keep their lengths and breaks. */
export function setStart(times: PeriodTimes, period: DayPeriod, startTime: string): PeriodTimes {
  const lessons = times.lessons[period];
  const shift = toMinutes(startTime) - toMinutes(lessons[0]?.startTime ?? startTime);
  const move = (time: string) => toTime(toMinutes(time) + shift);
  return settle({
    ...times,
    starts: { ...times.starts, [period]: startTime },
    lessons: {
      ...times.lessons,
      [period]: lessons.map((lesson) => ({ startTime: move(lesson.startTime), endTime: move(lesson.endTime) })),
    },
  });
}

/** The whole day period moves with the lesson. */
export const moveLesson = (times: PeriodTimes, period: DayPeriod, index: number, startTime: string): PeriodTimes =>
  setStart(times, period, dayPeriodStartForLesson(startTime, index, times));

const setLessons = (times: PeriodTimes, period: DayPeriod, lessons: LessonTime[]): PeriodTimes =>
  settle({ ...times, lessons: { ...times.lessons, [period]: lessons } });

export const setLesson = (times: PeriodTimes, period: DayPeriod, index: number, time: Partial<LessonTime>): PeriodTimes =>
  setLessons(
    times,
    period,
    times.lessons[period].map((lesson, place) => (place === index ? { ...lesson, ...time } : lesson)),
  );

export function addLesson(times: PeriodTimes, period: DayPeriod): PeriodTimes {
  const lessons = times.lessons[period];
  const last = lessons.at(-1);
  const added = last
    ? { startTime: last.endTime, endTime: last.endTime }
    : generateDayPeriodLessons(FIRST_STARTS[period], 1, FIRST_DURATIONS)[0];
  return setLessons(times, period, [...lessons, added]);
}

export const removeLesson = (times: PeriodTimes, period: DayPeriod): PeriodTimes =>
  setLessons(times, period, times.lessons[period].slice(0, -1));

export type TimesProblem = { at: 'start'; period: DayPeriod } | { at: 'end' | 'length'; lesson: number };

export const endsAfterItBegins = ({ startTime, endTime }: LessonTime): boolean => toMinutes(endTime) > toMinutes(startTime);

/** What no school day can be: it has 24 hours, and a lesson ends after it begins. */
export function findProblem(times: PeriodTimes): TimesProblem | undefined {
  const period = DAY_PERIODS.find((one) => times.starts[one].startsWith('-'));
  if (period) return { at: 'start', period };
  for (const { node, startTime, endTime } of buildCurrentTimeNodes(times)) {
    if (toMinutes(endTime) > LAST_MINUTE) return { at: 'end', lesson: node };
    if (!endsAfterItBegins({ startTime, endTime })) return { at: 'length', lesson: node };
  }
  return undefined;
}
