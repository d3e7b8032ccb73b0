import type { UserSettings } from '@/utils/timetable/display-settings';
import type { LiveColor, ShownWeekLook } from './grid';

const NAMES: readonly string[] = ['courseTextColor', 'headerTextColor', 'tableDashedLineColor'] satisfies LiveColor[];

/** A colour that the element around the week can replace. */
export const liveColor = (name: LiveColor, color: string): string => `var(--${name}, ${color})`;

/**
 * A colour that is being tried out shows on the week in sight without drawing it: the element around it says the new
 * colour. What else depends on colours, such as shadows, follows once the finger rests.
 */
export function getShownWeekLook(settings: UserSettings, settled: UserSettings): ShownWeekLook {
  const changed = (Object.keys(settings) as (keyof UserSettings)[]).filter((key) => settings[key] !== settled[key]);
  if (!changed.every((key) => NAMES.includes(key) && settings[key])) return { drawn: settings };
  return { drawn: settled, style: Object.fromEntries(changed.map((key) => [`--${key}`, settings[key]])) };
}
