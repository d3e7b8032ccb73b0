import { ComingScreen } from '@/ui/shell/coming-frame';

export default function LoginScreen() {
  return <ComingScreen title="login.title" icon="log-in-outline" />;
}
