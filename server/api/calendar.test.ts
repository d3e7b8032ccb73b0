import ICAL from 'ical.js';
import type { FullSchedule, ScheduleTable } from '@/api/schedule';
import { parseICSToCalendarEvents } from '@/utils/editing/ics';
import { convertCoursesData, getCourseTimeRange } from '@/utils/timetable/courses';
import { parseTimeNodesToSlots } from '@/utils/timetable/periods';
import { toCourseEntries } from '@/utils/timetable/rows';
import { isCourseVisibleOnDate } from '@/utils/timetable/visibility';
import { getTableStart, getWeekDaysFromStartDate, getWeekStartDate, toDateText } from '@/utils/timetable/weeks';
import { startServer, type LocalServer } from '../start';
import { textsIn } from '../texts';
import { writeCalendar } from './calendar';

let server: LocalServer;

beforeAll(async () => {
  // In the ninth week of the seeded terms, a fortnight after the clocks have changed in most of Europe.
  server = await startServer({ now: () => new Date(2025, 10, 12, 12) });
});
afterAll(() => server.close());

async function get(path: string) {
  const headers = { Authorization: `Bearer ${server.signIn('lin@example.edu')}`, 'x-app-language': 'en-US' };
  return fetch(`${server.url}/api/schedule${path}`, { headers });
}

/** Every class of the term as the app shows it: "2025-11-12 08:00 09:35 高等数学, 教一 204". */
function classesInApp({ table, config, ...schedule }: FullSchedule): string[] {
  const courses = convertCoursesData(toCourseEntries(schedule, table));
  const slots = parseTimeNodesToSlots(config!.timeNodes, courses);
  const start = getTableStart(table);
  const weeks = Array.from({ length: table.maxWeek! }, (_, at) => at + 1);
  return weeks
    .flatMap((week) =>
      getWeekDaysFromStartDate(getWeekStartDate(week, start)).flatMap(({ fullDate, weekDay1To7 }) =>
        courses
          .filter((course) => course.day === weekDay1To7 && isCourseVisibleOnDate(course, toDateText(fullDate), week))
          .map((course) => {
            const times = getCourseTimeRange(course, slots)!;
            return `${toDateText(fullDate)} ${times.start} ${times.end} ${course.courseName}, ${course.room}`;
          }),
      ),
    )
    .sort();
}

/** The same as a calendar program finds it in the file. */
function classesInFile(calendar: ICAL.Component): string[] {
  const told = (time: ICAL.Time) => time.toString().slice(11, 16);
  return calendar
    .getAllSubcomponents('vevent')
    .flatMap((component) => {
      const event = new ICAL.Event(component);
      const found: string[] = [];
      const days = event.iterator();
      for (let day = days.next(); day; day = days.next()) {
        const { startDate, endDate } = event.getOccurrenceDetails(day);
        found.push(`${startDate.toString().slice(0, 10)} ${told(startDate)} ${told(endDate)} ${event.summary}, ${event.location}`);
      }
      return found;
    })
    .sort();
}

test('a calendar program finds every class of the term where the app shows it', async () => {
  const { data: tables } = (await (await get('/tables')).json()) as { data: ScheduleTable[] };
  const { data: schedule } = (await (await get(`/full?tableId=${tables[0]._id}`)).json()) as { data: FullSchedule };
  const expected = classesInApp(schedule);
  expect(expected).toEqual(expect.arrayContaining([expect.stringContaining('18:10 19:30 合唱排练')]));

  const reply = await get(`/export/ics?tableId=${tables[0]._id}&calendarName=My%0Aclasses&remind=true&remindMinutes=10`);
  expect(reply.headers.get('Content-Type')).toContain('text/calendar');
  const text = await reply.text();
  const calendar = new ICAL.Component(ICAL.parse(text));
  expect(calendar.getFirstPropertyValue('x-wr-calname')).toBe('My classes');
  expect(classesInFile(calendar)).toEqual(expected);

  const events = parseICSToCalendarEvents(text);
  const ids = calendar.getAllSubcomponents('vevent').map((event) => event.getFirstPropertyValue('uid'));
  expect(new Set(ids).size).toBe(events.length);
  expect(events.find(({ title, startDate }) => title === '大学英语' && startDate.getDay() === 4)).toEqual({
    title: '大学英语',
    startDate: new Date(2025, 8, 18, 10),
    endDate: new Date(2025, 8, 18, 11, 40),
    location: '语音室 2',
    notes: '李文博\nWeek 1-16 (Odd)',
    recurrenceRule: { frequency: 'weekly', interval: 2, endDate: new Date(2025, 11, 25, 10) },
    alarms: [{ relativeOffset: -10 }],
  });
});

test('a class from 23:00 to 00:30 ends on the next day, and a table whose periods were never set has the usual ones', () => {
  const first = { courseId: 'c', day: 1, startWeek: 1, endWeek: 1 };
  const night = { ...first, ownTime: true, startTime: '23:00', endTime: '00:30' };
  const courses = [{ _id: 'c', courseName: 'Night sky' }];
  const text = writeCalendar(
    { table: { startDate: '2025-09-01' }, courses, schedules: [first, night], adjustments: [], config: { timeNodes: [] } },
    { name: '', remindMinutes: [], texts: textsIn('en-US'), today: new Date() },
  );
  expect(parseICSToCalendarEvents(text)).toEqual([
    expect.objectContaining({ startDate: new Date(2025, 8, 1, 8) }),
    expect.objectContaining({ startDate: new Date(2025, 8, 1, 23), endDate: new Date(2025, 8, 2, 0, 30) }),
  ]);
});

test('another student’s table can’t be exported', async () => {
  const other = server.data.tables.find(({ tableName }) => tableName === 'Licence 2')!;
  const reply = await get(`/export/ics?tableId=${other._id}`);
  expect([reply.status, await reply.json()]).toEqual([404, expect.objectContaining({ message: '课表不存在' })]);
});
