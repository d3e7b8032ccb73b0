import { translate } from '@/i18n/lookup';
import { isRefusal } from '@/utils/http/request-error';
import { accountNumber, currentStudent, tokenManager } from '@/utils/http/session';
import { reopenForm } from '@/utils/shell/left-forms';
import { tellFailure } from '@/utils/shell/tell-failure';
import { stored, type UnfinishedCourse } from '@/utils/storage/stored';
import { createCourseWriter } from './course-writer';

/** The phone keeps a course while it is saved: whoever closes the app before the server has it loses nothing. */
export async function whileKept(course: UnfinishedCourse, save: () => Promise<void>): Promise<void> {
  await findCutOff();
  await changeKept((kept) => [...kept, course]);
  try {
    await save();
  } finally {
    await forget(course);
  }
}

const forget = (course: UnfinishedCourse) =>
  changeKept((kept) => kept.filter((one) => JSON.stringify(one) !== JSON.stringify(course)));

/** A phone without room for it still saves. */
async function changeKept(change: (kept: UnfinishedCourse[]) => UnfinishedCourse[]) {
  const student = await currentStudent();
  await stored.unsent
    .update((unsent) => ({ tables: {}, ...unsent, student, courses: change(unsent?.courses ?? []) }))
    .catch((error) => console.warn('A course is saved without a copy on the phone:', error));
}

let cutOff: Promise<Set<string>> | undefined;

/** What the last end of the app has cut off, as texts. What is saved since then is its form's: so this looks before the first save. */
const findCutOff = () => (cutOff ??= readKept().then((kept) => new Set(kept.map((course) => JSON.stringify(course)))));

const readKept = async () => (await stored.unsent.get().catch(() => null))?.courses ?? [];

/** Goes on where the end of the app has cut off a save. Without an answer the course waits for the next call of this. */
export async function finishCourses(): Promise<void> {
  const account = accountNumber();
  /** Whoever has signed in since then neither sends the rest nor hears of it. */
  const isOver = () => accountNumber() !== account;
  const left = await findCutOff();
  const courses = await readKept();
  if (!(await tokenManager.getToken())) return;
  for (const course of courses) {
    if (isOver()) return;
    const text = JSON.stringify(course);
    // Another call may be at it.
    if (left.delete(text) && !(await finish(course, isOver))) left.add(text);
  }
}

/** False when the server hasn't answered. */
async function finish(course: UnfinishedCourse, isOver: () => boolean): Promise<boolean> {
  const { params, loaded, form, tableId } = course;
  const writer = createCourseWriter(tableId, loaded, form);
  try {
    await writer.save(tableId, form);
  } catch (error) {
    if (!isRefusal(error) || isOver()) return false;
    reopenForm({ pathname: '/edit-course', params }, { form, tableId, writer });
    tellFailure(error, { title: form.courseName, otherwise: translate('schedule.editCourse.saveFailedRetry') });
  }
  await forget(course);
  return true;
}
