import { ExploreScreen } from '@/ui/explore/explore-screen';

export default function ExploreTab() {
  return <ExploreScreen />;
}
