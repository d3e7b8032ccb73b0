import { FileImport } from '@/ui/import/file-import';

export default function ScheduleImportExcelScreen() {
  return <FileImport type="excel" />;
}
