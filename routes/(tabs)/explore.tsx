import { ComingTab } from '@/ui/shell/coming-frame';

export default function ExploreScreen() {
  return <ComingTab title="explore.title" icon="compass-outline" />;
}
