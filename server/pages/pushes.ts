import { Hono } from 'hono';
import { html } from 'hono/html';
import { getClassesOfToday } from '@/utils/notifications/live-course-state';
import { readReminderSettings } from '@/utils/notifications/reminder-settings';
import { convertCoursesData } from '@/utils/timetable/courses';
import { getDefaultTimeNodes, parseTimeNodesToSlots } from '@/utils/timetable/periods';
import { toCourseEntries } from '@/utils/timetable/rows';
import { computeWeekForSpecificDate, toDateText } from '@/utils/timetable/weeks';
import { endpointsOf } from '../api/notifications';
import { configOf, tablesOf } from '../api/tables';
import type { World } from '../app';
import type { Env } from '../reply';
import type { Account, Data, StoredTable } from '../store';
import { page } from './page';

interface Push {
  at: Date;
  title: string;
  why: string;
}

const dayAfter = (day: Date, days: number) => new Date(day.getFullYear(), day.getMonth(), day.getDate() + days);

const clockOn = (day: Date, clock: string) => {
  const [hours, minutes] = clock.split(':').map(Number);
  return new Date(day.getFullYear(), day.getMonth(), day.getDate(), hours, minutes);
};

/** What a table holds on a day, in the order of the day. */
function classesOn(data: Data, table: StoredTable, day: Date) {
  const ofTable = ({ tableId }: { tableId: string }) => tableId === table._id;
  const records = {
    courses: data.courses.filter(ofTable),
    schedules: data.rules.filter(ofTable),
    adjustments: data.adjustments.filter(ofTable).map((one) => ({
      ...one,
      courseId: data.rules.find(({ _id }) => _id === one.sourceScheduleId)?.courseId,
    })),
  };
  const courses = convertCoursesData(toCourseEntries(records, table));
  const { timeNodes } = configOf(data, table._id);
  const rows = parseTimeNodesToSlots(timeNodes?.length ? timeNodes : getDefaultTimeNodes(), courses);
  const week = computeWeekForSpecificDate(toDateText(day), table);
  // A course may be entered for more weeks than the term has; only a class that was moved there takes place after it.
  const isOver = week > (table.maxWeek ?? week);
  return getClassesOfToday(courses, rows, week, day).filter(({ course }) => !isOver || course.specificDate);
}

/** Everything from now until tomorrow night, by the choices that the app last sent. */
export function plannedPushes(data: Data, account: Account, now: Date): Push[] {
  const tables = tablesOf(data, account);
  if (!tables.length) return [];
  const choices = readReminderSettings(configOf(data, tables[0]._id));
  const told = tables.filter(({ _id, isDefault }) => data.configs[_id]?.enablePushReminder ?? isDefault);
  /** What stands in two tables at the same time and place, as a term that was imported twice, is told once. */
  const classes = (day: Date) => {
    const found = told.flatMap((table) => classesOn(data, table, day)).sort((a, b) => a.startMinutes - b.startMinutes);
    const byText = found.map((one) => [`${one.startTime} ${one.course.courseName} ${one.course.room}`, one] as const);
    return [...new Map(byText).values()];
  };

  const pushes = [now, dayAfter(now, 1)].flatMap((day) => {
    const before = classes(day).map(({ course: { courseName, room }, startTime }) => {
      const at = clockOn(day, startTime);
      at.setMinutes(at.getMinutes() - choices.reminderMinutes);
      return { at, title: [courseName, room].filter(Boolean).join(' · '), why: `${choices.reminderMinutes} minutes before ${startTime}` };
    });
    const next = classes(dayAfter(day, 1)).map(({ course, startTime }) => `${startTime} ${course.courseName}`);
    const evening = { at: clockOn(day, choices.tomorrowReminderTime), title: next.join(', '), why: 'the next day’s classes' };
    return [...(choices.enableReminder ? before : []), ...(choices.enableTomorrowReminder && next.length ? [evening] : [])];
  });
  return pushes.filter(({ at }) => at >= now).sort((a, b) => a.at.getTime() - b.at.getTime());
}

export function pushesPage({ store: { data }, now }: World) {
  const time = new Intl.DateTimeFormat('en-GB', { weekday: 'short', hour: '2-digit', minute: '2-digit' });
  const student = (account: Account) => {
    const pushes = plannedPushes(data, account, now());
    const phones = endpointsOf(data, account).map(({ provider }) => provider);
    return html`<h2>${account.email}</h2>
      <small>${phones.length ? `To the phone by ${phones.join(', ')}` : 'No phone has registered: nothing would arrive.'}</small>
      <ol>
        ${pushes.map(({ at, title, why }) => html`<li><time datetime="${at.toISOString()}">${time.format(at)}</time><span>${title}<small>${why}</small></span></li>`)}
      </ol>
      ${pushes.length ? '' : html`<p>Nothing until tomorrow night.</p>`}`;
  };
  return new Hono<Env>().get('/', (c) =>
    c.html(
      page(
        'Pushes',
        'What the server would send until tomorrow night, by the reminders that each student chose. Nothing is really sent.',
        data.accounts.filter((account) => tablesOf(data, account).length).map(student),
      ),
    ),
  );
}
