import { ComingTab } from '@/ui/shell/coming-frame';

export default function ScheduleScreen() {
  return <ComingTab title="schedule.title" icon="calendar-outline" />;
}
