import { EditCourseContent } from '@/ui/editing/edit-course-content';
import { weeksOf, type CourseForm } from '@/utils/editing/course-form';
import { currentTable } from '@/utils/timetable/current-table';
import type { OverlayProps } from './overlays';
import { getShownWeek } from './state';
import { jumpToWeek } from './week-jump';

/** The course editor, above the timetable. */
export const CourseEditorSheet = (props: OverlayProps<'editor'>) => (
  <EditCourseContent {...props} variant="sheet" onAdded={showCourse} />
);

/** A new course that doesn't meet in the shown week is seen in its next one, or else in its first. */
function showCourse(tableId: string, { timeSlots }: CourseForm) {
  const weeks = timeSlots.flatMap(weeksOf).sort((a, b) => a - b);
  const shown = getShownWeek();
  if (tableId !== currentTable.get().tableId || weeks.length === 0 || weeks.includes(shown)) return;
  jumpToWeek(weeks.find((week) => week > shown) ?? weeks[0]);
}
