/** Browsers can let a task go before all others that wait. */
declare const scheduler: { postTask?: (task: () => void, options: { priority: 'user-blocking' }) => void } | undefined;

/** Runs a task before all others that wait. */
const runNext = (task: () => void) =>
  typeof scheduler !== 'undefined' && scheduler.postTask
    ? void scheduler.postTask(task, { priority: 'user-blocking' })
    : void setTimeout(task);

/** Runs a task as soon as the next frame is painted; answers with what calls it off. */
export function afterPaint(task: () => void): () => void {
  let isCalledOff = false;
  const frame = requestAnimationFrame(() => runNext(() => !isCalledOff && task()));
  return () => {
    isCalledOff = true;
    cancelAnimationFrame(frame);
  };
}
