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
import type { DisplayCourse } from '@/utils/timetable/courses';
import { reloadAfterChange } from './loading';
import { closeOverlay, openOverlay, schedule } from './state';

/** Moves one class of the shown week to another day or time. */
export function adjustCourse(course: DisplayCourse) {
  if (!course.date) return toastError(translate('schedule.adjustment.courseDateNotFound'));
  openOverlay({ name: 'adjustment', draft: createCourseDraft(course, course.date) });
}

/** Moves all classes of today. */
export function adjustDay() {
  const { courses, table, today } = schedule.get();
  openOverlay({ name: 'adjustment', draft: createDayDraft(courses, table, today) });
}

/** Every class of the table that was moved. */
export const loadAdjustments = () => saved(scheduleApi.getAdjustments(schedule.get().tableId ?? ''));

export async function saveAdjustment(draft: AdjustmentDraft): Promise<void> {
  const { tableId } = schedule.get();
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
    'schedule.adjustment.adjustmentSaved',
    'schedule.adjustment.adjustmentSaveFailed',
  );
}

/** The class goes back to its own day. */
export const deleteAdjustment = (adjustmentId: string): Promise<void> =>
  send(
    () => scheduleApi.deleteAdjustment(adjustmentId),
    'schedule.adjustment.adjustmentDeleted',
    'schedule.adjustment.adjustmentDeleteFailed',
  );

export async function undoAdjustment({ adjustmentId }: DisplayCourse) {
  const isMeant = await confirm({
    title: translate('schedule.adjustment.cancelConfirm'),
    message: translate('schedule.adjustment.cancelConfirmMessage'),
  });
  if (isMeant && adjustmentId) await deleteAdjustment(adjustmentId);
}

let isSending = false;

/** One change at a time, so that a second tap sends nothing. The form closes only when the server has agreed. */
async function send(change: () => Promise<unknown>, done: TextKey, failed: TextKey) {
  if (isSending) return;
  isSending = true;
  try {
    await saved(change());
    closeOverlay();
    toastSuccess(translate(done));
    void reloadAfterChange();
  } catch (error) {
    toastError(getRequestErrorMessage(error, translate(failed)));
  } finally {
    isSending = false;
  }
}
