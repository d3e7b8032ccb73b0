import { partnerApi } from '@/api/partner';
import { Screen } from '@/ui/controls/screen';
import { PartnerSettingsForm } from '@/ui/partner/settings-form';
import { useLanguage } from '@/ui/providers/language';
import { useLoad } from '@/utils/shell/use-load';

/** How the week of two looks. Without the pair's own record there is nothing to save: it would be lost. */
export default function PartnerSettingsPage() {
  const { t } = useLanguage();
  const config = useLoad(partnerApi.getPartnerConfig, [], { needsAccount: true });
  if (!config.data) return <Screen soft title={t('partner.settingsTitle')} state={config} />;
  return <PartnerSettingsForm loaded={config.data} />;
}
