import { chooseFirstDay, currentWeekOf } from '@/utils/timetable/table-details';
import {
  beginOverwriting,
  changeFields,
  chooseCurrentWeek,
  offerTemplate,
  openPreview,
  overwriteLoaded,
  pickStartDate,
  settleImport,
  stopOverwriting,
} from './preview';
import { toPreviewPayload } from './preview-payload';
import type { StandardImport } from './standard-import';

const thursday = new Date(2025, 8, 18);
const SUNDAY = 0;

const open = (startDate: string) =>
  openPreview({ fullData: { courseList: [{ id: 1 }] }, tableName: '我的课表', semesterName: '2025 秋', startDate });

test.each([
  ['2025-09-15', 1],
  ['2025-09-17', 1],
  ['2025-09-22', -1],
  ['2025-09-01', 3],
  ['', undefined],
])('a term that begins on "%s" is in week %s', (startDate, week) => {
  expect(currentWeekOf(open(startDate).fields, thursday)).toBe(week);
});

test.each([
  ['2025-09-01', '2025-08-31', 3],
  ['2025-09-22', '2025-09-21', -1],
  ['2025-10-01', '2025-09-28', -2],
  ['', '', undefined],
])('weeks that begin on Sunday keep the current week of "%s"', (startDate, moved, week) => {
  const { fields } = chooseFirstDay(open(startDate), SUNDAY);
  expect(fields).toMatchObject({ startDate: moved, weekStartsOn: SUNDAY });
  expect(currentWeekOf(fields, thursday)).toBe(week);
});

test('the current week tells the start of the term, unless that was picked by hand', () => {
  expect(chooseCurrentWeek(open(''), 1, thursday).fields.startDate).toBe('2025-09-15');
  expect(chooseCurrentWeek(open('2025-09-22'), 12, thursday).fields.startDate).toBe('2025-06-30');

  const picked = pickStartDate(open(''), new Date(2025, 8, 3));
  expect(chooseCurrentWeek(picked, 12, thursday).fields.startDate).toBe('2025-09-03');
  expect(chooseFirstDay(picked, SUNDAY).fields.startDate).toBe('2025-09-03');
});

const times = (startTime: string) => [{ node: 1, startTime, endTime: '12:00' }];
const startOf = (preview: ReturnType<typeof open>) => settleImport(preview).timetable.timeNodes?.[0]?.startTime;

test('overwriting shows the target’s name and times; a new table gets its own back', () => {
  const template = { _id: 'a', name: '冬季作息', nodes: times('08:30') };
  const asNew = offerTemplate(open('2025-09-01'), template);
  const loading = beginOverwriting(asNew, 'other');
  const old = { table: { tableName: '旧课表' }, config: { timeNodes: times('07:00') } };
  const loaded = overwriteLoaded(loading, 'table', old, thursday);
  expect(loaded.fields).toEqual({ ...asNew.fields, tableName: '旧课表' });
  expect(startOf(loaded)).toBe('07:00');
  expect(stopOverwriting(pickStartDate(loaded, thursday))).toEqual(asNew);
  expect(startOf(asNew)).toBe('08:30');
});

test('a class with clock times of its own takes the periods of the table that it gets', () => {
  const meeting = { id: 1, day: 1, startNode: 3, step: 1, startWeek: 1, endWeek: 16, type: 0 as const };
  const courseSchedules = [{ ...meeting, ownTime: true, startTime: '14:00', endTime: '15:35' }, meeting];
  const nodes = ['08:00', '10:00', '13:10', '14:00', '14:50'].map((startTime, at) => ({
    node: at + 1,
    startTime,
    endTime: startTime.replace(/.$/, '5'),
  }));
  const preview = offerTemplate(openPreview({ fullData: { courseSchedules } }), { _id: 'a', name: '', nodes });
  const { courseSchedules: settled } = settleImport(preview).timetable;
  expect(settled).toEqual([{ ...courseSchedules[0], startNode: 4, step: 2 }, meeting]);

  const old = { table: {}, config: { timeNodes: withNoon } };
  const [first] = settleImport(overwriteLoaded(beginOverwriting(preview, 'old'), 'old', old, thursday)).timetable.courseSchedules!;
  expect(first).toMatchObject({ startNode: 7, step: 2 });
});

test.each([
  ['高等数学(上)', '高等数学（上） ', '带计算器'],
  ['Linear algebra', 'LINEAR ALGEBRA', '带计算器'],
  ['大学物理(1)', '大学物理(2)', undefined],
])('of “%s”, “%s” has the note %s', (courseName, name, note) => {
  const courses = [{ _id: 'a', courseName, note: '带计算器' }];
  const preview = overwriteLoaded(openPreview({ fullData: { courses: [{ name }] } }), 'old', { table: {}, courses }, thursday);
  expect(settleImport(preview).timetable.courseList![0].note).toBe(note);
});

const day = (hours: string[]) => hours.map((hour, at) => ({ node: at + 1, startTime: `${hour}:00`, endTime: `${hour}:45` }));
const withNoon = day(['08', '09', '10', '11', '12', '13', '14', '15']);
const withoutNoon = day(['08', '09', '10', '11', '14', '15']);

const withSeconds = withNoon.map((one) => ({ ...one, startTime: `${one.startTime}:00`, endTime: `${one.endTime}:00` }));

