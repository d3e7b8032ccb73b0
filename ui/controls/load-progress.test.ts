import { createLoadProgress, type Bar } from './load-progress';

function follow() {
  let bar: Bar | undefined;
  const ask = jest.fn();
  const progress = createLoadProgress((now) => (bar = now), ask);
  return { progress, ask, bar: () => bar };
}

const answer = (readyState: string) => JSON.stringify({ __appWebViewLoadStatus: true, readyState });

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

test('the bar never shrinks, fills at the end and goes', () => {
  const { progress, bar } = follow();
  progress.start();
  const seen = [0.3, 0.2, 0.6].map((reached) => {
    progress.report(reached);
    return bar()?.progress;
  });
  expect(seen).toEqual([0.3, 0.3, 0.6]);

  progress.finish();
  expect(bar()).toEqual({ progress: 1, isShown: true });
  jest.advanceTimersByTime(180);
  expect(bar()).toEqual({ progress: 0, isShown: false });
});

test('a page that falls silent is asked until it says that it is complete', () => {
  const { progress, ask, bar } = follow();
  progress.start();
  progress.report(0.8);
  jest.advanceTimersByTime(1500);
  expect(progress.takeMessage(answer('interactive'))).toBe(true);
  jest.advanceTimersByTime(1500);
  expect(ask).toHaveBeenCalledTimes(2);
  expect(progress.takeMessage(answer('complete'))).toBe(true);
  jest.advanceTimersByTime(10_000);
  expect(ask).toHaveBeenCalledTimes(2);
  expect(bar()?.isShown).toBe(false);
});

test.each(['not JSON', 'null', '{"__appWebViewLoadStatus":false}'])('the message %s belongs to the screen', (message) => {
  expect(follow().progress.takeMessage(message)).toBe(false);
});
