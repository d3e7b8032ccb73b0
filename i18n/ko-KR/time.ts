import type { Texts } from '../texts';

export const time = {
  justNow: '방금',
  minutesAgo: '{minutes}분 전',
  hoursAgo: '{hours}시간 전',
  daysAgo: '{days}일 전',
  yesterday: '어제',
  year: '년',
  month: '월',
  day: '일',
  hour: '시',
  minute: '분',
  second: '초',
} satisfies Texts['time'];
