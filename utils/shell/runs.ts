/** Numbers the runs of a load, so that a late answer can't replace a newer one. */
export function createRuns() {
  let newest = 0;
  return {
    start() {
      const number = ++newest;
      return { isCurrent: () => number === newest };
    },
    /** From here on no run is current, until the next one starts. */
    stop() {
      newest++;
    },
  };
}
