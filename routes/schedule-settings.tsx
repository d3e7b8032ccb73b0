import { ComingScreen } from '@/ui/shell/coming-frame';

export default function ScheduleSettingsScreen() {
  return <ComingScreen title="schedule.settings.basicSettings" icon="options-outline" />;
}
