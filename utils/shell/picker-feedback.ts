import { playPickerSelectionSound } from '@/modules/timetable-widgets';
import { triggerSelectionHaptic } from './haptics';

/** Closer ticks would run into each other. */
const SHORTEST_PAUSE = 32;

let lastTick = 0;

/** A short click and a tick in the hand each time a picker moves on. Spinners that tick by themselves leave out the haptic. */
export function triggerPickerSelectionFeedback({ haptic = true }: { haptic?: boolean } = {}) {
  const now = performance.now();
  if (now - lastTick < SHORTEST_PAUSE) return;
  lastTick = now;
  playPickerSelectionSound();
  if (haptic) triggerSelectionHaptic().catch(() => {});
}
