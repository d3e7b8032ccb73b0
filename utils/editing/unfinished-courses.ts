import { translate } from '@/i18n/lookup';
import { isRefusal } from '@/utils/http/request-error';
import { currentStudent, tokenManager } from '@/utils/http/session';
import { reopenForm } from '@/utils/shell/left-forms';
import { tellFailure } from '@/utils/shell/tell-failure';
import { stored, type UnfinishedCourse } from '@/utils/storage/stored';
import { createCourseWriter } from './course-writer';

/** Courses that are being saved just now, as texts. */
const underWay = new Set<string>();

/** The phone keeps a course while it is saved: whoever closes the app before the server has it loses nothing. */
export async function whileKept(course: UnfinishedCourse, save: () => Promise<void>): Promise<void> {
  const text = JSON.stringify(course);
  underWay.add(text);
  await changeKept((kept) => [...kept, course]);
  try {
    await save();
  } finally {
    await forget(text);
    underWay.delete(text);
  }
}

const forget = (text: string) => changeKept((kept) => kept.filter((one) => JSON.stringify(one) !== text));

/** A phone without room for it still saves. */
async function changeKept(change: (kept: UnfinishedCourse[]) => UnfinishedCourse[]) {
  const student = await currentStudent();
  await stored.unsent
    .update((unsent) => ({ tables: {}, ...unsent, student, courses: change(unsent?.courses ?? []) }))
    .catch((error) => console.warn('A course is saved without a copy on the phone:', error));
}

/** Goes on where the end of the app has cut off a save. Without an answer the course waits for the next call of this. */
export async function finishCourses(): Promise<void> {
  if (!(await tokenManager.getToken())) return;
  const { courses = [] } = (await stored.unsent.get()) ?? {};
  const cutOff = courses.filter((course) => !underWay.has(JSON.stringify(course)));
  cutOff.forEach((course) => underWay.add(JSON.stringify(course)));
  for (const course of cutOff) {
    await finish(course);
    underWay.delete(JSON.stringify(course));
  }
}

async function finish(course: UnfinishedCourse) {
  const { params, loaded, form, tableId } = course;
  const writer = createCourseWriter(tableId, loaded, form);
  try {
    await writer.save(tableId, form);
  } catch (error) {
    if (!isRefusal(error)) return;
    reopenForm({ pathname: '/edit-course', params }, { form, tableId, writer });
    tellFailure(error, { title: form.courseName, otherwise: translate('schedule.editCourse.saveFailedRetry') });
  }
  await forget(JSON.stringify(course));
}
