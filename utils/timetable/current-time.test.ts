import { getCurrentTimeOffset } from './current-time';
import { DEFAULT_TIME_SLOTS } from './defaults';
import { getGridGeometry, type GridOptions } from './geometry';

const minuteOf = (clock: string) => Number(clock.slice(0, 2)) * 60 + Number(clock.slice(3));

const morning = { start: '07:20', end: '07:50' };

test.each<[string, GridOptions, number | undefined]>([
  ['07:55', {}, undefined],
  ['08:20', {}, 26.67],
  // Between two periods the line rests on their boundary, or moves through the break row.
  ['08:47', {}, 60],
  ['12:50', {}, 300],
  ['12:50', { showLunchBreak: true }, 325],
  ['13:30', { showLunchBreak: true }, 366.67],
  ['17:31', {}, undefined],
  ['07:35', { showMorningStudy: true }, 15],
  ['07:55', { showMorningStudy: true }, undefined],
  ['08:00', { showMorningStudy: true }, 30],
])('at %s with %p the time line lies at %p', (clock, options, offset) => {
  const grid = getGridGeometry([...DEFAULT_TIME_SLOTS, { start: '', end: '', isEmpty: true }], options);
  const found = getCurrentTimeOffset(minuteOf(clock), grid, options.showMorningStudy ? morning : undefined);
  if (offset === undefined) expect(found).toBeUndefined();
  else expect(found).toBeCloseTo(offset, 1);
});
