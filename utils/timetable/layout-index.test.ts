import { convertCoursesData, type CourseEntry, type DisplayCourse } from './courses';
import { DEFAULT_TIME_SLOTS } from './defaults';
import { keepUnchanged } from './keep-unchanged';
import { buildCourseLayoutIndex, type CourseLayoutIndex } from './layout-index';
import { getWeekDaysFromStartDate } from './weeks';

const days = getWeekDaysFromStartDate(new Date(2025, 8, 1));

/** A Monday course that fills the periods from `startNode` on. */
const card = (id: string, startNode: number, step: number, more: Partial<CourseEntry> = {}) => ({
  id,
  day: 1,
  startNode,
  step,
  ...more,
});

const layOut = (cards: Partial<CourseEntry>[], showLunchBreak = false): CourseLayoutIndex =>
  buildCourseLayoutIndex(convertCoursesData(cards), 1, days, 'all', DEFAULT_TIME_SLOTS, showLunchBreak);

/** What a student sees and touches: card, row, offset in the row, height; touch-only parts in brackets. */
const seen = (index: CourseLayoutIndex) =>
  [...index].flatMap(([key, segments]) =>
    segments.map(({ course, isStartSlot, renderTopOffset, renderHeight }) => {
      const text = `${course.id} row ${key.split(':')[1]} +${Math.round(renderTopOffset)} ${Math.round(renderHeight)} high`;
      return isStartSlot ? text : `(${text})`;
    }),
  );

const start = (index: CourseLayoutIndex, id: string) =>
  [...index.values()].flat().find(({ course, isStartSlot }) => isStartSlot && course.id === id);

const otherWeek = { startWeek: 2, endWeek: 2 };

test.each([
  [
    'a card over two periods',
    [card('a', 1, 2)],
    ['a row 0 +1 118 high', '(a row 1 +0 59 high)'],
  ],
  [
    'a later card is cut by an earlier one',
    [card('a', 1, 2), card('b', 2, 2)],
    ['a row 0 +1 118 high', '(a row 1 +0 59 high)', 'b row 1 +59 60 high', '(b row 2 +0 59 high)'],
  ],
  [
    'a card of another week keeps a gap from this week',
    [card('c', 2, 2, otherWeek), card('a', 1, 2)],
    ['a row 0 +1 118 high', '(a row 1 +0 59 high)', 'c row 2 +0 59 high'],
  ],
  [
    'a moved class counts for the week of its day, also in a table that can’t tell which week that is',
    [card('moved', 1, 2, { specificDate: '2025-09-01', ...otherWeek }), card('b', 2, 2)],
    ['moved row 0 +1 118 high', '(moved row 1 +0 59 high)', 'b row 1 +59 60 high', '(b row 2 +0 59 high)'],
  ],
  ['a covered card has no place', [card('b', 2, 1, otherWeek), card('a', 2, 1)], ['a row 1 +1 58 high']],
  ['a card below the last row', [card('a', 12, 2)], ['a row 11 +1 118 high']],
])('%s', (_, cards, places) => {
  expect(seen(layOut(cards))).toEqual(places);
});

test('a break row stretches the cards across it', () => {
  const lunch = [card('a', 5, 2), card('own', 1, 1, { day: 2, ownTime: true, startTime: '12:00', endTime: '13:45' })];
  expect(seen(layOut(lunch, true))).toEqual([
    'a row 4 +1 178 high',
    '(a row 5 +0 59 high)',
    'own row 4 +28 118 high',
    '(own row 5 +0 26 high)',
  ]);
  expect(seen(layOut(lunch))[0]).toBe('a row 4 +1 118 high');
});

test('the first card of a chain counts the cards that overlap it', () => {
  const index = layOut([card('a', 1, 2), card('b', 2, 2), card('c', 3, 2), card('d', 1, 2, otherWeek)]);
  expect(start(index, 'a')).toMatchObject({
    shouldShowBadge: true,
    totalCount: 2,
    hasOverlap: true,
    flattenBottom: true,
    clipTop: false,
  });
  expect(start(index, 'a')?.allOverlappingCourses.map(({ id }) => id)).toEqual(['a', 'b', 'd']);
  expect(start(index, 'b')).toMatchObject({ shouldShowBadge: false, totalCount: 0, clipTop: true, dragTopOffset: 59 });
});

test('a class that nothing is seen of is counted by one above it', () => {
  const index = layOut([card('a', 6, 2), card('moved here', 7, 3), card('b', 8, 2)]);
  expect(start(index, 'b')).toBeUndefined();
  expect(start(index, 'moved here')?.totalCount).toBe(3);
});

test('a class beside the periods takes some room of the next one, but meets only whoever has a class then', () => {
  const own = (startTime: string, endTime: string) => ({ ownTime: true, startTime, endTime });
  const index = layOut([
    card('early', 1, 1, own('06:30', '07:10')),
    card('first', 1, 1),
    card('long', 2, 2),
    card('in its break', 3, 1, own('09:40', '09:55')),
    card('ends late', 5, 1, own('12:20', '13:20')),
    card('afternoon', 6, 1),
  ]);
  const met = ['early', 'first', 'long', 'ends late'].map((id) => start(index, id)!);
  expect(met.map(({ totalCount }) => totalCount)).toEqual([0, 0, 2, 0]);
  expect(met[2].allOverlappingCourses.map(({ id }) => id)).toEqual(['long', 'in its break']);
});

test('only the largest piece of a card carries its texts', () => {
  const index = layOut([
    card('long', 1, 4, otherWeek),
    card('short', 2, 1),
  ]);
  const pieces = [...index.values()].flat().filter(({ course, isStartSlot }) => isStartSlot && course.id === 'long');
  expect(pieces.map(({ showContent, clipTop, clipBottom }) => ({ showContent, clipTop, clipBottom }))).toEqual([
    { showContent: false, clipTop: false, clipBottom: true },
    { showContent: true, clipTop: true, clipBottom: false },
  ]);
});

test('a reload redraws only the days on which something changed', () => {
  const load = (room: string) => convertCoursesData([card('a', 1, 2), card('b', 1, 2, { day: 2, room })]);
  const build = (courses: DisplayCourse[]) =>
    buildCourseLayoutIndex(courses, 1, days, 'hidden', DEFAULT_TIME_SLOTS);
  const shown = load('B203');
  const before = build(shown);
  const after = build(keepUnchanged(shown, load('B204')));
  expect(after.get('2025-09-01:0')).toBe(before.get('2025-09-01:0'));
  expect(after.get('2025-09-02:0')?.[0].course.room).toBe('B204');
  expect(keepUnchanged(shown, load('B203'))).toBe(shown);
});
