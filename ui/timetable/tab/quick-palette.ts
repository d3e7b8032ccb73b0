import { scheduleApi } from '@/api/schedule';
import { translate } from '@/i18n/lookup';
import { toastError, toastInfo } from '@/utils/dialogs';
import { saved } from '@/utils/http/saved';
import { tellFailure } from '@/utils/shell/tell-failure';
import { recolorCourses } from '@/utils/timetable/course-changes';
import { currentTable } from '@/utils/timetable/current-table';
import { applyCourseChange, refreshScheduleAfterChange } from '@/utils/timetable/current-table-loading';
import { assignColors, type QuickPalette } from '@/utils/timetable/palettes';
import { getId } from '@/utils/timetable/rows';
import { ensureScheduleAccess } from './access';

/** Gives every course of the table a colour of the palette; false when not all of them could have it. */
export async function applyQuickPalette(palette: QuickPalette): Promise<boolean> {
  const { tableId } = currentTable.get();
  if (!tableId) {
    toastError(translate('schedule.shareNoTable'));
    return false;
  }
  if (!(await ensureScheduleAccess(false))) return false;
  try {
    const { data: courses } = await saved(scheduleApi.getCourses(tableId));
    if (!courses?.length) {
      toastInfo(translate('schedule.noSchedule'));
      return false;
    }
    const colors = assignColors(courses.map(({ courseName }) => courseName ?? ''), palette);
    const changes = await Promise.allSettled(
      courses.map((course, place) => saved(scheduleApi.updateCourse(getId(course), { color: colors[place] }))),
    );
    // The courses that did change are shown in any case.
    const changed = courses.flatMap((course, place) =>
      changes[place].status === 'fulfilled' ? [[getId(course), colors[place]] as const] : [],
    );
    await applyCourseChange(tableId, recolorCourses(new Map(changed)));
    await refreshScheduleAfterChange();
    const failed = changes.find((change) => change.status === 'rejected');
    if (failed) throw failed.reason;
    return true;
  } catch (error) {
    tellFailure(error, translate('schedule.quickPaletteApplyFailed'));
    return false;
  }
}
