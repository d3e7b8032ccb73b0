import { Hono } from 'hono';
import { addDays, daysBetween, getWeekday1To7, parseLocalDateString, toDateText } from '@/utils/timetable/weeks';
import type { World } from '../app';
import type { Env } from '../reply';
import { dayOfTerm, THIS_WEEK } from '../term';

const WORKING_DAY = 0;
const WEEKEND = 1;
const HOLIDAY = 2;
const WORKED_WEEKEND = 3;

/** The outside service that knows every day off: real weekends, and two invented holidays around today. */
export const holidays = ({ now }: World) => {
  function typeOf(day: Date) {
    const date = toDateText(day);
    const inTerm = (week: number, weekday: number) => dayOfTerm(now(), THIS_WEEK + week, weekday);
    if (date === inTerm(-2, 5)) return { type: HOLIDAY, name: '观星节' };
    if (date === inTerm(2, 1) || date === inTerm(2, 2)) return { type: HOLIDAY, name: '渡船节' };
    if (date === inTerm(1, 6)) return { type: WORKED_WEEKEND, name: '渡船节前调休' };
    const weekday = getWeekday1To7(day);
    return { type: weekday > 5 ? WEEKEND : WORKING_DAY, name: `周${'一二三四五六日'[weekday - 1]}` };
  }
  const isDayOff = (day: Date) => [WEEKEND, HOLIDAY].includes(typeOf(day).type);

  return new Hono<Env>()
    .get('/api/holiday/info/:date{\\d{4}-\\d{2}-\\d{2}}', (c) =>
      c.json({ code: 0, type: typeOf(parseLocalDateString(c.req.param('date'))!) }),
    )
    .get('/api/holiday/next/:date{\\d{4}-\\d{2}-\\d{2}}', (c) => {
      const from = parseLocalDateString(c.req.param('date'))!;
      let day = addDays(from, 1);
      while (!isDayOff(day)) day = addDays(day, 1);
      return c.json({ code: 0, holiday: { rest: daysBetween(from, day), name: typeOf(day).name, date: toDateText(day) } });
    });
};
