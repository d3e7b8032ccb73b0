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
      const left = Math.max(0, Math.round((end - Date.now()) / 1000));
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
