import { clockMinutes } from './breaks';
import type { GridGeometry } from './geometry';
import { toDateText } from './weeks';

export interface Clock {
  /** "2025-09-08" */
  today: string;
  /** Minutes since midnight. */
  minute: number;
}

export const readClock = (now = new Date()): Clock => ({
  today: toDateText(now),
  minute: now.getHours() * 60 + now.getMinutes(),
});

/** The morning study above the first row. */
interface MorningStudy {
  start: string;
  end: string;
}

const shareOf = (minute: number, start: number, end: number) => (minute - start) / (end - start);

/**
 * How far below the top of the grid a minute of the day lies: within a class period, within a break row, or on the
 * line between two rows. Nothing before the first period and after the last one.
 */
export function getCurrentTimeOffset(
  minute: number,
  { timeSlots, tops, rowHeight }: GridGeometry,
  morningStudy?: MorningStudy,
): number | undefined {
  if (timeSlots.length === 0) return undefined;
  const read = (clock: string) => clockMinutes(clock, 'lenient');
  if (morningStudy) {
    const start = read(morningStudy.start);
    const end = read(morningStudy.end);
    if (end > start && start <= minute && minute <= end) return shareOf(minute, start, end) * tops[0];
  }
  for (const [row, slot] of timeSlots.entries()) {
    const start = read(slot.start);
    const end = read(slot.end);
    if (end > start && start <= minute && minute <= end) return tops[row] + shareOf(minute, start, end) * rowHeight;
    const next = timeSlots[row + 1];
    if (next && end < minute && minute < read(next.start)) {
      const bottom = tops[row] + rowHeight;
      return bottom + shareOf(minute, end, read(next.start)) * (tops[row + 1] - bottom);
    }
  }
  return undefined;
}
