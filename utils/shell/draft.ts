import { useIsFocused } from 'expo-router';
import { useEffect } from 'react';

/** Of the page in front. */
let drafts = 0;

function keepDraft() {
  drafts++;
  return () => void drafts--;
}

export const hasDraft = () => drafts > 0;

/**
 * What the student has typed on this page and no server has yet, while `begun`. When their session ends meanwhile, the
 * page waits below the one for signing in instead of giving way to it.
 */
export function useDraft(begun: boolean) {
  const isFocused = useIsFocused();
  useEffect(() => (begun && isFocused ? keepDraft() : undefined), [begun, isFocused]);
}
