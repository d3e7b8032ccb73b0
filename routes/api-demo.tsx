import { ComingScreen } from '@/ui/shell/coming-frame';

export default function ApiDemoScreen() {
  return <ComingScreen title="apiDemo.title" icon="code-slash-outline" />;
}
