import { useEffect, useEffectEvent } from 'react';
import { AppState } from 'react-native';

/**
 * Runs a task some time after the start and then whenever the student comes back to the app, unless it has run within
 * the last `pause` milliseconds.
 */
export function useOnReturn(task: () => unknown, firstAfter: number, pause = 0) {
  const run = useEffectEvent(task);
  useEffect(() => {
    let last = 0;
    const runAgain = () => {
      // Also when the clock was set back meanwhile.
      if (Math.abs(Date.now() - last) < pause) return;
      last = Date.now();
      run();
    };
    const timer = setTimeout(runAgain, firstAfter);
    const watch = AppState.addEventListener('change', (state) => state === 'active' && runAgain());
    return () => {
      clearTimeout(timer);
      watch.remove();
    };
  }, [firstAfter, pause]);
}
