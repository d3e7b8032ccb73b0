import { readTimetable } from '@/utils/schedule-storage';
import type { DisplaySettings } from './display-settings';
import { saveSettings } from './unsent';

/** The settings with which classes on these days are seen: 1 Monday to 7 Sunday. */
export const weekendWith = (days: readonly number[]): Partial<Pick<DisplaySettings, 'showSat' | 'showSun'>> => ({
  ...(days.includes(6) && { showSat: true }),
  ...(days.includes(7) && { showSun: true }),
});

/** A weekend day that was hidden until now is seen again once a class was put there. */
export async function showDays(tableId: string, days: readonly number[]): Promise<void> {
  const { showSat, showSun } = (await readTimetable(tableId))?.scheduleConfig ?? {};
  const hidden = days.filter((day) => (day === 6 && showSat === false) || (day === 7 && showSun === false));
  if (hidden.length === 0) return;
  await saveSettings(tableId, weekendWith(hidden)).catch((error) => console.warn('A weekend day stays hidden:', error));
}
