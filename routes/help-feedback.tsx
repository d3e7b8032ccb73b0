import { ComingScreen } from '@/ui/shell/coming-frame';

export default function HelpFeedbackScreen() {
  return <ComingScreen title="feedback.title" icon="chatbox-ellipses-outline" />;
}
