import { scheduleApi } from '@/api/schedule';
import { translate } from '@/i18n/lookup';
import type { TextKey } from '@/i18n/texts';
import { confirm, toastError, toastSuccess } from '@/utils/dialogs';
import { getRequestErrorMessage } from '@/utils/http/request';
import { saved } from '@/utils/http/saved';
import {
  createCourseDraft,
  createDayDraft,
  toAdjustmentFields,
  type AdjustmentDraft,
} from '@/utils/timetable/adjustments';
import { moveClasses, returnClass } from '@/utils/timetable/course-changes';
import type { CourseEntry, DisplayCourse } from '@/utils/timetable/courses';
import { currentTable } from '@/utils/timetable/current-table';
import { applyCourseChange, refreshScheduleAfterChange } from '@/utils/timetable/current-table-loading';
import { getId, getReferencedId } from '@/utils/timetable/rows';
import { closeOverlay, openOverlay } from './state';

/** Moves one class of the shown week to another day or time. */
export function adjustCourse(course: DisplayCourse) {
  if (!course.date) return toastError(translate('schedule.adjustment.courseDateNotFound'));
  openOverlay({ name: 'adjustment', draft: createCourseDraft(course, course.date) });
}

/** Moves all classes of a day ("2025-09-08"). */
export function openDayAdjustment(date: string) {
  if (!date) return toastError(translate('schedule.adjustment.todayDateNotFound'));
  const { courses, table } = currentTable.get();
  openOverlay({ name: 'adjustment', draft: createDayDraft(courses, table, date) });
}

/** Every class of the table that was moved. */
export const loadAdjustments = () => saved(scheduleApi.getAdjustments(currentTable.get().tableId ?? ''));

export async function saveAdjustment(draft: AdjustmentDraft): Promise<void> {
  const { tableId } = currentTable.get();
  const { mode, adjustmentId, sourceScheduleId, originalDate, targetDate, items = [] } = draft;
  if (!tableId) return toastError(translate('schedule.noSchedule'));
  if (mode === 'day') {
    if (!targetDate || items.length === 0) return toastError(translate('schedule.adjustment.dayAdjustIncomplete'));
    return send(
      () =>
        scheduleApi.saveAdjustmentBatch(
          tableId,
          items.map((item) => ({ adjustmentId: item.adjustmentId, ...toAdjustmentFields(item, targetDate) })),
        ),
      moveClasses(items.map((item) => ({ ...item, targetDate }))),
      'schedule.adjustment.dayAdjustSuccess',
      'schedule.adjustment.adjustmentSaveFailed',
    );
  }
  if (!sourceScheduleId || !originalDate || !targetDate) {
    return toastError(translate('schedule.adjustment.adjustmentIncomplete'));
  }
  const fields = { tableId, ...toAdjustmentFields(draft, targetDate) };
  return send(
    () => (adjustmentId ? scheduleApi.updateAdjustment(adjustmentId, fields) : scheduleApi.createAdjustment(fields)),
    moveClasses([{ ...draft, sourceScheduleId, originalDate, targetDate }]),
    'schedule.adjustment.adjustmentSaved',
    'schedule.adjustment.adjustmentSaveFailed',
  );
}

/** The class goes back to its own day. */
export const deleteAdjustment = (adjustmentId: string): Promise<void> =>
  send(
    () => scheduleApi.deleteAdjustment(adjustmentId),
    returnClass(adjustmentId),
    'schedule.adjustment.adjustmentDeleted',
    'schedule.adjustment.adjustmentDeleteFailed',
  );

export async function undoAdjustment({ adjustmentId, sourceScheduleId, originalDate }: DisplayCourse) {
  const isMeant = await confirm({
    title: translate('schedule.adjustment.cancelConfirm'),
    message: translate('schedule.adjustment.cancelConfirmMessage'),
  });
  if (!isMeant) return;
  if (adjustmentId) return deleteAdjustment(adjustmentId);
  // A class moved a moment ago has its id on the server only.
  try {
    const { data } = await loadAdjustments();
    const moved = data?.find(
      (one) => getReferencedId(one.sourceScheduleId) === sourceScheduleId && one.originalDate === originalDate,
    );
    if (moved) await deleteAdjustment(getId(moved));
  } catch (error) {
    toastError(getRequestErrorMessage(error, translate('schedule.adjustment.adjustmentDeleteFailed')));
  }
}

let isSending = false;

/** One change at a time, so that a second tap sends nothing. The form closes only when the server has agreed. */
async function send(
  change: () => Promise<unknown>,
  apply: (courses: CourseEntry[]) => CourseEntry[],
  done: TextKey,
  failed: TextKey,
) {
  if (isSending) return;
  isSending = true;
  const { tableId } = currentTable.get();
  try {
    await saved(change());
    closeOverlay();
    toastSuccess(translate(done));
    if (tableId) await applyCourseChange(tableId, apply);
    void refreshScheduleAfterChange();
  } catch (error) {
    toastError(getRequestErrorMessage(error, translate(failed)));
  } finally {
    isSending = false;
  }
}
