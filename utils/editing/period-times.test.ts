import type { TimeNode } from '@/api/schedule';
import { USUAL_DAY } from '@/server/api/time-nodes';
import {
  addLesson,
  applyTemplate,
  buildCurrentTimeNodes,
  findProblem,
  moveLesson,
  openPeriodTimes,
  setCustomMode,
  setDuration,
  setLesson,
  setStart,
  splitTimeNodesByDayPeriod,
  toTimeTableSettings,
  type PeriodTimes,
} from './period-times';

const START = openPeriodTimes({}, 'Day');

const nodes = (...times: string[]): TimeNode[] =>
  times.map((time, index) => {
    const [startTime, endTime] = time.split('-');
    return { node: index + 1, startTime, endTime };
  });

const show = ({ lessons }: Pick<PeriodTimes, 'lessons'>) =>
  Object.values(lessons).map((period) => period.map(({ startTime, endTime }) => `${startTime}-${endTime}`).join(' '));

test('a new day follows from three starts, one length and two breaks', () => {
  expect(show(START)).toEqual([
    '08:00-08:50 09:00-09:50 10:10-11:00 11:10-12:00',
    '14:00-14:50 15:00-15:50 16:10-17:00 17:10-18:00',
    '18:30-19:20 19:30-20:20',
  ]);
  expect(show(setDuration(START, 'classDuration', 45))[2]).toBe('18:30-19:15 19:25-20:10');
});

test.each([
  [1, '09:30', '08:30'],
  [3, '11:10', '08:00'],
])('the morning moves with its lesson %i at %s', (index, time, start) => {
  const moved = moveLesson(START, 'morning', index, time);
  expect(moved.starts.morning).toBe(start);
  expect(moved.lessons.morning[index].startTime).toBe(time);
  expect(moved.lessons.afternoon).toEqual(START.lessons.afternoon);
});

test('lessons belong to a part of the day by the hour, and the lunch hour is no break', () => {
  const split = splitTimeNodesByDayPeriod(nodes('08:00-08:45', '08:55-09:40', '10:00-10:45', '11:59-12:30', '14:00-14:45', '18:00-18:45'));
  expect(Object.values(split.lessons).map(({ length }) => length)).toEqual([4, 1, 1]);
  expect(split).toMatchObject({ classDuration: 45, shortBreak: 10, longBreak: 74 });
  expect(splitTimeNodesByDayPeriod([])).toMatchObject({ classDuration: 50, shortBreak: 10, longBreak: 20 });
});

test.each([
  ['that follow a rule', nodes('08:00-08:45', '08:55-09:40', '10:00-10:45', '14:00-14:45', '14:55-15:40'), {}, false],
  ['that follow none', USUAL_DAY, {}, true],
  ['of an import, beside the figures of older ones', nodes('08:00-08:45', '08:55-09:40'), { classDuration: 60, morningStartTime: '07:00' }, false],
  ['over noon', nodes('11:00-12:00', '12:10-13:10').map((node) => ({ ...node, period: 'morning' as const })), {}, false],
])('lessons %s stay as they are when nothing is changed', (_, timeNodes, figures, isCustom) => {
  const times = openPeriodTimes({ ...figures, timeNodes }, 'Day');
  expect(times.customDurationMode).toBe(isCustom);
  expect(buildCurrentTimeNodes(times)).toMatchObject(timeNodes);
  expect(openPeriodTimes(toTimeTableSettings(times), 'Day')).toEqual(times);
});

test('times of one’s own begin with the computed ones and end with them', () => {
  const own = setLesson(setCustomMode(START, true), 'evening', 1, { endTime: '21:00' });
  expect(show(own)[2]).toBe('18:30-19:20 19:30-21:00');
  expect(show(addLesson(own, 'evening'))[2]).toBe('18:30-19:20 19:30-21:00 21:00-21:00');
  expect(setCustomMode(own, false)).toEqual(START);
  expect(show(setStart(own, 'evening', '19:00'))[2]).toBe('19:00-19:50 20:00-21:30');
  expect(show(applyTemplate(START, USUAL_DAY))[2]).toBe('19:00-19:45 19:55-20:40 20:50-21:35');
});

test.each([
  ['a usual day', START, undefined],
  ['a lesson after midnight', [3, 4, 5, 6].reduce((times) => addLesson(times, 'evening'), START), { at: 'end', lesson: 14 }],
  ['a start before midnight', moveLesson(START, 'morning', 3, '02:00'), { at: 'start', period: 'morning' }],
  ['a lesson without length', addLesson(setCustomMode(START, true), 'morning'), { at: 'length', lesson: 5 }],
])('problems of %s', (_, times, problem) => expect(findProblem(times)).toEqual(problem));
