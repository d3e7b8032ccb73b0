import { ComingScreen } from '@/ui/shell/coming-frame';

export default function ModalScreen() {
  return <ComingScreen title="common.info" icon="information-circle-outline" />;
}
