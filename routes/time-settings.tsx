import { useLocalSearchParams } from 'expo-router';
import { Screen } from '@/ui/controls/screen';
import { PeriodTimesForm } from '@/ui/editing/times/period-times-form';
import { useLanguage } from '@/ui/providers/language';
import { openTimeSettings } from '@/utils/editing/load-period-times';
import { useLoad } from '@/utils/shell/use-load';

/** When the classes of a table are held. */
export default function TimeSettingsScreen() {
  const { t } = useLanguage();
  const { tableId } = useLocalSearchParams<{ tableId?: string }>();
  const times = useLoad(() => openTimeSettings(tableId), [tableId], { needsAccount: true });
  if (!times.data) return <Screen soft title={t('schedule.settings.timeSettingsTitle')} state={times} />;
  return <PeriodTimesForm key={times.data.tableId} {...times.data} />;
}
