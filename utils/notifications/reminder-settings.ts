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

/** The choices of a stored record or of a table's settings; `others` says what it leaves open. */
export const readReminderSettings = (kept: Kept, others = DEFAULT_REMINDER_SETTINGS): ReminderSettings => ({
  enableReminder: kept.enableReminder === undefined ? others.enableReminder : !!kept.enableReminder,
  reminderMinutes: kept.reminderMinutes ?? others.reminderMinutes,
  enableTomorrowReminder: kept.enableTomorrowReminder ?? others.enableTomorrowReminder,
  tomorrowReminderTime: isClockTime(kept.tomorrowReminderTime) ? kept.tomorrowReminderTime : DEFAULT_TOMORROW_REMINDER_TIME,
});

/** Whether a record says anything of reminders; a table's settings may be all about looks. */
export const hasReminderSettings = (kept: object | null | undefined): boolean =>
  Object.keys(DEFAULT_REMINDER_SETTINGS).some((field) => (kept as Kept | undefined)?.[field as keyof Kept] !== undefined);
