import { ComingTab } from '@/ui/shell/coming-frame';

export default function ScheduleScreen() {
  return <ComingTab name="schedule" title="schedule.title" icon="calendar-outline" />;
}
