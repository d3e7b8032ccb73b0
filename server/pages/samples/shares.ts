import { Hono } from 'hono';
import { PARSED_SCHEDULE_SOFT_COLORS } from '@/utils/timetable/defaults';
import { USUAL_DAY } from '../../api/time-nodes';
import type { World } from '../../app';
import { LESSONS } from '../../outside/practice-school/lessons';
import type { Env } from '../../reply';
import { termAround } from '../../term';

/** What friends have shared from another timetable app, by the code in their messages. */
export const SHARES = {
  '5a3f0c9e7b1d4862a0e4c6f8d2b19357': 'The practice school’s timetable',
  'e0000000000000000000000000000000': 'A share that has expired',
  'c0000000000000000000000000000000': 'A timetable without courses',
  'd0000000000000000000000000000000': 'A share with a line missing',
};

const [WHOLE, , EMPTY, CUT] = Object.keys(SHARES);

/** Stands in for the other app's own service. It answers with a status of its own, and with a timetable in five lines. */
export const shares = ({ now }: World) =>
  new Hono<Env>().get('/get', (c) => {
    const key = c.req.query('key')?.toLowerCase() ?? '';
    if (![WHOLE, EMPTY, CUT].includes(key)) return c.json({ status: 0, message: '分享已失效', data: '' });
    const lines = linesOf(key === EMPTY ? [] : LESSONS, now()).map((line) => JSON.stringify(line));
    return c.json({ status: 1, message: 'ok', data: lines.slice(0, key === CUT ? 4 : 5).join('\n') });
  });

function linesOf(lessons: typeof LESSONS, today: Date) {
  const names = [...new Set(lessons.map(({ courseName }) => courseName))];
  const { startDate, maxWeek } = termAround(today);
  return [
    {},
    // There are always 60 of them.
    Array.from({ length: 60 }, (_, place) => USUAL_DAY[place] ?? { node: place + 1, startTime: '00:00', endTime: '00:45' }),
    // Its dates have no zeros.
    { tableName: '好友的课表', startDate: startDate.split('-').map(Number).join('.'), maxWeek, nodes: USUAL_DAY.length },
    names.map((courseName, id) => ({
      id,
      courseName,
      color: PARSED_SCHEDULE_SOFT_COLORS[id % PARSED_SCHEDULE_SOFT_COLORS.length].replace('#', '#ff'),
      credit: 2,
      note: '',
    })),
    lessons.map(({ courseName, ...meeting }) => ({ ...meeting, id: names.indexOf(courseName) })),
  ];
}
