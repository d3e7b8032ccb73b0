import { ComingScreen } from '@/ui/shell/coming-frame';

export default function ExportCalendarConfigScreen() {
  return <ComingScreen title="schedule.exportConfigTitle" icon="calendar-outline" />;
}
