import { ComingScreen } from '@/ui/shell/coming-frame';

export default function GradesScreen() {
  return <ComingScreen title="grade.title" icon="school-outline" />;
}
