/** Runs a task once the screen has nothing else to do, at the latest after `timeout` milliseconds. */
export function scheduleIdleTask(task: () => void, timeout = 250): { cancel: () => void } {
  if (typeof requestIdleCallback === 'function') {
    const id = requestIdleCallback(() => task(), { timeout });
    return { cancel: () => cancelIdleCallback(id) };
  }
  const id = setTimeout(task, 0);
  return { cancel: () => clearTimeout(id) };
}

/** Runs once a closing sheet or dialog is really gone, so that the next one can open. */
export function runAfterAndroidViewRemoval(callback: () => void) {
  requestAnimationFrame(() => requestAnimationFrame(callback));
}
