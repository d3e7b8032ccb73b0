import { translate } from '@/i18n/lookup';
import { currentStudent, tokenManager } from '@/utils/http/session';
import { isChanged } from '@/utils/shell/leave-question';
import { reopenForm } from '@/utils/shell/left-forms';
import { tellFailure } from '@/utils/shell/tell-failure';
import { stored, type UnfinishedCourse } from '@/utils/storage/stored';
import { createCourseWriter } from './course-writer';

/** The phone keeps a course while it is saved: whoever closes the app before the server has it loses nothing. */
export async function whileKept(course: UnfinishedCourse, save: () => Promise<void>): Promise<void> {
  const others = (kept: UnfinishedCourse[]) => kept.filter((one) => isChanged(one, course));
  // At the next start it is there already.
  await changeKept((kept) => [...others(kept), course]);
  try {
    await save();
  } finally {
    await changeKept(others);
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
    await whileKept(course, () => writer.save(tableId, form)).catch((error) => {
      reopenForm({ pathname: '/edit-course', params }, { form, tableId, writer });
      tellFailure(error, translate('schedule.editCourse.saveFailedRetry'));
    });
  }
}
