import { ComingScreen } from '@/ui/shell/coming-frame';

export default function ScheduleImportImageScreen() {
  return <ComingScreen title="schedule.import.imageTitle" icon="image-outline" />;
}
