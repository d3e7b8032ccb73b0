import { ComingScreen } from '@/ui/shell/coming-frame';

export default function ScheduleImportThirdPartyScreen() {
  return <ComingScreen title="schedule.import.thirdPartyTitle" icon="key-outline" />;
}
