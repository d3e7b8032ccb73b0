import { ComingScreen } from '@/ui/shell/coming-frame';

export default function PartnerScheduleScreen() {
  return <ComingScreen title="partner.pageTitle" icon="heart-outline" />;
}
