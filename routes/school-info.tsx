import { ComingScreen } from '@/ui/shell/coming-frame';

export default function SchoolInfoScreen() {
  return <ComingScreen title="schoolInfo.title" icon="school-outline" />;
}
