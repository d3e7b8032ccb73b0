import { scheduleApi } from '@/api/schedule';
import { translate } from '@/i18n/lookup';
import type { GridCell } from '@/ui/timetable/week-pager';
import { choose, toastInfo } from '@/utils/dialogs';
import { isRefusal } from '@/utils/http/request-error';
import { saved } from '@/utils/http/saved';
import { moveMeeting } from '@/utils/timetable/course-changes';
import type { DisplayCourse } from '@/utils/timetable/courses';
import { currentTable } from '@/utils/timetable/current-table';
import { applyCourseChange, refreshScheduleAfterChange } from '@/utils/timetable/current-table-loading';
import { isInWeekRange } from '@/utils/timetable/visibility';
import { schedule } from './state';
import { tellFailure } from '@/utils/shell/tell-failure';

/** A dragged class was let go. It stands in its new cell while the student chooses for which weeks. */
export async function handleCourseDrop(course: DisplayCourse, week: number, target: GridCell | undefined) {
  if (!target || (target.day === course.day && target.slotIndex === course.slot)) return;
  if (course.isAdjustment) return toastInfo(translate('schedule.dragAdjustedNotSupported'));
  if (!standsAlone(course, week)) return toastInfo(translate('schedule.dragMergedNotSupported'));

  const pendingMove = { scheduleId: course.id, week, day: target.day, slot: target.slotIndex };
  schedule.set({ pendingMove });
  const putBack = () => schedule.get().pendingMove === pendingMove && schedule.set({ pendingMove: undefined });

  const scope = await choose({
    title: translate('schedule.dragApplyScopeTitle'),
    message: translate('schedule.dragApplyScopeMessage'),
    answers: {
      'single-week': translate('schedule.dragApplyCurrentWeek'),
      'all-weeks': translate('schedule.dragApplyAllWeeks'),
    },
  });
  if (!scope) return putBack();
  const { tableId } = currentTable.get();
  const place = { day: target.day, startNode: target.slotIndex + 1 };
  const applyWeek = scope === 'single-week' ? week : undefined;
  try {
    await saved(
      applyWeek
        ? scheduleApi.moveScheduleForWeek(course.id, { applyWeek, ...place })
        : scheduleApi.updateSchedule(course.id, place),
    );
  } catch (error) {
    putBack();
    tellFailure(error, translate('schedule.dragMoveFailed'));
    // Perhaps only the answer got lost; the server's table tells.
    if (!isRefusal(error)) await refreshScheduleAfterChange();
    return;
  }
  if (tableId) await applyCourseChange(tableId, moveMeeting(course.id, place, applyWeek));
  putBack();
  await refreshScheduleAfterChange();
}

/** Whether the card is one weekly meeting that takes place in this week, with none of its moved classes upon it. */
const standsAlone = (course: DisplayCourse, week: number) =>
  currentTable
    .get()
    .courses.filter(
      (one) =>
        (one.sourceScheduleId || one.id) === course.id &&
        one.day === course.day &&
        one.slot === course.slot &&
        isInWeekRange(one, week),
    ).length === 1;
