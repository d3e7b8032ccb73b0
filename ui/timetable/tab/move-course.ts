import { scheduleApi } from '@/api/schedule';
import { translate } from '@/i18n/lookup';
import type { GridCell } from '@/ui/timetable/week-pager';
import { choose, toastInfo } from '@/utils/dialogs';
import { saved } from '@/utils/http/saved';
import { tellFailure } from '@/utils/shell/tell-failure';
import { moveMeeting, moveWeek } from '@/utils/timetable/course-changes';
import type { DisplayCourse } from '@/utils/timetable/courses';
import { currentTable } from '@/utils/timetable/current-table';
import { applyCourseChange, refreshScheduleAfterChange } from '@/utils/timetable/current-table-loading';
import { findMeeting, getAllWeeks, inMoveTurn, placeMoves, type PendingMove } from '@/utils/timetable/moves';
import { isInWeekRange } from '@/utils/timetable/visibility';
import { schedule } from './state';

/**
 * A dragged class was let go. It stands in its new cell while the student chooses for which weeks, and while the server
 * is told. It can be dragged on meanwhile, and others with it: the moves are sent one after another.
 */
export async function handleCourseDrop(course: DisplayCourse, week: number, target: GridCell | undefined) {
  if (!target || (target.day === course.day && target.slotIndex === course.slot)) return;
  if (course.isAdjustment) return toastInfo(translate('schedule.dragAdjustedNotSupported'));
  if (!standsAlone(course, week)) return toastInfo(translate('schedule.dragMergedNotSupported'));

  const { tableId } = currentTable.get();
  const move: PendingMove = { course, week, day: target.day, slot: target.slotIndex };
  schedule.set({ moves: [...schedule.get().moves, move] });
  const scope = await choose({
    title: translate('schedule.dragApplyScopeTitle'),
    message: translate('schedule.dragApplyScopeMessage'),
    answers: {
      'single-week': translate('schedule.dragApplyCurrentWeek'),
      'all-weeks': translate('schedule.dragApplyAllWeeks'),
    },
  });
  let failure: unknown;
  if (scope) failure = await inMoveTurn(() => send(move, scope === 'all-weeks', tableId)).catch((error) => error);
  schedule.set({ moves: schedule.get().moves.filter((one) => one !== move) });
  if (failure) tellFailure(failure, translate('schedule.dragMoveFailed'));
  // After a failure as well: only the answer may have got lost, or the class was deleted on another phone.
  if (scope) await refreshScheduleAfterChange();
}

async function send({ course, week, day, slot }: PendingMove, isEveryWeek: boolean, tableId = '') {
  const { courses, table, ...current } = currentTable.get();
  const isShown = current.tableId === tableId;
  const meeting = (isShown && findMeeting(courses, { course, week })) || course;
  const place = { day, startNode: slot + 1 };
  if (!isEveryWeek) {
    const { data } = await saved(scheduleApi.moveScheduleForWeek(meeting.id, { applyWeek: week, ...place }));
    return applyCourseChange(tableId, moveWeek(meeting.id, place, week, data ?? [], table));
  }
  for (const { id } of getAllWeeks(isShown ? courses : [], meeting)) {
    await saved(scheduleApi.updateSchedule(id, place));
    await applyCourseChange(tableId, moveMeeting(id, place, table));
  }
}

/** Whether the card is one weekly meeting that takes place in this week, with none of its moved classes upon it. */
function standsAlone(course: DisplayCourse, week: number): boolean {
  const shown = placeMoves(currentTable.get().courses, schedule.get().moves, week);
  const meeting = findMeeting(shown, { course, week });
  const isThere = (one: DisplayCourse) =>
    (one.sourceScheduleId || one.id) === meeting?.id &&
    one.day === meeting.day &&
    one.slot === meeting.slot &&
    isInWeekRange(one, week);
  return shown.filter(isThere).length === 1;
}
