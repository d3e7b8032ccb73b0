import { ComingScreen } from '@/ui/shell/coming-frame';

export default function ExploreEntryScreen() {
  return <ComingScreen title="explore.title" icon="compass-outline" />;
}
