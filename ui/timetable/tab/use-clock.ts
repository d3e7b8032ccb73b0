import { useEffect } from 'react';
import { AppState } from 'react-native';
import { readClock, schedule } from './state';

/** Moves the timetable's clock with every whole minute, as long as somebody can see it. */
export function useClock() {
  useEffect(() => {
    let timer: ReturnType<typeof setTimeout> | undefined;
    function tick() {
      const now = new Date();
      const { today, minute } = readClock(now);
      const shown = schedule.get();
      if (shown.minute !== minute || shown.today !== today) schedule.set({ today, minute });
      timer = setTimeout(tick, 60_000 - (now.getTime() % 60_000));
    }
    function run(state: string) {
      clearTimeout(timer);
      if (state === 'active') tick();
    }
    run('active');
    const watch = AppState.addEventListener('change', run);
    return () => {
      watch.remove();
      clearTimeout(timer);
    };
  }, []);
}
