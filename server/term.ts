import { getTerm } from '@/utils/timetable/terms';
import { getThisWeekMonday, toDateText } from '@/utils/timetable/weeks';

/** Today lies in this week of every term that the server makes up. */
export const THIS_WEEK = 9;

/** A day of the made-up term: 1 Monday to 7 Sunday. */
export function dayOfTerm(today: Date, week: number, day: number): string {
  const monday = getThisWeekMonday(1, today);
  const days = (week - THIS_WEEK) * 7 + day - 1;
  return toDateText(new Date(monday.getFullYear(), monday.getMonth(), monday.getDate() + days));
}

export function termAround(today: Date) {
  const { schoolYear, term } = getTerm(today);
  return {
    schoolYear,
    semester: `${schoolYear}学年第${term === 1 ? '一' : '二'}学期`,
    startDate: dayOfTerm(today, 1, 1),
    maxWeek: 18,
  };
}
