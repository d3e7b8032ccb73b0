import { createHash } from 'node:crypto';
import { Hono } from 'hono';
import { z } from 'zod';
import type { TimeNode } from '@/api/schedule';
import { isClockTime } from '@/utils/timetable/breaks';
import type { World } from '../app';
import { bodyOf, ok, Refusal, type Env } from '../reply';
import { areaData, newId } from '../store';
import { say } from '../texts';

export const clock = z.string().refine(isClockTime);

export const timeNode = z.object({
  node: z.number().int().min(1).max(30),
  startTime: clock,
  endTime: clock,
  period: z.enum(['morning', 'afternoon', 'evening']).optional(),
});

const periods = (period: TimeNode['period'], first: number, times: string[]): TimeNode[] =>
  times.map((time, place) => {
    const [startTime, endTime] = time.split('-');
    return { node: first + place, startTime, endTime, period };
  });

/** Two classes before and two after the long break, and the evening. */
export const USUAL_DAY: TimeNode[] = [
  ...periods('morning', 1, ['08:00-08:45', '08:55-09:40', '10:00-10:45', '10:55-11:40']),
  ...periods('afternoon', 5, ['14:00-14:45', '14:55-15:40', '16:00-16:45', '16:55-17:40']),
  ...periods('evening', 9, ['19:00-19:45', '19:55-20:40', '20:50-21:35']),
];

/** Classes of an hour, as many schools outside China have them. */
export const LONG_PERIODS: TimeNode[] = [
  ...periods('morning', 1, ['08:30-09:25', '09:30-10:25', '10:40-11:35', '11:40-12:35']),
  ...periods('afternoon', 5, ['13:45-14:40', '14:45-15:40', '15:55-16:50', '16:55-17:50']),
];

export const WINTER_DAY: TimeNode[] = [
  ...periods('morning', 1, ['08:30-09:15', '09:25-10:10', '10:25-11:10', '11:20-12:05']),
  ...periods('afternoon', 5, ['13:30-14:15', '14:25-15:10', '15:25-16:10', '16:20-17:05']),
  ...periods('evening', 9, ['18:30-19:15', '19:25-20:10', '20:20-21:05']),
];

const TEMPLATES = [
  {
    name: '通用作息',
    name_i18n: say('通用作息', '一般作息', 'Usual day', '通常の時間', '평상시 시간표', 'Horaires habituels', 'Horario habitual'),
    description: '上午、下午各四节，晚上三节',
    description_i18n: say(
      '上午、下午各四节，晚上三节',
      '上午、下午各四節，晚上三節',
      'Four classes before noon, four after, three in the evening',
      '午前4コマ、午後4コマ、夜3コマ',
      '오전 4교시, 오후 4교시, 저녁 3교시',
      'Quatre cours le matin, quatre l’après-midi, trois le soir',
      'Cuatro clases por la mañana, cuatro por la tarde y tres por la noche',
    ),
    nodes: USUAL_DAY,
    is_default: true,
  },
  {
    name: '冬季作息',
    name_i18n: say('冬季作息', '冬季作息', 'Winter day', '冬の時間', '겨울 시간표', 'Horaires d’hiver', 'Horario de invierno'),
    nodes: WINTER_DAY,
    is_default: false,
  },
];

const recommendation = z.object({
  name: z.string().trim().min(1).max(100),
  description: z.string().trim().max(500).optional(),
  nodes: z.array(timeNode).min(1),
});

/** Somebody at the school looks at these before others can choose them. */
const waiting = areaData('timeNodes', {
  recommendations: [] as (z.output<typeof recommendation> & { _id: string; schoolId: string; accountId: string })[],
});

const idOf = (schoolId: string, name: string) =>
  createHash('sha256').update(`${schoolId} ${name}`).digest('hex').slice(0, 24);

/** Every school offers the same two days, each counted for itself. */
export const timeNodes = ({ store: { data } }: World) => {
  const templatesOf = (schoolId: string) =>
    TEMPLATES.map((template) => {
      const _id = idOf(schoolId, template.name);
      return { ...template, _id, usageCount: data.templateUses[_id] ?? 0 };
    });

  return new Hono<Env>()
    .get('/my-school', (c) => {
      const { school_id: schoolId } = c.get('account');
      return ok(c, schoolId ? templatesOf(schoolId) : []);
    })
    .post('/recommend', async (c) => {
      const { _id: accountId, school_id: schoolId } = c.get('account');
      const template = await bodyOf(c, recommendation);
      waiting(data).recommendations.push({ ...template, _id: newId(), schoolId, accountId });
      return ok(c, null, { message: '提交成功' });
    })
    .post('/:id/use', (c) => {
      const template = templatesOf(c.get('account').school_id).find(({ _id }) => _id === c.req.param('id'));
      if (!template) throw new Refusal(404, '时间节点不存在');
      data.templateUses[template._id] = template.usageCount + 1;
      return ok(c, null, { message: '记录使用成功' });
    });
};
