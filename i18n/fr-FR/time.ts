import type { Texts } from '../texts';

export const time = {
  justNow: "À l'instant",
  minutesAgo: 'Il y a {minutes} min',
  hoursAgo: 'Il y a {hours} h',
  daysAgo: 'Il y a {days} j',
  yesterday: 'Hier',
  /** Follows the year in which a student enrolled. */
  year: 'année',
  month: 'm ',
  day: 'j',
  hour: 'h',
  minute: 'min',
  second: 's',
} satisfies Texts['time'];
