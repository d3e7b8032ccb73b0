import { createSchoolPage } from './school-page';

beforeEach(() => jest.useFakeTimers());

const ask = (page = createSchoolPage()) => {
  let number = 0;
  const answer = page.ask((attempt) => (number = attempt));
  return { page, answer, number };
};
const RESULT = { type: 'injectionResult' as const, data: { courses: [] } };

test('a silent page is given up after 18 seconds, and its late answer is no answer to the next question', async () => {
  const { page, answer, number } = ask();
  await jest.advanceTimersByTimeAsync(17_999);
  expect(page.isWaitingFor(number)).toBe(true);
  await jest.advanceTimersByTimeAsync(1);
  expect(await answer).toBeUndefined();

  const next = ask(page);
  page.take(number, RESULT);
  expect(page.isWaitingFor(next.number)).toBe(true);
  page.take(next.number, RESULT);
  expect(await next.answer).toBe(RESULT);
});

test.each([0, 10_000])('while the student chooses in the page, it may take its time (after %d ms)', async (start) => {
  const { page, answer, number } = ask();
  if (start) await jest.advanceTimersByTimeAsync(start);
  page.waitAsLongAsItTakes();
  await jest.advanceTimersByTimeAsync(60_000);
  page.take(number, RESULT);
  expect(await answer).toBe(RESULT);
});
