import type { Texts } from '../texts';

export const time = {
  justNow: 'Just now',
  minutesAgo: '{minutes} min ago',
  hoursAgo: '{hours} hours ago',
  daysAgo: '{days} days ago',
  yesterday: 'Yesterday',
  year: 'year',
  month: 'month',
  day: 'day',
  hour: 'hour',
  minute: 'minute',
  second: 'second',
} satisfies Texts['time'];
