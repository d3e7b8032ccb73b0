import { router } from 'expo-router';
import { currentTable } from '@/utils/timetable/current-table';
import { ensureScheduleAccess } from './access';
import { openDayAdjustment } from './adjustments';
import { openDisplaySettings } from './display-draft';
import { HeaderMenu, type MenuEntry } from './header-card';
import type { OverlayProps } from './overlays';
import { openOverlay } from './state';

export const TABLE_SETTINGS: MenuEntry = {
  icon: 'settings-outline',
  text: 'schedule.settingsThisTable',
  onPress: async () => {
    const { tableId } = currentTable.get();
    if (await ensureScheduleAccess()) router.push({ pathname: '/schedule-settings', params: { tableId } });
  },
};

export const DAY_ADJUSTMENT: MenuEntry = {
  icon: 'swap-horizontal-outline',
  text: 'schedule.adjustment.dayAdjustmentTitle',
  onPress: openDayAdjustment,
};

const ENTRIES: readonly MenuEntry[] = [
  TABLE_SETTINGS,
  { icon: 'options-outline', text: 'schedule.settings.displaySettings', onPress: openDisplaySettings },
  { icon: 'shirt-outline', text: 'schedule.skinMarket', onPress: () => router.push('/skin-store') },
  DAY_ADJUSTMENT,
  { icon: 'color-palette-outline', text: 'schedule.quickPalette', onPress: () => openOverlay({ name: 'palettes' }) },
];

export const ScheduleSettingsMenu = (props: OverlayProps<'settings'>) => <HeaderMenu {...props} entries={ENTRIES} />;
