import { ComingScreen } from '@/ui/shell/coming-frame';

export default function MessagesScreen() {
  return <ComingScreen title="messages.title" icon="mail-outline" />;
}
