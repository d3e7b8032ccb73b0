import { ComingScreen } from '@/ui/shell/coming-frame';

export default function ScheduleImportScreen() {
  return <ComingScreen title="schedule.import.title" icon="download-outline" />;
}
