import { ComingScreen } from '@/ui/shell/coming-frame';

export default function MessageDetailScreen() {
  return <ComingScreen title="messages.title" icon="mail-open-outline" />;
}
