import { useLocalSearchParams } from 'expo-router';
import { TableSettingsForm } from '@/ui/appearance/table-settings-form';
import { Screen } from '@/ui/controls/screen';
import { useLanguage } from '@/ui/providers/language';
import { loadTableSettings } from '@/utils/appearance/table-settings';
import { useLoad } from '@/utils/shell/use-load';

/** A table's name, calendar and look. */
export default function ScheduleSettingsScreen() {
  const { t } = useLanguage();
  const { tableId, anchor } = useLocalSearchParams<{ tableId?: string; anchor?: string }>();
  const settings = useLoad(() => loadTableSettings(tableId), [tableId], { needsAccount: true });
  if (!settings.data) return <Screen soft title={t('schedule.settingsTitle')} state={settings} />;
  return <TableSettingsForm key={settings.data.tableId} loaded={settings.data} startsWithStyle={anchor === 'style'} />;
}
