import { AppState } from 'react-native';

const GRACE = 2_000;

/**
 * The answer of another app that the student was sent to. Who comes back without having decided there may get none:
 * `onReturn` tells of it, and the answer may still follow.
 */
export function whileAway<Answer>(answer: Promise<Answer>, onReturn: () => void): Promise<Answer> {
  let timer: ReturnType<typeof setTimeout> | undefined;
  const watch = AppState.addEventListener('change', (state) => {
    clearTimeout(timer);
    if (state === 'active') timer = setTimeout(onReturn, GRACE);
  });
  return answer.finally(() => {
    clearTimeout(timer);
    watch.remove();
  });
}
