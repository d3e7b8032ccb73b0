import { scheduleApi, type ScheduleAdjustment } from '@/api/schedule';
import { translate } from '@/i18n/lookup';
import type { TextKey } from '@/i18n/texts';
import { confirm, toastError, toastSuccess } from '@/utils/dialogs';
import { reaches, saved, savedList } from '@/utils/http/saved';
import { tellFailure } from '@/utils/shell/tell-failure';
import {
  createCourseDraft,
  createDayDraft,
  isReturn,
  resolveDayItems,
  toAdjustmentFields,
  withNewestMeetings,
  type AdjustmentDraft,
} from '@/utils/timetable/adjustments';
import { moveClasses, returnClass } from '@/utils/timetable/course-changes';
import type { CourseEntry, DisplayCourse } from '@/utils/timetable/courses';
import { currentTable, getMaxWeek } from '@/utils/timetable/current-table';
import { applyCourseChange, refreshScheduleAfterChange } from '@/utils/timetable/current-table-loading';
import { untilMovesAreSent } from '@/utils/timetable/moves';
import { getId, getReferencedId, withPlainDates } from '@/utils/timetable/rows';
import { showDays } from '@/utils/timetable/weekend';
import { getWeekInGrid, toDateText } from '@/utils/timetable/weeks';
import { ensureScheduleAccess, ensureTableKnown } from './access';
import { closeOverlay, openOverlay } from './state';

/** Moves one class of the shown week to another day or time. */
export function adjustCourse(course: DisplayCourse) {
  const { tableId, table } = currentTable.get();
  // A card may stand there for another week's class.
  const meets = course.date && resolveDayItems([course], table, course.date).courseCount;
  if (!course.date || !meets) return toastError(translate('schedule.adjustment.courseDateNotFound'));
  openOverlay({ name: 'adjustment', draft: { ...createCourseDraft(course, course.date), tableId } });
}

/** Moves all classes of a day: today's, until another one is chosen. */
export async function openDayAdjustment() {
  if (!(await ensureScheduleAccess(false)) || !(await ensureTableKnown())) return;
  const { courses, table } = currentTable.get();
  openOverlay({ name: 'adjustment', draft: createDayDraft(courses, table, toDateText(new Date())) });
}

/** Every class of the table that was moved. */
export const loadAdjustments = async () =>
  (await savedList(scheduleApi.getAdjustments(currentTable.get().tableId ?? ''))).map(withPlainDates);

/** A class on a day outside the semester shows in no week. In December the wheels lead to last January. */
async function isMeant(date: string): Promise<boolean> {
  const current = currentTable.get();
  const week = getWeekInGrid(date, current.table);
  if (week >= 1 && week <= getMaxWeek(current)) return true;
  return confirm({
    title: date,
    message: translate('schedule.adjustment.weekOutOfRange'),
    confirmText: translate('schedule.adjustment.continueAnyway'),
  });
}

export async function saveAdjustment(given: AdjustmentDraft): Promise<void> {
  await untilMovesAreSent();
  const { tableId, courses, table } = currentTable.get();
  const draft = withNewestMeetings(given, courses, table);
  const { mode, adjustmentId, sourceScheduleId, originalDate, targetDate, items = [] } = draft;
  if (!tableId) return toastError(translate('schedule.noSchedule'));
  if (mode === 'day') {
    // On its own day every class would read "Rescheduled", and couldn't be dragged any more.
    if (!targetDate || targetDate === draft.sourceDate || items.length === 0) {
      return toastError(translate('schedule.adjustment.dayAdjustIncomplete'));
    }
    const returned = items.filter((item) => isReturn(item, targetDate, courses, table)).map((item) => item.adjustmentId!);
    return send(
      async () => {
        const moves = items.map((item) => ({ adjustmentId: item.adjustmentId, ...toAdjustmentFields(item, targetDate) }));
        const { data } = await saved(scheduleApi.saveAdjustmentBatch(tableId, moves));
        for (const id of returned) await reaches(scheduleApi.deleteAdjustment(id));
        return data ?? [];
      },
      (records) => (before) => {
        const moved = items.map((item) => ({ ...item, ...idAmong(records, item), targetDate }));
        return returned.reduce((left, id) => returnClass(id)(left), moveClasses(moved, table)(before));
      },
      'schedule.adjustment.dayAdjustSuccess',
      'schedule.adjustment.adjustmentSaveFailed',
      targetDate,
    );
  }
  if (!sourceScheduleId || !originalDate || !targetDate) {
    return toastError(translate('schedule.adjustment.adjustmentIncomplete'));
  }
  if (adjustmentId && isReturn(draft, targetDate, courses, table)) return deleteAdjustment(adjustmentId);
  const fields = { tableId: draft.tableId ?? tableId, ...toAdjustmentFields(draft, targetDate) };
  return send(
    async () => {
      if (adjustmentId && (await reaches(scheduleApi.updateAdjustment(adjustmentId, fields)))) return [];
      const { data } = await saved(scheduleApi.createAdjustment(fields));
      return data ? [data] : [];
    },
    (records) => moveClasses([{ ...draft, ...idAmong(records, draft) }], table),
    'schedule.adjustment.adjustmentSaved',
    'schedule.adjustment.adjustmentSaveFailed',
    targetDate,
  );
}

/** The class goes back to its own day. */
export const deleteAdjustment = (adjustmentId: string): Promise<void> =>
  send(
    async () => {
      await reaches(scheduleApi.deleteAdjustment(adjustmentId));
      return [];
    },
    () => returnClass(adjustmentId),
    'schedule.adjustment.adjustmentDeleted',
    'schedule.adjustment.adjustmentDeleteFailed',
  );

/** With its id a class can be taken back before the table is loaded anew. */
function idAmong(records: readonly ScheduleAdjustment[], moved: { sourceScheduleId: string; originalDate: string }) {
  const record = records.map(withPlainDates).find(
    (one) => getReferencedId(one.sourceScheduleId) === moved.sourceScheduleId && one.originalDate === moved.originalDate,
  );
  return record && { adjustmentId: getId(record) };
}

let isSending = false;

/** One change at a time, so that a second tap sends nothing. The form closes only when the server has agreed. */
async function send(
  change: () => Promise<ScheduleAdjustment[]>,
  apply: (records: ScheduleAdjustment[]) => (courses: CourseEntry[]) => CourseEntry[],
  done: TextKey,
  failed: TextKey,
  targetDate?: string,
) {
  if (isSending) return;
  isSending = true;
  const { tableId = '' } = currentTable.get();
  try {
    if (targetDate && !(await isMeant(targetDate))) return;
    const records = await change();
    closeOverlay('adjustment');
    toastSuccess(translate(done));
    await applyCourseChange(tableId, apply(records));
  } catch (error) {
    tellFailure(error, translate(failed));
  } finally {
    isSending = false;
    void showResult(tableId, targetDate);
  }
}

/** After a failure as well: only the answer may have got lost, or the class was deleted on another phone. */
async function showResult(tableId: string, targetDate?: string) {
  await refreshScheduleAfterChange();
  const moved = targetDate && currentTable.get().courses.find(({ specificDate }) => specificDate === targetDate);
  if (moved) await showDays(tableId, [moved.day]);
}
