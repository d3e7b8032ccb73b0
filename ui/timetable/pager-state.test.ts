import { createSharedScroll } from './pager-state';

test('a week that comes to rest moves the others, and never itself under the next touch', () => {
  const scroll = createSharedScroll();
  const moves: string[] = [];
  for (const week of [4, 5, 6]) scroll.join(week, (y) => moves.push(`week ${week} to ${y}`));
  scroll.rest(5, 120);
  scroll.rest(5, 120);
  expect(moves).toEqual(['week 4 to 120', 'week 6 to 120']);
});
