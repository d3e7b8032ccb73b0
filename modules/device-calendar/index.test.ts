import { addEvent } from '.';

jest.mock('.', () => jest.requireActual('./index.ts'));

/** What the phone's calendar holds: a series lasts until its last date. */
const mockSeries: { last?: string }[] = [];
let mockIsLocked = false;

jest.mock('expo-calendar/legacy', () => ({
  Frequency: { WEEKLY: 'weekly' },
  // As Android reckons it: with an end of its own, the first event of a new series is the last one, too.
  createEventAsync: async (_: string, { endDate, recurrenceRule }: { endDate: Date; recurrenceRule: { endDate?: string } }) =>
    String(mockSeries.push({ last: recurrenceRule.endDate && endDate.toISOString() }) - 1),
  updateEventAsync: async (id: string, { recurrenceRule }: { recurrenceRule: { endDate?: string } }) => {
    if (mockIsLocked) throw new Error('locked');
    mockSeries[Number(id)].last = recurrenceRule.endDate;
    return id;
  },
  deleteEventAsync: async (id: string) => {
    if (id !== '1') throw new Error('locked');
  },
}));

test('a weekly class stays in the phone’s calendar until the term ends', async () => {
  const [startDate, endDate, last] = ['2025-09-01T08:00Z', '2025-09-01T09:35Z', '2025-12-22T08:00Z'].map((at) => new Date(at));
  const recurrenceRule = { frequency: 'weekly', interval: 1, endDate: last } as const;
  const physics = { title: 'Physics', startDate, endDate, recurrenceRule };
  expect(await addEvent('own', physics)).toBe(true);
  expect(mockSeries).toEqual([{ last: last.toISOString() }]);

  // Where its end can't be set, it is taken back. Where that fails too, the student has to know.
  mockIsLocked = true;
  await expect(addEvent('own', physics)).rejects.toThrow('locked');
  expect(await addEvent('own', physics)).toBe(false);
});
