import { useLocalSearchParams } from 'expo-router';
import { useEffect, useState } from 'react';
import { TableSettingsForm } from '@/ui/appearance/table-settings-form';
import { Screen } from '@/ui/controls/screen';
import { useLanguage } from '@/ui/providers/language';
import { loadTableSettings } from '@/utils/appearance/table-settings';
import { afterOpenForms } from '@/utils/shell/leave-question';
import { useLoad } from '@/utils/shell/use-load';

/** A table's name, calendar and look. */
export default function ScheduleSettingsScreen() {
  const { t } = useLanguage();
  const { tableId: named, anchor } = useLocalSearchParams<{ tableId?: string; anchor?: string }>();
  const [tableId, setTableId] = useState(named);
  // A link may lead here while another table is half changed.
  useEffect(() => {
    if (named && named !== tableId) afterOpenForms(() => setTableId(named));
  }, [named, tableId]);
  const settings = useLoad(() => loadTableSettings(tableId), [tableId], { needsAccount: true });
  if (!settings.data) return <Screen soft title={t('schedule.settingsTitle')} state={settings} />;
  return <TableSettingsForm key={settings.data.tableId} loaded={settings.data} startsWithStyle={anchor === 'style'} />;
}
