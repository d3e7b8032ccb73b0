import { router } from 'expo-router';
import { currentTable } from '@/utils/timetable/current-table';
import { ensureTableKnown } from './access';
import { HeaderMenu, type MenuEntry } from './header-card';
import type { OverlayProps } from './overlays';
import { DAY_ADJUSTMENT, TABLE_SETTINGS } from './settings-menu';
import { shareApp, shareCurrentTable } from './share';

const ENTRIES: readonly MenuEntry[] = [
  { icon: 'share-outline', text: 'schedule.shareThisTable', onPress: shareCurrentTable },
  { icon: 'heart-outline', text: 'schedule.shareCampusMiniApp', onPress: shareApp },
  { icon: 'calendar-outline', text: 'schedule.exportToICS', onPress: exportToCalendar },
  TABLE_SETTINGS,
  DAY_ADJUSTMENT,
  { icon: 'people-outline', text: 'partner.pageTitle', onPress: () => router.push('/partner/schedule') },
];

export const ScheduleShareMenu = (props: OverlayProps<'share'>) => <HeaderMenu {...props} entries={ENTRIES} />;

async function exportToCalendar() {
  if (!currentTable.get().tableId && !(await ensureTableKnown())) return;
  const { tableId, table } = currentTable.get();
  router.push({ pathname: '/export-calendar-config', params: { tableId, tableName: table.tableName || '课表' } });
}
