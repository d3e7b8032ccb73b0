import type { DayPeriod } from '@/api/schedule';
import { getBreakBetween } from './breaks';
import { convertCoursesData, type CourseEntry } from './courses';
import { DEFAULT_TIME_SLOTS } from './defaults';
import { getCourseRenderMetrics, getGridGeometry, getSlotAt } from './geometry';
import { getDefaultTimeNodes, parseTimeNodesToSlots } from './periods';

test.each<[end: string, start: string, parts: DayPeriod[], exact: string, lenient: string]>([
  ['09:35', '10:05', [], 'none', 'none'],
  ['10:59', '12:00', [], 'none', 'none'],
  ['11:00', '11:29', [], 'none', 'none'],
  ['11:00', '11:30', [], 'lunch', 'lunch'],
  ['13:30', '14:00', [], 'lunch', 'lunch'],
  ['13:31', '14:30', [], 'none', 'none'],
  ['16:00', '16:30', [], 'evening', 'evening'],
  ['19:01', '20:00', [], 'none', 'none'],
  ['08:45', '08:50', ['morning', 'afternoon'], 'lunch', 'lunch'],
  ['12:00', '14:00', ['morning', 'morning'], 'none', 'none'],
  ['12:00', '14:00', ['morning'], 'lunch', 'lunch'],
  ['11:45:00', '14:00', [], 'none', 'lunch'],
  ['1145', '14:00', [], 'none', 'none'],
])('from %s to %s, parts of the day %j: break %s, leniently read %s', (end, start, parts, exact, lenient) => {
  const upper = { start: '08:00', end, period: parts[0] };
  const lower = { start, end: '21:00', period: parts[1] };
  expect(getBreakBetween(upper, lower) ?? 'none').toBe(exact);
  expect(getBreakBetween(upper, lower, 'lenient') ?? 'none').toBe(lenient);
});

test('break rows push the rows below them down', () => {
  const grid = getGridGeometry(DEFAULT_TIME_SLOTS, { showLunchBreak: true, showMorningStudy: true });
  expect(grid.tops).toEqual([30, 90, 150, 210, 270, 390, 450, 510, 570, 630]);
  expect([20, 30, 329, 340, 390, 690].map((y) => getSlotAt(y, grid))).toEqual([undefined, 0, 4, undefined, 5, undefined]);
});

test.each<[string, Partial<CourseEntry>, slot: number, span: number, offset: number, height: number]>([
  ['across lunch', { startTime: '12:00', endTime: '13:45' }, 4, 2, 80 / 3, 118],
  ['for ten minutes', { startTime: '08:10', endTime: '08:20' }, 0, 1, 40 / 3, 18],
  ['within the lunch break', { startTime: '12:30', endTime: '13:20', startNode: 3 }, 5, 1, -60, 58],
  ['in a short break', { startTime: '09:40', endTime: '09:55' }, 2, 1, -1, 30],
  ['before the first period', { startTime: '06:30', endTime: '07:10', startNode: 3 }, 0, 1, -1, 30],
  ['in the evening', { startTime: '19:00', endTime: '20:30' }, 11, 2, 30, 88],
  ['backwards', { startTime: '10:00', endTime: '09:00', startNode: 3 }, 2, 1, 0, 58],
  ['with seconds', { startTime: '10:00:00', endTime: '11:00', startNode: 2 }, 1, 1, 0, 58],
])('a card with its own times %s', (_, times, displaySlot, displaySpan, displayTopOffset, displayHeight) => {
  const [course] = convertCoursesData([{ ownTime: true, ...times }]);
  const rows = parseTimeNodesToSlots(getDefaultTimeNodes(), [course]);
  const metrics = getCourseRenderMetrics(course, getGridGeometry(rows, { showLunchBreak: true }));
  expect(metrics).toEqual({
    displaySlot,
    displaySpan,
    displayTopOffset: expect.closeTo(displayTopOffset),
    displayHeight: expect.closeTo(displayHeight),
  });
});
