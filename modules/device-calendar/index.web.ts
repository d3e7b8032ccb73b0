import type { CalendarEvent } from '@/utils/editing/ics';

/** Browsers can't reach a calendar; the student opens the file with one. */
export const hasCalendars = false;

export const askForCalendars = async (): Promise<boolean> => false;

export const getCalendars = async (): Promise<{ id: string; allowsModifications?: boolean }[]> => [];

export const addEvent = async (_calendarId: string, _event: CalendarEvent): Promise<boolean> => false;
