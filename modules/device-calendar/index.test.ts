import { addEvent } from '.';

jest.mock('.', () => jest.requireActual('./index.ts'));

/** What the phone's calendar holds: a series lasts until its last date. */
const mockSeries: { last?: string }[] = [];

jest.mock('expo-calendar/legacy', () => ({
  Frequency: { WEEKLY: 'weekly' },
  // As Android reckons it: with an end of its own, the first event of a new series is the last one, too.
  createEventAsync: async (_: string, { endDate, recurrenceRule }: { endDate: Date; recurrenceRule: { endDate?: string } }) =>
    String(mockSeries.push({ last: recurrenceRule.endDate && endDate.toISOString() }) - 1),
  updateEventAsync: async (id: string, { recurrenceRule }: { recurrenceRule: { endDate?: string } }) => {
    mockSeries[Number(id)].last = recurrenceRule.endDate;
    return id;
  },
}));

test('a weekly class stays in the phone’s calendar until the term ends', async () => {
  const [startDate, endDate, last] = ['2025-09-01T08:00Z', '2025-09-01T09:35Z', '2025-12-22T08:00Z'].map((at) => new Date(at));
  const recurrenceRule = { frequency: 'weekly', interval: 1, endDate: last } as const;
  await addEvent('own', { title: 'Physics', startDate, endDate, recurrenceRule });
  expect(mockSeries).toEqual([{ last: last.toISOString() }]);
});
