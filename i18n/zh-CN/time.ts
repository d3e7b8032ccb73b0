import type { Texts } from '../texts';

export const time = {
  justNow: '刚刚',
  minutesAgo: '{minutes}分钟前',
  hoursAgo: '{hours}小时前',
  daysAgo: '{days}天前',
  yesterday: '昨天',
  year: '年',
  month: '月',
  day: '日',
  hour: '时',
  minute: '分',
  second: '秒',
} satisfies Texts['time'];
