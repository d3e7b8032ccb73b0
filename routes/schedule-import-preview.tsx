import { ComingScreen } from '@/ui/shell/coming-frame';

export default function ScheduleImportPreviewScreen() {
  return <ComingScreen title="schedule.import.previewTitle" icon="eye-outline" />;
}
