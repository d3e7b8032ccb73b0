import { ComingScreen } from '@/ui/shell/coming-frame';

export default function SkinDetailPage() {
  return <ComingScreen title="schedule.skinStore.title" icon="color-palette-outline" />;
}
