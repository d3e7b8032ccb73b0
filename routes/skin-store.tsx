import { ComingScreen } from '@/ui/shell/coming-frame';

export default function SkinStorePage() {
  return <ComingScreen title="schedule.skinStore.title" icon="color-palette-outline" />;
}
