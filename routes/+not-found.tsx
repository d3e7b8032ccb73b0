import { ComingScreen } from '@/ui/shell/coming-frame';

export default function NotFoundScreen() {
  return <ComingScreen title="notFound.title" icon="compass-outline" />;
}
