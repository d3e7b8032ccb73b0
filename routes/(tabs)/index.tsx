import { ComingTab } from '@/ui/shell/coming-frame';

export default function HomeScreen() {
  return <ComingTab title="home.title" icon="home-outline" />;
}
