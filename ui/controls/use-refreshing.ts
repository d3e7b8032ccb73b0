import { useState } from 'react';

export interface Refreshing {
  onRefresh: () => unknown;
  /** For a load that says itself how long it takes; without it, the promise of `onRefresh` does. */
  loading?: boolean;
  /** False while the page mustn't be pulled. */
  enabled?: boolean;
  /** The height of the status bar, where the page begins under it: a phone turns its sign below that. */
  top?: number;
}

/** The sign of loading turns for what the student pulled down, not for what loads by itself. */
export function useRefreshing({ onRefresh, loading }: Pick<Refreshing, 'onRefresh' | 'loading'>) {
  const [isPulled, setIsPulled] = useState(false);
  const [wasLoading, setWasLoading] = useState(loading);
  if (loading !== wasLoading) {
    setWasLoading(loading);
    if (!loading) setIsPulled(false);
  }
  return {
    refreshing: isPulled && (loading ?? true),
    onRefresh: () => {
      setIsPulled(true);
      const answer = Promise.resolve(onRefresh());
      if (loading === undefined) void answer.finally(() => setIsPulled(false));
    },
  };
}
