import { translate } from '@/i18n/lookup';
import { currentStudent, tokenManager } from '@/utils/http/session';
import { reopenForm } from '@/utils/shell/left-forms';
import { tellFailure } from '@/utils/shell/tell-failure';
import { stored, type UnfinishedCourse } from '@/utils/storage/stored';
import { createCourseWriter, type CourseWriter } from './course-writer';

/** Saves a course. The phone keeps it meanwhile: whoever closes the app before the server has it loses nothing. */
export async function saveCourse(course: UnfinishedCourse, writer: CourseWriter): Promise<void> {
  await changeKept((kept) => [...kept, course]);
  try {
    await writer.save(course.tableId, course.form);
  } finally {
    await changeKept((kept) => kept.filter((one) => JSON.stringify(one) !== JSON.stringify(course)));
  }
}

/** A phone without room for it still saves. */
async function changeKept(change: (kept: UnfinishedCourse[]) => UnfinishedCourse[]) {
  const student = await currentStudent();
  await stored.unsent
    .update((unsent) => ({ tables: {}, ...unsent, student, courses: change(unsent?.courses ?? []) }))
    .catch((error) => console.warn('A course is saved without a copy on the phone:', error));
}

/** For the start of the app: goes on where its end has cut off a save. */
export async function finishCourses(): Promise<void> {
  const { courses = [] } = (await stored.unsent.get()) ?? {};
  if (courses.length === 0 || !(await tokenManager.getToken())) return;
  for (const course of courses) {
    const { params, loaded, form, tableId } = course;
    const writer = createCourseWriter(tableId, loaded, form);
    await saveCourse(course, writer).catch((error) => {
      reopenForm({ pathname: '/edit-course', params }, { form, tableId, writer });
      tellFailure(error, translate('schedule.editCourse.saveFailedRetry'));
    });
  }
}
