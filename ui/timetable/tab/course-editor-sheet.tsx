import { Overlay } from '@/ui/controls/overlay';
import { EditCourseContent } from '@/ui/editing/edit-course-content';
import type { OverlayProps } from './overlays';

/** The course editor, above the timetable. */
export const CourseEditorSheet = ({ visible, onClose, ...course }: OverlayProps<'editor'>) => (
  <Overlay visible={visible} place="full" onClose={onClose}>
    <EditCourseContent {...course} variant="sheet" onClose={onClose} />
  </Overlay>
);
