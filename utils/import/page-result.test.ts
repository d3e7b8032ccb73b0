import { convertAIResultToStandardFormat, generateCourseColor } from './page-result';

test.each([
  ['', '#FA5151'],
  ['abc', '#1485EE'],
  ['Physics', '#10AEFF'],
  ['Linear Algebra', '#FFD061'],
])('the colour of "%s"', (name, colour) => {
  expect(generateCourseColor(name)).toBe(colour);
});

test('meetings of one course are told by its id in the school, else by its name', () => {
  const { courseList, courseSchedules } = convertAIResultToStandardFormat({
    courses: [
      { courseName: ' Linear\n Algebra ', sourceCourseId: 'A1', teacher: 'Li', day: 2, startNode: 3 },
      { name: 'Algebra', sourceCourseId: 'A1', weeks: { startWeek: 3 }, endWeek: 12, classroom: 'B4' },
      { courseName: 'Math', sourceCourseId: '', courseId: 77, week: null, startWeek: 5, endWeek: 9, type: 1 },
      { courseName: 'Math ', day: 4, step: 1 },
      { courseName: 5 },
    ],
  });
  expect(courseList).toMatchObject([
    { id: 1, courseName: 'Linear Algebra', color: '#FFD061', teacher: 'Li', credit: 0, note: '' },
    { id: 2, courseName: 'Math' },
  ]);
  expect(courseSchedules).toEqual([
    { id: 1, day: 2, startNode: 3, step: 2, startWeek: 1, endWeek: 16, type: 0, room: '', teacher: 'Li' },
    { id: 1, day: 1, startNode: 1, step: 2, startWeek: 3, endWeek: 16, type: 0, room: 'B4', teacher: '' },
    { id: 2, day: 1, startNode: 1, step: 2, startWeek: 5, endWeek: 9, type: 1, room: '', teacher: '' },
    { id: 2, day: 4, startNode: 1, step: 1, startWeek: 1, endWeek: 16, type: 0, room: '', teacher: '' },
  ]);
});

test('term, note and period times come from wherever the script put them', () => {
  const node = { node: 1, startTime: '08:00', endTime: '08:45' };
  const configOf = (result: object) => convertAIResultToStandardFormat(result).scheduleConfig;
  expect(configOf({})).toEqual({ startDate: '', maxWeek: 20, tableName: '我的课表', semester: '' });
  expect(configOf({ scheduleConfig: { note: ' ', timeNodes: [node] }, note: 'x', timeNodes: [] })).toEqual(
    expect.objectContaining({ timeNodes: [node] }),
  );
  expect(configOf({ scheduleConfig: { note: ' ' }, note: 'x' })).not.toHaveProperty('note');
  expect(configOf({ note: ' x ' })).toHaveProperty('note', 'x');
});
