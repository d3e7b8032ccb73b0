import {
  deriveSemesterFromStartDate,
  extractWakeUpShareKey,
  fixClipboardEncoding,
  parseWakeUpDataString,
} from './shared-timetable';

const KEY = '0123456789abcdefABCDEF0123456789';
const OTHER = 'f'.repeat(32);

test.each([
  [`分享口令为「 ${KEY}』，快来`, KEY],
  [`${OTHER} 「${KEY}」`, KEY],
  [`口令${KEY}课表`, KEY],
  [`${KEY}0`, null],
  [`${KEY}_`, null],
  [undefined, null],
])('the share code in %j', (text, key) => expect(extractWakeUpShareKey(text)).toBe(key));

test('a text that was pasted in the wrong character set', async () => {
  // Each letter came with a second byte, as "Ā" with that of "\0".
  const broken = [...KEY].map((sign) => String.fromCharCode(0x100 + sign.charCodeAt(0))).join('');
  expect(await fixClipboardEncoding(broken)).toBe(KEY);
  expect(await fixClipboardEncoding('课表')).toBe('课表');
});

const periods = '[{"node":2,"startTime":"09:00","endTime":"09:45"},{"node":1,"startTime":"08:00","endTime":"08:45"},{"node":3}]';
const courses = '[{"id":7,"courseName":"Algebra","color":"#ff0000"}]';
const meetings = '[{"id":7,"day":1,"startNode":1,"teacher":""},{"id":7,"day":2,"startNode":3,"step":2,"teacher":"Hale","type":1},{"id":7,"day":4,"startNode":3,"teacher":"Ito"}]';

test('a shared timetable', () => {
  const table = '{"tableName":"","startDate":"2025.9.1"}';
  expect(parseWakeUpDataString(`{}\n${periods}\n\n${table}\n${courses}\n${meetings}\n`)).toEqual({
    scheduleConfig: {
      tableName: '导入的课表',
      semester: '2025-2026学年第一学期',
      schoolYear: '2025-2026',
      startDate: '2025-09-01',
      maxWeek: 20,
      timeNodes: [
        { node: 1, startTime: '08:00', endTime: '08:45' },
        { node: 2, startTime: '09:00', endTime: '09:45' },
      ],
    },
    courseList: [{ id: 7, courseName: 'Algebra', color: '#ff0000', credit: 0, teacher: 'Hale', note: '' }],
    courseSchedules: [
      { id: 7, day: 1, startNode: 1, step: 1, room: '', startWeek: 1, endWeek: 20, type: 0 },
      { id: 7, day: 2, startNode: 3, step: 2, room: '', startWeek: 1, endWeek: 20, type: 1 },
      { id: 7, day: 4, startNode: 3, step: 1, room: '', startWeek: 1, endWeek: 20, type: 0, teacher: 'Ito' },
    ],
  });
  const bare = parseWakeUpDataString(`{}\nnone\n{}\n${courses}\n${meetings}`).scheduleConfig;
  expect(bare).toEqual({ tableName: '导入的课表', semester: '', schoolYear: '', maxWeek: 20 });
  expect(() => parseWakeUpDataString(`{}\n\n{}\n[]\n[]`)).toThrow('Lines: 4');
  expect(() => parseWakeUpDataString(`{}\n\n{}\n[]\n[]\n[{"id":`)).toThrow('Lines: 5');
});

test('periods that are not in use, a week that begins on Sunday and a class with clock times of its own', () => {
  const spare = '[{"node":1,"startTime":"08:00","endTime":"08:45"},{"node":2,"startTime":"00:00","endTime":"00:45"}]';
  const table = '{"nodes":1,"sundayFirst":true}';
  const meeting = '[{"id":7,"day":1,"startNode":1,"ownTime":true,"startTime":"18:00","endTime":"19:30"}]';
  const { scheduleConfig, courseSchedules } = parseWakeUpDataString(`{}\n${spare}\n${table}\n${courses}\n${meeting}`);
  expect(scheduleConfig).toMatchObject({ weekStartsOn: 0, timeNodes: [{ node: 1 }] });
  expect(courseSchedules).toMatchObject([{ ownTime: true, startTime: '18:00', endTime: '19:30' }]);
});

test.each([
  ['2026-01-05', '2025-2026学年第一学期'],
  ['2026-03-02', '2025-2026学年第二学期'],
  ['2026-08-31', '2026-2027学年第一学期'],
  ['2026-02-31', ''],
])('a term that begins on %s', (date, semester) => expect(deriveSemesterFromStartDate(date).semester).toBe(semester));
