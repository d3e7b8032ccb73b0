import ical, { ICalAlarmType, ICalEventRepeatingFreq } from 'ical-generator';
import type { FullSchedule } from '@/api/schedule';
import { getNestedValue } from '@/i18n/lookup';
import type { TextKey, TextParams, Texts } from '@/i18n/texts';
import { clockMinutes } from '@/utils/timetable/breaks';
import { convertCoursesData, formatCourseWeekRange, getCourseTimeRange, type CourseEntry } from '@/utils/timetable/courses';
import { getDefaultTimeNodes, parseTimeNodesToSlots } from '@/utils/timetable/periods';
import { toCourseEntries } from '@/utils/timetable/rows';
import { getWeeksForSlot } from '@/utils/timetable/visibility';
import {
  addDays,
  daysBetween,
  getTableStart,
  getWeekDaysFromStartDate,
  getWeekStartDate,
  parseLocalDateString,
  toDateText,
} from '@/utils/timetable/weeks';

const { WEEKLY } = ICalEventRepeatingFreq;

interface CalendarOptions {
  name: string;
  /** How long before a class the student wants to hear of it; once, twice or not at all. */
  remindMinutes: readonly number[];
  texts: Texts;
  today: Date;
}

/** A timetable as a file for any calendar program. */
export function writeCalendar(schedule: FullSchedule, { name, remindMinutes, texts, today }: CalendarOptions): string {
  const { table, config } = schedule;
  // The package writes the name as it stands: after a line's end, that of a classmate's table could bring events of its own.
  const calendar = ical({ name: name.replace(/\s+/g, ' '), prodId: { company: 'Morvik', product: 'Timetable' } });
  const entries = toCourseEntries(schedule, table);
  const timeSlots = parseTimeNodesToSlots(config?.timeNodes?.length ? config.timeNodes : getDefaultTimeNodes(), entries);
  const start = getTableStart(table, today);

  const t = (key: TextKey, params?: TextParams) => getNestedValue(texts, key, params);

  /** The days on which the classes of a weekly meeting take place. */
  const datesOf = ({ startWeek, endWeek, type, day, excludedDates }: CourseEntry) =>
    getWeeksForSlot(startWeek, Math.min(endWeek, table.maxWeek ?? endWeek), type)
      .flatMap((week) => getWeekDaysFromStartDate(getWeekStartDate(week, start)))
      .filter(({ weekDay1To7, fullDate }) => weekDay1To7 === day && !excludedDates?.includes(toDateText(fullDate)))
      .map(({ fullDate }) => fullDate);

  for (const entry of entries) {
    const [course] = convertCoursesData([entry]);
    const times = getCourseTimeRange(course, timeSlots);
    // A class in a spare row has no time at which a calendar could show it.
    if (!times?.start || !times.end) continue;
    const endsNextDay = clockMinutes(times.end) < clockMinutes(times.start);
    const interval = entry.type ? 2 : 1;
    const dates = entry.specificDate ? [parseLocalDateString(entry.specificDate) as Date] : datesOf(entry);

    for (const run of toRuns(dates, interval * 7)) {
      calendar.createEvent({
        // The same at every export, so that importing again replaces.
        id: `${entry.id}-${toDateText(run[0])}@morvik`,
        // Without a zone: a class stays at its hour when the clocks change.
        floating: true,
        start: at(run[0], times.start),
        end: at(endsNextDay ? addDays(run[0], 1) : run[0], times.end),
        summary: entry.courseName,
        location: entry.room,
        description: [entry.teacher, !entry.specificDate && formatCourseWeekRange(entry, t)].filter(Boolean).join('\n'),
        repeating: run.length > 1 ? { freq: WEEKLY, interval, until: at(run[run.length - 1], times.start) } : null,
        alarms: remindMinutes.map((minutes) => ({
          type: ICalAlarmType.display,
          trigger: minutes * 60,
          description: entry.courseName,
        })),
      });
    }
  }
  return calendar.toString();
}

/** Days that follow each other at the same distance; a class that was moved away parts them. */
function toRuns(dates: readonly Date[], distance: number): Date[][] {
  const runs: Date[][] = [];
  for (const date of dates) {
    const run = runs.at(-1);
    if (run && daysBetween(run[run.length - 1], date) === distance) run.push(date);
    else runs.push([date]);
  }
  return runs;
}

/** The package reads the UTC fields of a time without a zone. */
function at(day: Date, clock: string): Date {
  const [hours, minutes] = clock.split(':').map(Number);
  return new Date(Date.UTC(day.getFullYear(), day.getMonth(), day.getDate(), hours, minutes));
}
