import { useBusy } from '@/utils/shell/use-busy';

/**
 * Work that leads through another app. Its button can be pressed again once the work is done, or once the student is back
 * without an answer.
 */
export function useVisit() {
  const [busy, run] = useBusy();
  const visit = (work: (onReturn: () => void) => Promise<void>) =>
    run(() => new Promise<void>((free) => void work(free).finally(free)));
  return [busy, visit] as const;
}
