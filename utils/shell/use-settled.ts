import { useEffect, useState } from 'react';

/** The value once it has stayed the same for `pause` milliseconds: a search waits for the end of typing. */
export function useSettled<Value>(value: Value, pause = 300): Value {
  const [settled, settle] = useState(value);
  useEffect(() => {
    const timer = setTimeout(() => settle(value), pause);
    return () => clearTimeout(timer);
  }, [value, pause]);
  return settled;
}
