import { ComingScreen } from '@/ui/shell/coming-frame';

export default function TimeSettingsScreen() {
  return <ComingScreen title="schedule.settings.timeSettingsTitle" icon="time-outline" />;
}
