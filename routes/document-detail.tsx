import { ComingScreen } from '@/ui/shell/coming-frame';

export default function DocumentDetailScreen() {
  return <ComingScreen title="documents.documentDetail" icon="document-text-outline" />;
}
