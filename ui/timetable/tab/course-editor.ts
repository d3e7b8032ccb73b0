import { router } from 'expo-router';
import { translate } from '@/i18n/lookup';
import type { FreePeriods } from '@/ui/timetable/week-pager';
import { confirm, toastError } from '@/utils/dialogs';
import { currentTable } from '@/utils/timetable/current-table';
import { ensureScheduleAccess } from './access';

/** Opens the form for a new course, in the periods chosen for it if there are any. */
export async function addCourse(periods?: FreePeriods) {
  if (await ensureScheduleAccess()) {
    openCourseEditor(
      periods && { initialDay: periods.day, initialStartNode: periods.startNode, initialStep: periods.step },
    );
  }
}

interface CourseToEdit {
  /** A weekly meeting of the course; absent for a new course. */
  scheduleId?: string;
  initialDay?: number;
  initialStartNode?: number;
  initialStep?: number;
}

export function openCourseEditor(course?: CourseToEdit) {
  const { tableId, table } = currentTable.get();
  router.push({
    pathname: '/edit-course',
    params: {
      tableId,
      tableName: table.tableName || translate('schedule.mySchedule'),
      maxWeeks: table.maxWeek || 25,
      ...course,
    },
  });
}

/** The clock times of the class periods hold for every course of the table. */
export async function editPeriodTimes() {
  if (!(await ensureScheduleAccess())) return;
  const { tableId } = currentTable.get();
  if (!tableId) return toastError(translate('schedule.tableIdNotFound'));
  const isMeant = await confirm({
    title: translate('schedule.settings.timeSettingsDesc'),
    message: translate('schedule.settings.changeClassTimeConfirm'),
  });
  if (isMeant) router.push({ pathname: '/time-settings', params: { tableId } });
}
