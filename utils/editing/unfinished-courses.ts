import { translate } from '@/i18n/lookup';
import { allDialogsRead, toastError } from '@/utils/dialogs';
import { currentStudent, tokenManager } from '@/utils/http/session';
import { reopenForm } from '@/utils/shell/left-forms';
import { stored, type UnfinishedCourse } from '@/utils/storage/stored';
import { createCourseWriter } from './course-writer';

/** The phone keeps a course while it is saved: whoever closes the app before the server has it finds its form again. */
export async function whileKept<Outcome>(course: UnfinishedCourse, save: () => Promise<Outcome>): Promise<Outcome> {
  await changeKept((kept) => [...kept, course]);
  try {
    const outcome = await save();
    await forget([course]);
    return outcome;
  } catch (error) {
    // Only once its student has read of the failure: Safari and Firefox also break off a save when they close the page.
    setTimeout(() => void allDialogsRead().then(() => forget([course])));
    throw error;
  }
}

const forget = (courses: UnfinishedCourse[]) => {
  const texts = courses.map((one) => JSON.stringify(one));
  return changeKept((kept) => kept.filter((one) => !texts.includes(JSON.stringify(one))));
};

/** A phone without room for it still saves. */
async function changeKept(change: (kept: UnfinishedCourse[]) => UnfinishedCourse[]) {
  const student = await currentStudent();
  await stored.unsent
    .update((unsent) => ({ tables: {}, ...unsent, student, courses: change(unsent?.courses ?? []) }))
    .catch((error) => console.warn('A course is saved without a copy on the phone:', error));
}

/** Opens the courses whose save the last end of the app has cut off, as they were typed. */
export async function reopenCutOff(): Promise<void> {
  const { courses = [] } = (await stored.unsent.get().catch(() => null)) ?? {};
  if (courses.length === 0 || !(await tokenManager.getToken())) return;
  for (const { params, loaded, form, tableId } of courses) {
    toastError(translate('schedule.editCourse.saveFailedRetry'), form.courseName);
    reopenForm({ pathname: '/edit-course', params }, { form, tableId, writer: createCourseWriter(tableId, loaded, form) });
  }
  // Whoever closes the app before reading that hears of it at the next start.
  await allDialogsRead();
  await forget(courses);
}
