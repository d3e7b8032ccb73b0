import { ComingScreen } from '@/ui/shell/coming-frame';

export default function FileOpenScreen() {
  return <ComingScreen title="common.importedFile" icon="document-outline" />;
}
