import { scheduleApi } from '@/api/schedule';
import { startServer, type LocalServer } from '@/server/start';
import { dayOfTerm } from '@/server/term';
import { ENV } from '@/utils/http/config';
import { tokenManager } from '@/utils/http/request';
import { stored } from '@/utils/storage/stored';
import { chooseWeeks, newCourseForm, toLoadedCourse, type CourseFormSlot } from './course-form';
import { createCourseWriter } from './course-writer';

let server: LocalServer;
beforeAll(async () => {
  server = await startServer();
  ENV.apiBaseUrl = server.url;
  await stored.privacyConsent.set('1');
  await tokenManager.setToken(server.signIn('lin@example.edu'));
});
afterAll(() => server.close());

const meetingsOf = (course: string) => server.data.rules.filter(({ courseId }) => courseId === course);

test('what was deleted elsewhere is written anew, and nothing to be deleted again', async () => {
  const { tableId, courseId, _id } = server.data.rules[0];
  const loaded = toLoadedCourse((await scheduleApi.getFullSchedule(tableId)).data, _id)!;
  const count = meetingsOf(courseId).length;
  const writer = createCourseWriter(tableId, loaded);

  await scheduleApi.deleteSchedule(_id);
  await writer.save(tableId, loaded.form);
  expect(meetingsOf(courseId)).toHaveLength(count);

  await scheduleApi.deleteSchedule(meetingsOf(courseId)[0]._id);
  await writer.remove();
  expect(meetingsOf(courseId)).toEqual([]);
});

test('a course that got stuck in one table can go into another', async () => {
  const [first, second] = server.data.tables.map(({ _id }) => _id);
  const form = { ...newCourseForm({ initialDay: 6, initialStartNode: 1 }, 16), courseName: 'Pottery' };
  const writer = createCourseWriter(first);
  server.faults.add({ path: '/api/schedule/schedules', method: 'POST', times: 1, status: 503 });
  await expect(writer.save(first, form)).rejects.toThrow();
  await writer.save(second, form);
  const courses = server.data.courses.filter(({ courseName }) => courseName === 'Pottery');
  expect(courses.map(({ tableId }) => tableId)).toEqual([second]);
  expect(meetingsOf(courses[0]._id)).toHaveLength(1);
});

test('a class that was moved away stays away when weeks are left out of its course, and when they come back', async () => {
  const rule = server.data.rules.find(({ startWeek, endWeek, type }) => startWeek === 1 && endWeek >= 8 && type === 0)!;
  const { tableId, _id: sourceScheduleId, day } = rule;
  const [originalDate, targetDate] = [day, 7].map((one) => dayOfTerm(new Date(), 6, one));
  const place = { startNode: 1, step: 2, room: 'Lab', teacher: '', ownTime: false, startTime: null, endTime: null };
  await scheduleApi.createAdjustment({ tableId, sourceScheduleId, originalDate, targetDate, ...place });

  async function meetIn(weeks: number[], isKept = (_slot: CourseFormSlot) => true) {
    const loaded = toLoadedCourse((await scheduleApi.getFullSchedule(tableId)).data, sourceScheduleId)!;
    const timeSlots = chooseWeeks(loaded.form.timeSlots.filter(isKept), sourceScheduleId, weeks);
    await createCourseWriter(tableId, loaded).save(tableId, { ...loaded.form, timeSlots });
    const moved = server.data.adjustments.find((one) => one.originalDate === originalDate && one.room === 'Lab');
    return server.data.rules.find(({ _id }) => _id === moved?.sourceScheduleId);
  }
  expect(await meetIn([1, 2, 4, 5, 6, 7, 8])).toMatchObject({ startWeek: 4, endWeek: 8 });
  expect(await meetIn([1, 2, 3, 4, 5, 6, 7, 8], ({ startWeek }) => startWeek !== 4)).toMatchObject({ startWeek: 1, endWeek: 8 });
});
