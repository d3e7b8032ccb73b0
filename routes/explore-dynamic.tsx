import { ComingScreen } from '@/ui/shell/coming-frame';

export default function ExploreDynamicScreen() {
  return <ComingScreen title="explore.title" icon="compass-outline" />;
}
