import { ComingTab } from '@/ui/shell/coming-frame';

export default function ExploreScreen() {
  return <ComingTab name="explore" title="explore.title" icon="compass-outline" />;
}
