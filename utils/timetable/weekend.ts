import { readTimetable } from '@/utils/schedule-storage';
import type { DisplaySettings } from './display-settings';
import { saveSettings } from './unsent';

/** The settings with which classes on these days are seen: 1 Monday to 7 Sunday. */
export const weekendWith = (days: readonly number[]): Partial<Pick<DisplaySettings, 'showSat' | 'showSun'>> => ({
  ...(days.includes(6) && { showSat: true }),
  ...(days.includes(7) && { showSun: true }),
});

/** Somebody else's settings for a table: a weekend day on which it shows classes stays in sight. */
export async function keepingDays<Settings extends Partial<DisplaySettings>>(tableId: string, settings: Settings): Promise<Settings> {
  const { scheduleConfig, courses = [] } = (await readTimetable(tableId)) ?? {};
  const { showSat, showSun } = scheduleConfig ?? {};
  const days = courses.map(({ day }) => day).filter((day) => (day === 6 ? showSat !== false : showSun !== false));
  return { ...settings, ...weekendWith(days) };
}

/** A weekend day that was hidden until now is seen again once a class was put there. */
export async function showDays(tableId: string, days: readonly number[]): Promise<void> {
  const { showSat, showSun } = (await readTimetable(tableId))?.scheduleConfig ?? {};
  const hidden = days.filter((day) => (day === 6 && showSat === false) || (day === 7 && showSun === false));
  if (hidden.length === 0) return;
  await saveSettings(tableId, weekendWith(hidden)).catch((error) => console.warn('A weekend day stays hidden:', error));
}
