import type { TimeNode } from '@/api/schedule';
import {
  courseKey,
  coursesOf,
  meetingKey,
  meetingsField,
  meetingsOf,
  type ImportCourseSchedule,
  type StandardImport,
} from './standard-import';

/** A course meets in a period that was to be removed. */
export class ScheduleNodeRemovalConflictError extends Error {
  override name = 'ScheduleNodeRemovalConflictError';

  constructor(
    readonly courseName: string,
    readonly nodes: number[],
  ) {
    super(`Course ${courseName} occupies removed nodes: ${nodes.join(', ')}`);
  }
}

const isPeriod = (value: number) => Number.isInteger(value) && value > 0;

const sortedOnce = (nodes: number[]) => [...new Set(nodes)].sort((a, b) => a - b);

/** Periods in order, each once, whatever a school or an older app version wrote down. */
export function normalizeRemovedScheduleNodes(value: unknown): number[] {
  if (!Array.isArray(value)) return [];
  const numbers = value.map((one) => (typeof one === 'number' ? one : readDigits(String(one).trim())));
  return sortedOnce(numbers.filter(isPeriod));
}

const readDigits = (text: string) => (/^[0-9]+$/.test(text) ? Number(text) : NaN);

/** What the student typed: periods with commas or spaces between them. */
export function parseRemovedScheduleNodesInput(typed: string): number[] {
  const nodes = typed.split(/[,，\s]+/).filter(Boolean).map(readDigits);
  if (!nodes.every(isPeriod)) throw new Error('INVALID_NODE');
  const sorted = sortedOnce(nodes);
  if (sorted.length < nodes.length) throw new Error('DUPLICATE_NODE');
  return sorted;
}

/** Takes empty periods out; what comes after them moves up. The given import stays as it is. */
export function removeScheduleNodes(
  timetable: StandardImport,
  nodes: unknown,
): { data: StandardImport; affectedSchedules: number } {
  const removed = normalizeRemovedScheduleNodes(nodes);
  const data = JSON.parse(JSON.stringify(timetable)) as StandardImport;
  if (removed.length === 0) return { data, affectedSchedules: 0 };

  const movedUp = (node: number) => node - removed.filter((one) => one < node).length;
  const names = new Map(coursesOf(data).map((course) => [courseKey(course), course.courseName || course.name || '']));
  let affectedSchedules = 0;

  const moveMeeting = (meeting: ImportCourseSchedule): ImportCourseSchedule => {
    const start = Number(meeting.startNode);
    const step = Number(meeting.step);
    if (!isPeriod(start) || !isPeriod(step)) return meeting;
    const occupied = removed.filter((node) => node >= start && node < start + step);
    if (occupied.length > 0) {
      const name = names.get(meetingKey(meeting)) || String(meeting.courseName ?? '');
      throw new ScheduleNodeRemovalConflictError(name, occupied);
    }
    const startNode = movedUp(start);
    if (startNode !== start) affectedSchedules++;
    return { ...meeting, startNode };
  };

  const moveTimes = (times: TimeNode[]) =>
    times
      .filter(({ node }) => !removed.includes(Number(node)))
      .map((time) => (isPeriod(Number(time.node)) ? { ...time, node: movedUp(Number(time.node)) } : time));

  data[meetingsField(data)] = meetingsOf(data).map(moveMeeting);
  if (Array.isArray(data.timeNodes)) data.timeNodes = moveTimes(data.timeNodes);
  const config = data.scheduleConfig;
  if (Array.isArray(config?.timeNodes)) config.timeNodes = moveTimes(config.timeNodes);
  return { data, affectedSchedules };
}
