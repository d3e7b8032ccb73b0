import type { WeekType } from '@/api/schedule';
import {
  normalizeRemovedScheduleNodes,
  parseRemovedScheduleNodesInput,
  removeScheduleNodes,
} from './removed-nodes';

test.each([
  ['5，6 7', [5, 6, 7]],
  [' 6 , 5 ', [5, 6]],
  ['5,,6', [5, 6]],
  [' ', []],
  ['0', 'INVALID_NODE'],
  ['-1', 'INVALID_NODE'],
  ['5、6', 'INVALID_NODE'],
  ['5, 05', 'DUPLICATE_NODE'],
  ['5 5 x', 'INVALID_NODE'],
])('typed "%s"', (typed, expected) => {
  if (typeof expected === 'string') expect(() => parseRemovedScheduleNodesInput(typed)).toThrow(expected);
  else expect(parseRemovedScheduleNodesInput(typed)).toEqual(expected);
});

test('what a school suggests is cleaned', () => {
  expect(normalizeRemovedScheduleNodes([3, '5', ' 2 ', 0, -1, 2.5, 'x', 3, null])).toEqual([2, 3, 5]);
  expect(normalizeRemovedScheduleNodes('5, 6')).toEqual([]);
});

const meeting = (id: number | string, startNode: number | string, step: number | string) => ({
  id,
  startNode,
  step,
  day: 1,
  startWeek: 1,
  endWeek: 16,
  type: 0 as WeekType,
});

const times = [1, 2, 3, 4, 5, 6, 7, 8].map((node) => ({ node, startTime: `${7 + node}:00`, endTime: `${7 + node}:45` }));

test('what comes after removed periods moves up, and the received import stays as it was', () => {
  const received = {
    scheduleConfig: { timeNodes: times },
    courseList: [{ id: 1, courseName: '高等数学' }],
    courseSchedules: [],
    schedules: [meeting(1, 3, 2), meeting(1, '7', '2'), meeting(1, 9, 1), meeting(1, 8, '')],
    timeNodes: times,
  };
  const before = JSON.stringify(received);
  const { data, affectedSchedules } = removeScheduleNodes(received, [6, '5', 5, 0]);

  expect(data.schedules?.map(({ startNode }) => startNode)).toEqual([3, 5, 7, 8]);
  expect(data.courseSchedules).toEqual([]);
  expect(affectedSchedules).toBe(2);
  for (const shifted of [data.timeNodes, data.scheduleConfig?.timeNodes]) {
    expect(shifted?.map(({ node, startTime }) => `${node} ${startTime}`)).toEqual([
      '1 8:00', '2 9:00', '3 10:00', '4 11:00', '5 14:00', '6 15:00',
    ]);
  }
  expect(JSON.stringify(received)).toBe(before);
});

test.each([
  { course: { _id: '3', name: '体育' }, rule: meeting(3, 5, 3), courseName: '体育' },
  { course: { id: 4, courseName: '体育' }, rule: { ...meeting(3, 5, 3), courseName: '游泳' }, courseName: '游泳' },
])('a period with a course in it can’t go: $courseName', ({ course, rule, courseName }) => {
  const received = { courseList: [course], courseSchedules: [rule] };
  expect(() => removeScheduleNodes(received, [5, 6, 9])).toThrow(
    expect.objectContaining({ courseName, nodes: [5, 6] }),
  );
});
