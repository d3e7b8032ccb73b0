import type { UserSettings } from '@/utils/timetable/display-settings';
import type { LiveColor, ShownWeekLook } from './grid';

/** Phones have the colour itself in each style. */
export const liveColor = (_name: LiveColor, color: string): string => color;

/** On phones, another colour draws the week in sight anew. */
export const getShownWeekLook = (settings: UserSettings, _settled: UserSettings): ShownWeekLook => ({ drawn: settings });
