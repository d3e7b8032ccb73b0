import type { Texts } from '../texts';

export const time = {
  justNow: 'Just now',
  minutesAgo: '{minutes} 分鐘前',
  hoursAgo: '{hours} 小時前',
  daysAgo: '{days} 天前',
  yesterday: 'Yesterday',
  year: '年',
  month: '月',
  day: '日',
  hour: 'hour',
  minute: 'minute',
  second: 'second',
} satisfies Texts['time'];
