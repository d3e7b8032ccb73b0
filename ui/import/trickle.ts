export const STREAM_MODAL_MAX_COURSES = 20;
const STREAM_MODAL_ROW_INTERVAL_MS = 140;

/** Lets rows in one by one, however many arrive at once, so that the eye can follow. */
export function createTrickle<Row>(show: (rows: Row[]) => void) {
  let rows: Row[] = [];
  let waiting: Row[] = [];
  let taken = 0;
  let beat: ReturnType<typeof setTimeout> | undefined;

  function step() {
    clearTimeout(beat);
    const [next, ...rest] = waiting;
    if (next === undefined) return;
    waiting = rest;
    rows = [...rows, next];
    show(rows);
    beat = setTimeout(step, STREAM_MODAL_ROW_INTERVAL_MS);
  }

  function reset() {
    clearTimeout(beat);
    waiting = [];
    taken = 0;
    if (rows.length) show((rows = []));
  }

  return {
    reset,
    /** The whole list so far. A shorter one than before is a new one. */
    take(list: readonly Row[]) {
      if (list.length < taken) reset();
      if (list.length === taken) return;
      const room = Math.max(0, STREAM_MODAL_MAX_COURSES - rows.length - waiting.length);
      waiting = [...waiting, ...list.slice(taken, taken + room)];
      taken = list.length;
      step();
    },
  };
}
