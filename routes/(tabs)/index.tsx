import { ComingTab } from '@/ui/shell/coming-frame';

export default function HomeScreen() {
  return <ComingTab name="index" title="home.title" icon="home-outline" />;
}
