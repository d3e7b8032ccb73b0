import { ComingScreen } from '@/ui/shell/coming-frame';

export default function ExploreWebViewScreen() {
  return <ComingScreen title="explore.webviewDefaultTitle" icon="globe-outline" />;
}
