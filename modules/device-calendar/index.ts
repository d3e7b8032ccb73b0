import {
  createEventAsync,
  EntityTypes,
  Frequency,
  getCalendarsAsync,
  requestCalendarPermissionsAsync,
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

export const addEvent = (calendarId: string, { recurrenceRule: rule, ...event }: CalendarEvent): Promise<string> =>
  createEventAsync(calendarId, {
    ...event,
    timeZone: Intl.DateTimeFormat().resolvedOptions().timeZone,
    ...(rule && {
      recurrenceRule: { ...rule, frequency: FREQUENCIES[rule.frequency], endDate: rule.endDate?.toISOString() },
    }),
  });
