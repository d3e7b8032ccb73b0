import {
  createEventAsync,
  deleteEventAsync,
  EntityTypes,
  Frequency,
  getCalendarsAsync,
  requestCalendarPermissionsAsync,
  updateEventAsync,
} from 'expo-calendar/legacy';
import type { CalendarEvent } from '@/utils/editing/ics';

/** False in a browser. */
export const hasCalendars = true;

export const askForCalendars = async (): Promise<boolean> =>
  (await requestCalendarPermissionsAsync()).status === 'granted';

/** The phone's calendars, those of other apps included. */
export const getCalendars = async (): Promise<{ id: string; allowsModifications?: boolean }[]> =>
  getCalendarsAsync(EntityTypes.EVENT);

const FREQUENCIES = {
  daily: Frequency.DAILY,
  weekly: Frequency.WEEKLY,
  monthly: Frequency.MONTHLY,
  yearly: Frequency.YEARLY,
};

/** False for a weekly class that stays there without its end: the phone has let neither set it nor take the class back. */
export async function addEvent(calendarId: string, { recurrenceRule: rule, ...event }: CalendarEvent): Promise<boolean> {
  const details = { ...event, timeZone: Intl.DateTimeFormat().resolvedOptions().timeZone };
  if (!rule) {
    await createEventAsync(calendarId, details);
    return true;
  }

  const endless = { interval: rule.interval, frequency: FREQUENCIES[rule.frequency] };
  const id = await createEventAsync(calendarId, { ...details, recurrenceRule: endless });
  if (!rule.endDate) return true;
  // Android takes a series that is created with its end for one that is over after the first class: it soon shows no other.
  const { startDate, timeZone, alarms } = details;
  const recurrenceRule = { ...endless, endDate: rule.endDate.toISOString() };
  try {
    await updateEventAsync(id, { startDate, timeZone, alarms, recurrenceRule });
    return true;
  } catch (error) {
    const isGone = await deleteEventAsync(id).then(() => true, () => false);
    if (isGone) throw error;
    return false;
  }
}
