/** @jest-environment jsdom */
import { act } from 'react';
import { createRoot } from 'react-dom/client';
import { useCountdown } from './use-countdown';

Object.assign(globalThis, { IS_REACT_ACT_ENVIRONMENT: true });

test('the minute goes on while the student reads their mail, and a clock that is set back makes no hour of it', async () => {
  jest.useFakeTimers();
  let countdown!: ReturnType<typeof useCountdown>;
  function Screen() {
    countdown = useCountdown();
    return null;
  }
  await act(async () => createRoot(document.createElement('div')).render(<Screen />));
  await act(async () => countdown[1]());
  const pass = (seconds: number) => act(async () => jest.advanceTimersByTime(seconds * 1000));

  await pass(2);
  expect(countdown[0]).toBe(58);
  // A phone stops the timers of an app that isn't seen.
  jest.setSystemTime(Date.now() + 40_000);
  await pass(1);
  expect(countdown[0]).toBe(17);
  await pass(17);
  expect(countdown[0]).toBe(0);

  // The network puts a fast clock right.
  await act(async () => countdown[1]());
  jest.setSystemTime(Date.now() - 3_600_000);
  await pass(1);
  expect(countdown[0]).toBe(0);
});
