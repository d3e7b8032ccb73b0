import { partnerApi } from '@/api/partner';
import { Screen } from '@/ui/controls/screen';
import { PartnerSettingsForm } from '@/ui/partner/settings-form';
import { useLanguage } from '@/ui/providers/language';
import { saved } from '@/utils/http/saved';
import { soundLook } from '@/utils/partner/look';
import { useLoad } from '@/utils/shell/use-load';

/** A pair that has never changed its look may have no record yet. */
const loadConfig = async () => soundLook((await saved(partnerApi.getPartnerConfig())).data);

/** How the week of two looks. Nothing is saved over a record that couldn't be read: it would be lost. */
export default function PartnerSettingsPage() {
  const { t } = useLanguage();
  const config = useLoad(loadConfig, [], { needsAccount: true });
  if (!config.data) return <Screen soft title={t('partner.settingsTitle')} state={config} />;
  return <PartnerSettingsForm loaded={config.data} />;
}
