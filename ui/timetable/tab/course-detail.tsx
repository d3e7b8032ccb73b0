import { ScheduleCourseDetailModal } from '@/ui/timetable/course-detail-modal';
import { getTappedCourses } from '@/utils/timetable/course-detail';
import type { DisplayCourse } from '@/utils/timetable/courses';
import { useCurrentTable } from '@/utils/timetable/current-table';
import { adjustCourse } from './adjustments';
import { openCourseEditor } from './course-editor';
import type { OverlayProps } from './overlays';
import { getShownSettings, openOverlay } from './state';

/** Opens everything known about a tapped course. */
export function openCourseDetail(course: DisplayCourse, week: number, overlapping: readonly DisplayCourse[]) {
  const { otherWeekCourseDisplayMode } = getShownSettings();
  openOverlay({
    name: 'course',
    course,
    week,
    choices: getTappedCourses(course, week, overlapping, otherWeekCourseDisplayMode),
  });
}

export function CourseDetail({ onClose, ...tapped }: OverlayProps<'course'>) {
  return (
    <ScheduleCourseDetailModal
      {...tapped}
      courses={useCurrentTable(({ courses }) => courses)}
      timeSlots={useCurrentTable(({ timeSlots }) => timeSlots)}
      onClose={onClose}
      onEditCourse={(course) => {
        onClose();
        openCourseEditor({ scheduleId: course.sourceScheduleId || course.id });
      }}
      onAdjustCourse={adjustCourse}
    />
  );
}
