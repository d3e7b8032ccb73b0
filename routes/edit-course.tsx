import { ComingScreen } from '@/ui/shell/coming-frame';

export default function EditCourseScreen() {
  return <ComingScreen title="schedule.editCourseTitle" icon="create-outline" />;
}
