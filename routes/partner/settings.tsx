import { Screen } from '@/ui/controls/screen';
import { PartnerSettingsForm } from '@/ui/partner/settings-form';
import { useLanguage } from '@/ui/providers/language';
import { loadLook } from '@/utils/partner/common-look';
import { useLoad } from '@/utils/shell/use-load';

/** How the week of two looks. Nothing is saved over a record that couldn't be read: it would be lost. */
export default function PartnerSettingsPage() {
  const { t } = useLanguage();
  const config = useLoad(loadLook, [], { needsAccount: true });
  if (!config.data) return <Screen soft title={t('partner.settingsTitle')} state={config} />;
  return <PartnerSettingsForm loaded={config.data} />;
}
