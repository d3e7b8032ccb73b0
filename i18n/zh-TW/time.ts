import type { Texts } from '../texts';

export const time = {
  justNow: '剛剛',
  minutesAgo: '{minutes} 分鐘前',
  hoursAgo: '{hours} 小時前',
  daysAgo: '{days} 天前',
  yesterday: '昨天',
  year: '年',
  month: '月',
  day: '日',
  hour: '時',
  minute: '分',
  second: '秒',
} satisfies Texts['time'];
