import { router } from 'expo-router';
import { translate } from '@/i18n/lookup';
import type { EditCourseProps } from '@/ui/editing/edit-course-content';
import type { FreePeriods } from '@/ui/timetable/week-pager';
import { confirm, toastError } from '@/utils/dialogs';
import type { ChosenPeriods } from '@/utils/editing/course-form';
import { currentTable } from '@/utils/timetable/current-table';
import { ensureScheduleAccess } from './access';
import { openOverlay } from './state';

/** Opens the form for a new course, in the periods chosen for it if there are any. */
export async function addCourse(periods?: FreePeriods) {
  if (await ensureScheduleAccess()) {
    openCourseEditor(
      periods && { initialDay: periods.day, initialStartNode: periods.startNode, initialStep: periods.step },
    );
  }
}

/** Opens the form above the timetable: for a course of the shown table by one of its meetings, or else for a new one. */
export function openCourseEditor(course: Pick<EditCourseProps, 'scheduleId' | keyof ChosenPeriods> = {}) {
  const { tableId = '', table } = currentTable.get();
  openOverlay({ name: 'editor', tableId, tableName: table.tableName, maxWeeks: table.maxWeek, ...course });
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
