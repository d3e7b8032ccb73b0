import type { TimeSlot } from './periods';

/**
 * How odd clock texts are read. Cards are placed by exact texts ("08:05"); the drawn rows also take "08:05:00" and
 * "8:5", and read a text without a colon as midnight.
 */
export type ClockReading = 'exact' | 'lenient';

/** "08:05", as every clock time is written and sent. */
export const isClockTime = (text: unknown): text is string =>
  typeof text === 'string' && /^([01]\d|2[0-3]):[0-5]\d$/.test(text);

/** Minutes since midnight; `NaN` when the text can't be read. */
export function clockMinutes(text: string | null | undefined, reading: ClockReading = 'exact'): number {
  if (reading === 'lenient') {
    const [hours, minutes] = (text ?? '').split(':');
    return minutes === undefined ? 0 : parseInt(hours, 10) * 60 + parseInt(minutes, 10);
  }
  const clock = /^(\d{1,2}):(\d{2})$/.exec(text ?? '');
  return clock ? Number(clock[1]) * 60 + Number(clock[2]) : NaN;
}

export type Break = 'lunch' | 'evening';

const SHORTEST_BREAK = 30;

/** Whether the midday break lies between two rows that follow each other. */
export const isLunchBreakTransition = (...rows: Parameters<typeof getBreakBetween>): boolean =>
  getBreakBetween(...rows) === 'lunch';

/** Whether the break before the evening classes lies there. */
export const isEveningStudyTransition = (...rows: Parameters<typeof getBreakBetween>): boolean =>
  getBreakBetween(...rows) === 'evening';

/** The break between two rows that follow each other. The parts of the day decide, where both rows name theirs. */
export function getBreakBetween(
  upper: TimeSlot | undefined,
  lower: TimeSlot | undefined,
  reading: ClockReading = 'exact',
): Break | undefined {
  if (!upper || !lower) return undefined;
  if (upper.period && lower.period) {
    if (upper.period === 'morning' && lower.period === 'afternoon') return 'lunch';
    return upper.period === 'afternoon' && lower.period === 'evening' ? 'evening' : undefined;
  }
  if (!upper.end || !lower.start) return undefined;
  const end = clockMinutes(upper.end, reading);
  if (!(clockMinutes(lower.start, reading) - end >= SHORTEST_BREAK)) return undefined;
  if (end >= 11 * 60 && end <= 13.5 * 60) return 'lunch';
  return end >= 16 * 60 && end <= 19 * 60 ? 'evening' : undefined;
}
