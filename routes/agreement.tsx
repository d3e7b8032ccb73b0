import { ComingScreen } from '@/ui/shell/coming-frame';

export default function AgreementScreen() {
  return <ComingScreen title="login.userAgreement" icon="document-text-outline" />;
}
