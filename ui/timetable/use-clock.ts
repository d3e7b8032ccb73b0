import { useEffect, useEffectEvent } from 'react';
import { AppState } from 'react-native';
import { useCurrentTable } from '@/utils/timetable/current-table';
import { readClock, type Clock } from '@/utils/timetable/current-time';

/** Tells the time at once and at every whole minute, as long as somebody can see the app. */
export function useClock(onTick: (clock: Clock) => void) {
  const tell = useEffectEvent(onTick);
  useEffect(() => {
    let timer: ReturnType<typeof setTimeout> | undefined;
    function tick() {
      const now = new Date();
      tell(readClock(now));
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

/** Another number in another time zone. */
export const useZone = () => useCurrentTable(() => new Date().getTimezoneOffset());
