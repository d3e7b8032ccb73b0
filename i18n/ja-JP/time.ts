import type { Texts } from '../texts';

export const time = {
  justNow: 'たった今',
  minutesAgo: '{minutes}分前',
  hoursAgo: '{hours}時間前',
  daysAgo: '{days}日前',
  yesterday: '昨日',
  year: '年',
  month: '月',
  day: '日',
  hour: '時',
  minute: '分',
  second: '秒',
} satisfies Texts['time'];
