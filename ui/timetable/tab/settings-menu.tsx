import { router } from 'expo-router';
import { currentTable } from '@/utils/timetable/current-table';
import { ensureScheduleAccess } from './access';
import { HeaderMenu, type MenuEntry } from './header-card';
import type { OverlayProps } from './overlays';

export const TABLE_SETTINGS: MenuEntry = {
  icon: 'settings-outline',
  text: 'schedule.settingsThisTable',
  onPress: async () => {
    const { tableId } = currentTable.get();
    if (await ensureScheduleAccess()) router.push({ pathname: '/schedule-settings', params: { tableId } });
  },
};

const ENTRIES: readonly MenuEntry[] = [
  TABLE_SETTINGS,
  { icon: 'shirt-outline', text: 'schedule.skinMarket', onPress: () => router.push('/skin-store') },
];

export const ScheduleSettingsMenu = (props: OverlayProps<'settings'>) => <HeaderMenu {...props} entries={ENTRIES} />;
