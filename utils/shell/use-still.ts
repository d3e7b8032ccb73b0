import { useState } from 'react';

/** The value; while something is held, the one from before, so that it can't change under the finger. */
export function useStill<Value>(value: Value, isHeld: boolean): Value {
  const [still, setStill] = useState(value);
  if (!isHeld && still !== value) setStill(value);
  return isHeld ? still : value;
}
