import { useRef, useState } from 'react';

/**
 * Work that a press begins, and that must not begin twice: the second of two quick taps does nothing.
 *
 *     const [saving, whileSaving] = useBusy();
 *     const save = () => whileSaving(async () => { … });
 */
export function useBusy() {
  const isBusy = useRef(false);
  const [busy, setBusy] = useState(false);

  async function run(work: () => Promise<unknown>) {
    if (isBusy.current) return;
    isBusy.current = true;
    setBusy(true);
    await finish(work, () => {
      isBusy.current = false;
      setBusy(false);
    });
  }

  return [busy, run] as const;
}

/** Stands outside the hook: React Compiler leaves out hooks that hold a `finally`. */
async function finish(work: () => Promise<unknown>, end: () => void) {
  try {
    await work();
  } finally {
    end();
  }
}
