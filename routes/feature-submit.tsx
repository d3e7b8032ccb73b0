import { ComingScreen } from '@/ui/shell/coming-frame';

export default function FeatureSubmitRedirect() {
  return <ComingScreen title="featureSubmit.pageTitle" icon="bulb-outline" />;
}
