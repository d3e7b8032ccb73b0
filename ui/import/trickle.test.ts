import { createTrickle } from './trickle';

const upTo = (count: number) => Array.from({ length: count }, (_, at) => at + 1);

function start() {
  jest.useFakeTimers();
  let shown: number[] = [];
  const trickle = createTrickle<number>((rows) => (shown = rows));
  return { ...trickle, shown: () => shown, beats: (count: number) => jest.advanceTimersByTime(count * 140) };
}

test('rows come one by one, a new arrival at once', () => {
  const { take, shown, beats } = start();
  take(upTo(5));
  expect(shown()).toEqual([1]);
  beats(1);
  expect(shown()).toEqual([1, 2]);
  take(upTo(8));
  expect(shown()).toEqual([1, 2, 3]);
  beats(9);
  expect(shown()).toEqual(upTo(8));
});

test('twenty rows are enough', () => {
  const { take, shown, beats } = start();
  take(upTo(35));
  beats(40);
  take(upTo(40));
  beats(40);
  expect(shown()).toEqual(upTo(20));
});

test('a shorter list, and a new opening, start over', () => {
  const { take, reset, shown, beats } = start();
  take(upTo(3));
  take([7]);
  expect(shown()).toEqual([7]);
  take([7, 8, 9]);
  reset();
  beats(5);
  expect(shown()).toEqual([]);
  take([4]);
  expect(shown()).toEqual([4]);
});
