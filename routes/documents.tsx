import { ComingScreen } from '@/ui/shell/coming-frame';

export default function DocumentsScreen() {
  return <ComingScreen title="documents.title" icon="library-outline" />;
}
