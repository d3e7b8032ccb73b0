import { ComingScreen } from '@/ui/shell/coming-frame';

export default function ExploreWebViewPlusScreen() {
  return <ComingScreen title="explore.webviewDefaultTitle" icon="globe-outline" />;
}
