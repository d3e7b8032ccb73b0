import { EditCourseContent } from '@/ui/editing/edit-course-content';
import type { OverlayProps } from './overlays';

/** The course editor, above the timetable. */
export const CourseEditorSheet = (props: OverlayProps<'editor'>) => <EditCourseContent {...props} variant="sheet" />;
