import { type ImpactFeedbackStyle, impactAsync, selectionAsync } from 'expo-haptics';
import { stored } from '@/utils/storage/stored';

/** Known after the first read; from then on no tick waits for the store. */
let enabled: boolean | undefined;
let changes = 0;

/** On until the student turns it off. */
export async function isHapticFeedbackEnabled(): Promise<boolean> {
  if (enabled !== undefined) return enabled;
  const choice = await stored.hapticFeedback.get().catch(() => null);
  // A change made meanwhile is newer than what the store said.
  enabled ??= choice !== '0';
  return enabled;
}

/** Holds at once. Fails when it can't be kept, and then the former choice holds again. */
export async function setHapticFeedbackEnabled(choice: boolean): Promise<void> {
  const former = enabled;
  const change = ++changes;
  enabled = choice;
  try {
    await stored.hapticFeedback.set(choice ? '1' : '0');
  } catch (error) {
    if (change === changes) enabled = former;
    throw error;
  }
}

/** A phone that can't tick is no reason to fail. */
async function feel(haptic: () => Promise<void>) {
  if (await isHapticFeedbackEnabled()) await haptic().catch(() => {});
}

export const triggerSelectionHaptic = () => feel(selectionAsync);
export const triggerImpactHaptic = (style: ImpactFeedbackStyle) => feel(() => impactAsync(style));
