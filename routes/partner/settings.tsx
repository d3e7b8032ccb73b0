import { ComingScreen } from '@/ui/shell/coming-frame';

export default function PartnerSettingsPage() {
  return <ComingScreen title="partner.settingsTitle" icon="heart-outline" />;
}
