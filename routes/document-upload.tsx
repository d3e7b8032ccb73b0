import { ComingScreen } from '@/ui/shell/coming-frame';

export default function DocumentUploadScreen() {
  return <ComingScreen title="documentUpload.title" icon="cloud-upload-outline" />;
}
