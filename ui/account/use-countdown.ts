import { useEffect, useState } from 'react';

const PAUSE = 60;

/**
 * The seconds until another code may be asked for; 0 when it may. They go by while the student reads their mail, though
 * the phone then stops the app's timers.
 */
export function useCountdown() {
  const [end, setEnd] = useState(0);
  const [seconds, setSeconds] = useState(0);

  useEffect(() => {
    if (!end) return;
    const timer = setInterval(() => {
      const rest = Math.round((end - Date.now()) / 1000);
      // A clock that was set back meanwhile would have the student wait for hours.
      const left = rest > PAUSE ? 0 : Math.max(0, rest);
      setSeconds(left);
      if (!left) clearInterval(timer);
    }, 1000);
    return () => clearInterval(timer);
  }, [end]);

  function startCountdown() {
    setSeconds(PAUSE);
    setEnd(Date.now() + PAUSE * 1000);
  }

  return [seconds, startCountdown] as const;
}
