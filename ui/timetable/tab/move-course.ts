import { scheduleApi } from '@/api/schedule';
import { translate } from '@/i18n/lookup';
import type { GridCell } from '@/ui/timetable/week-pager';
import { choose, toastError, toastInfo } from '@/utils/dialogs';
import { getRequestErrorMessage } from '@/utils/http/request';
import { saved } from '@/utils/http/saved';
import type { DisplayCourse } from '@/utils/timetable/courses';
import { isInWeekRange } from '@/utils/timetable/visibility';
import { reloadAfterChange } from './loading';
import { schedule } from './state';

type Scope = 'single-week' | 'all-weeks';

const ruleOf = (course: DisplayCourse) => course.sourceScheduleId || course.id;

/** A dragged class was let go. It stands in its new cell while the student chooses for which weeks. */
export async function handleCourseDrop(course: DisplayCourse, week: number, target: GridCell | undefined) {
  if (!target || (target.day === course.day && target.slotIndex === course.slot)) return;
  if (course.isAdjustment) return toastInfo(translate('schedule.dragAdjustedNotSupported'));
  if (!standsAlone(course, week)) return toastInfo(translate('schedule.dragMergedNotSupported'));

  const pendingMove = { scheduleId: ruleOf(course), week, day: target.day, slot: target.slotIndex };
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
  try {
    await saved(applyCourseMove(course, week, scope, target));
  } catch (error) {
    putBack();
    return toastError(getRequestErrorMessage(error, translate('schedule.dragMoveFailed')));
  }
  await reloadAfterChange();
}

/** Whether the card is one weekly meeting that takes place in this week. */
const standsAlone = (course: DisplayCourse, week: number) =>
  schedule
    .get()
    .courses.filter(
      (one) =>
        ruleOf(one) === ruleOf(course) &&
        one.day === course.day &&
        one.slot === course.slot &&
        isInWeekRange(one, week),
    ).length === 1;

function applyCourseMove(course: DisplayCourse, week: number, scope: Scope, { day, slotIndex }: GridCell) {
  const startNode = slotIndex + 1;
  return scope === 'single-week'
    ? scheduleApi.moveScheduleForWeek(ruleOf(course), { applyWeek: week, day, startNode })
    : scheduleApi.updateSchedule(ruleOf(course), { day, startNode });
}
