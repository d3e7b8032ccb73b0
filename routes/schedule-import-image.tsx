import { FileImport } from '@/ui/import/file-import';

export default function ScheduleImportImageScreen() {
  return <FileImport type="image" />;
}
