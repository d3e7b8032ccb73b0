import { ComingScreen } from '@/ui/shell/coming-frame';

export default function ScheduleImportExcelScreen() {
  return <ComingScreen title="schedule.import.excelTitle" icon="grid-outline" />;
}