test.each([
  ['14:00', 'a table without noon', 7, withNoon, withoutNoon, false, { startNode: 5 }],
  ['14:00', 'a table with noon, which the student takes out of the import alone', 7, withNoon, withNoon, true, {}],
  ['14:00', 'a table with hours of its own', 7, withNoon, day(['07', '08', '09', '10', '11', '12', '13', '16']), false, {}],
  ['08:00', 'a table whose hours, as the school’s, can’t be read', 1, withSeconds, [...withSeconds, ...withSeconds], false, {}],
  ['12:00', 'a table without noon', 5, withNoon, withoutNoon, false, { ownTime: true, startTime: '12:00', endTime: '13:45' }],
  ['14:00', 'a table of other hours that ends before', 7, withNoon, day(['07', '08', '09', '10', '11', '12']), false, { ownTime: true, startTime: '14:00', endTime: '15:45' }],
])('a class of %s goes into %s at the same time', (_time, _table, startNode, own, timeNodes, enabled, expected) => {
  const meeting = { id: 1, day: 1, startNode, step: 2, startWeek: 1, endWeek: 16, type: 0 as const };
  const fullData = { courseList: [{ id: 1 }], courseSchedules: [meeting], scheduleConfig: { timeNodes: own } };
  const preview = { ...openPreview({ fullData }), removal: { enabled, nodes: [5, 6] } };
  const loaded = overwriteLoaded(preview, 'old', { table: {}, config: { timeNodes } }, thursday);
  expect(settleImport(loaded).timetable.courseSchedules).toEqual([{ ...meeting, ...expected }]);
});

const oldTerm = { tableName: '旧课表', semester: '2025 春', startDate: '2025-02-23', weekStartsOn: SUNDAY, maxWeek: 18 };
const overwrite = (preview: ReturnType<typeof open>, today = new Date(2025, 5, 28), courses = [{ _id: 'a', courseName: '植物学' }]) =>
  overwriteLoaded(beginOverwriting(preview, 'old'), 'old', { table: oldTerm, courses }, today).fields;

test('a replaced table keeps what neither the import nor the student knows of the term', () => {
  const unknown = openPreview({ fullData: { courseList: [{ id: 1 }] }, maxWeek: 20 });
  expect(overwrite(unknown)).toEqual(oldTerm);
  expect(overwrite(changeFields(unknown, { maxWeek: 20 }))).toEqual({ ...oldTerm, maxWeek: 20 });
  expect(overwrite(changeFields(unknown, { semester: '2025春' }))).toEqual({ ...oldTerm, semester: '2025春' });
  // Without a class, its first day is the app's guess, and the student is asked for it.
  expect(overwrite(unknown, undefined, [])).toEqual({ ...oldTerm, startDate: '' });
  // Its 18 weeks are over: the student is asked for the new term.
  expect(overwrite(unknown, new Date(2025, 5, 29))).toEqual({ ...oldTerm, semester: '', startDate: '', maxWeek: 20 });
  // So they are where the import names another one.
  expect(overwrite(open(''))).toEqual({ ...oldTerm, semester: '2025 秋', startDate: '', maxWeek: 20 });

  const { startDate, semester } = overwrite(open('2025-09-01'));
  expect([startDate, semester]).toEqual(['2025-08-31', '2025 秋']);
});

test('the term’s first week stays the same in a table whose weeks begin on another day, also on a Sunday', () => {
  jest.useFakeTimers({ now: new Date(2025, 8, 14) });
  const fromMonday = open('2025-09-01');
  expect(chooseFirstDay(fromMonday, SUNDAY).fields.startDate).toBe('2025-08-31');
  const fromSunday = { ...fromMonday, fields: { ...fromMonday.fields, startDate: '2025-08-31', weekStartsOn: SUNDAY } };
  expect(overwrite(fromMonday).startDate).toBe('2025-08-31');
  expect(overwriteLoaded(fromSunday, 'old', { table: {} }, thursday).fields.startDate).toBe('2025-09-01');
  jest.useRealTimers();
});

test('the weeks go on until the last class', () => {
  const meeting = { id: 1, day: 1, startNode: 1, step: 2, startWeek: 1, type: 0 as const };
  const fullData = { courseList: [{ id: 1 }], schedules: [{ ...meeting, endWeek: 18 }], scheduleConfig: { maxWeek: 16 } };
  const preview = openPreview({ fullData, maxWeek: 16 });
  expect(preview.fields.maxWeek).toBe(18);
  expect(changeFields(preview, { maxWeek: 17 }).fields.maxWeek).toBe(17);
});

test('the school’s own template doesn’t replace one that the student chose', () => {
  const chosen = { _id: 'a', name: '冬季作息', nodes: times('08:30') };
  const byDefault = { _id: 'b', name: '通用作息', nodes: times('08:00') };
  expect(startOf(offerTemplate({ ...open(''), template: chosen }, byDefault))).toBe('08:30');

  const whileOverwriting = offerTemplate(beginOverwriting(open(''), 'table'), byDefault);
  expect(startOf(whileOverwriting)).toBeUndefined();
  expect(startOf(stopOverwriting(whileOverwriting))).toBe('08:00');
});

test('neither an empty entry nor a value of another kind in what a school’s page gave stops the preview', () => {
  const scheduleConfig = { tableName: {}, semester: 20261, note: 5, schoolYear: null, weekStartsOn: '0' };
  const odd = { scheduleConfig, courseList: [null, { id: 1, courseName: {}, color: '#ff2979FF' }], courseSchedules: [null, { id: 1, room: 305, teacher: null }, { id: 1, room: {}, teacher: false }], timeNodes: [null] };
  const preview = openPreview(toPreviewPayload(odd as unknown as StandardImport));
  expect(preview.fields).toMatchObject({ semester: '20261', weekStartsOn: SUNDAY });
  const { timetable } = settleImport(preview);
  expect(timetable).toMatchObject({ courseList: [{ courseName: null, color: '#2979FF' }], courseSchedules: [{ room: '305' }, {}], scheduleConfig: { note: '5' } });
  expect(JSON.stringify(timetable)).not.toMatch(/"(null|false|\[object Object\])"/);
});
