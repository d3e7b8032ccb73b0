import { ComingScreen } from '@/ui/shell/coming-frame';

export default function MyDocumentsScreen() {
  return <ComingScreen title="documents.myDocuments" icon="folder-open-outline" />;
}
