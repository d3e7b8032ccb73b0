import { translate } from '@/i18n/lookup';
import type { WeekType } from '@/api/schedule';
import {
  changeTeacher,
  chooseWeeks,
  describePeriods,
  describeWeeks,
  findTimeProblem,
  newCourseForm,
  selectWeekType,
  toLoadedCourse,
  toWeekRuns,
  type CourseFormSlot,
} from './course-form';

const [slot] = newCourseForm({ initialDay: 7, initialStartNode: 3, initialStep: 2 }, 18).timeSlots;

test.each<[number[], [number, number, WeekType][]]>([
  [[1, 2, 3, 4], [[1, 4, 0]]],
  [[1, 3, 5, 15, 7, 9, 11, 13], [[1, 15, 1]]],
  [[1, 2, 3, 5, 7, 9], [[1, 3, 0], [5, 9, 1]]],
  [[2, 4, 5, 6], [[2, 4, 2], [5, 6, 0]]],
  [[1, 3, 4, 5], [[1, 3, 1], [4, 5, 0]]],
  [[1, 5], [[1, 1, 0], [5, 5, 0]]],
])('weeks %j become rules', (weeks, runs) => {
  expect(toWeekRuns(weeks).map(({ startWeek, endWeek, weekType }) => [startWeek, endWeek, weekType])).toEqual(runs);
});

test('weeks of more than one rule make further meetings behind the edited one', () => {
  const other = { ...slot, key: 'other' };
  const [first, second, last] = chooseWeeks([{ ...slot, room: 'Lab' }, other], slot.key, [1, 2, 3, 5, 7, 9]);
  expect(first).toMatchObject({ key: slot.key, startWeek: 1, endWeek: 3 });
  expect(second).toMatchObject({ room: 'Lab', day: 7, startWeek: 5, endWeek: 9, weekType: 1 });
  expect(second.key).not.toBe(slot.key);
  expect(last).toBe(other);
});

test('"all" selects every week, and then none', () => {
  const all = selectWeekType(0, [1], 3);
  expect(all).toEqual([1, 2, 3]);
  expect(selectWeekType(0, all, 3)).toEqual([]);
  expect(selectWeekType(2, all, 5)).toEqual([2, 4]);
});

test.each([
  ['08:45', '08:45', 'schedule.editCourse.endNotAfterStart'],
  ['8:05', '9:10', undefined],
  ['08:00:00', '09:00', 'schedule.editCourse.timeFormat'],
  ['23:00', '24:00', 'schedule.editCourse.timeFormat'],
])('own times from %s to %s', (startTime, endTime, problem) => {
  expect(findTimeProblem([{ ...slot, ownTime: false, startTime: 'x' }, { ...slot, ownTime: true, startTime, endTime }])).toBe(problem);
});

test('a meeting in words', () => {
  const days = ['Sunday', 'Monday'];
  const own = { ...slot, ownTime: true, startTime: '14:00', endTime: '15:40' };
  expect(describePeriods(own, days, translate)).toBe('Sunday Lesson 3-\u20604 · 14:00-\u206015:40');
  const weeks = (startWeek: number, endWeek: number, weekType: WeekType) =>
    describeWeeks({ ...slot, startWeek, endWeek, weekType } satisfies CourseFormSlot, translate);
  expect(weeks(1, 15, 1)).toBe('Week 1-15');
  expect(weeks(2, 2, 1)).toBe('Select weeks');
});

test('a meeting that others wrote with texts for numbers, on a day that no week has', () => {
  const [rule] = JSON.parse('[{ "_id": "a", "courseId": "c", "day": -1, "startNode": "3", "step": "2", "type": "1" }]');
  const [loaded] = toLoadedCourse({ schedules: [rule] }, 'a')!.form.timeSlots;
  expect(describePeriods(loaded, ['Sunday', 'Monday'], translate)).toBe('Monday Lesson 3-\u20604');
  expect(loaded.weekType).toBe(1);
});

test('a course is loaded with all its meetings, however the server refers to it', () => {
  const course = { _id: 'c', courseName: 'Physics', teacher: 'Ada' };
  const schedules = [
    { _id: 'a', courseId: 'c', day: 2, startNode: 3, step: 2, startWeek: 1, endWeek: 0, teacher: '' },
    { _id: 'other', courseId: 'd', day: 1 },
    { _id: 'b', courseId: course, day: 4, ownTime: true, startTime: '18:00' },
  ];
  const loaded = toLoadedCourse({ courses: [course], schedules }, 'b');
  // Without a count of weeks, that of the shown timetable holds.
  expect(loaded).toMatchObject({ courseId: 'c', maxWeek: undefined });
  expect(loaded?.form).toMatchObject({ courseName: 'Physics', teacher: 'Ada', color: '#1677FF' });
  expect(loaded?.form.timeSlots).toMatchObject([
    { key: 'a', day: 2, endWeek: 14, teacher: 'Ada' },
    { key: 'b', day: 4, ownTime: false, step: 2 },
  ]);
  expect(toLoadedCourse({ courses: [course], schedules }, 'gone')).toBeNull();
});

test('a course that gets another teacher keeps those who hold single meetings', () => {
  const schedules = ['王芳芳', '王芳', '王芳芳'].map((teacher, at) => ({ _id: `${at}`, courseId: 'c', day: 1, teacher }));
  const { form } = toLoadedCourse({ schedules }, '0')!;
  // One week less makes two meetings of the last one.
  const parted = { ...form, timeSlots: chooseWeeks(form.timeSlots, '2', [1, 2, 4, 5, 6]) };
  const typed = ['王芳', '王', '', '陈', '陈立'].reduce((before, teacher) => changeTeacher(before, teacher, form), parted);
  expect(typed.timeSlots.map(({ teacher }) => teacher)).toEqual(['陈立', '王芳', '陈立', '陈立']);
});
