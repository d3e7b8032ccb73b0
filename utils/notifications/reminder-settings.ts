import { isClockTime } from '@/utils/timetable/breaks';

/** What the server reminds a student of: one record for the whole account. */
export interface ReminderSettings {
  /** Before each class. */
  enableReminder: boolean;
  reminderMinutes: number;
  /** The next day's classes, the evening before. */
  enableTomorrowReminder: boolean;
  /** "20:00" */
  tomorrowReminderTime: string;
}

export const REMINDER_MINUTE_OPTIONS = [5, 10, 15, 20, 30] as const;
export const DEFAULT_TOMORROW_REMINDER_TIME = '20:00';

export const DEFAULT_REMINDER_SETTINGS: ReminderSettings = {
  enableReminder: true,
  reminderMinutes: 10,
  enableTomorrowReminder: false,
  tomorrowReminderTime: DEFAULT_TOMORROW_REMINDER_TIME,
};

type Kept = { [Field in keyof ReminderSettings]?: ReminderSettings[Field] | null };

/** The choices of a table's settings; the usual ones where it says nothing. */
export const readReminderSettings = (kept: Kept): ReminderSettings => ({
  enableReminder: kept.enableReminder === undefined ? DEFAULT_REMINDER_SETTINGS.enableReminder : !!kept.enableReminder,
  reminderMinutes: kept.reminderMinutes ?? DEFAULT_REMINDER_SETTINGS.reminderMinutes,
  enableTomorrowReminder: kept.enableTomorrowReminder ?? DEFAULT_REMINDER_SETTINGS.enableTomorrowReminder,
  tomorrowReminderTime: isClockTime(kept.tomorrowReminderTime) ? kept.tomorrowReminderTime : DEFAULT_TOMORROW_REMINDER_TIME,
});
