/** Numbers the runs of a load, so that a late answer can't replace a newer one. */
export function createRuns() {
  let newest = 0;
  return {
    start() {
      const number = ++newest;
      const isCurrent = () => number === newest;
      return {
        isCurrent,
        /** Hands an answer on only while the run is current: the steps of an older one simply never go on. */
        still: <Answer>(answer: Promise<Answer>) =>
          new Promise<Answer>((resolve, reject) => {
            answer.then(
              (value) => isCurrent() && resolve(value),
              (error) => isCurrent() && reject(error),
            );
          }),
      };
    },
    /** From here on no run is current, until the next one starts. */
    stop() {
      newest++;
    },
  };
}

export type Run = ReturnType<ReturnType<typeof createRuns>['start']>;
