import { useFocusEffect } from 'expo-router';
import { lockAsync, OrientationLock } from 'expo-screen-orientation';
import { useCallback, useState } from 'react';
import { createRuns } from '@/utils/shell/runs';

const warn = (failure: string, error: unknown) => console.warn(`[screen-orientation] ${failure}:`, error);

/** Turns the phone's screen, one turn after the other. */
export function createTurner(show: (isLandscape: boolean) => void, lock: (turn: OrientationLock) => Promise<void>) {
  const runs = createRuns();
  let turns: Promise<void> = Promise.resolve();
  let desired = false;
  let applied = false;

  function want(landscape: boolean) {
    desired = landscape;
    show(landscape);
  }
  function turn(landscape: boolean): Promise<void> {
    turns = turns
      .catch(() => {})
      .then(() => lock(landscape ? OrientationLock.LANDSCAPE : OrientationLock.PORTRAIT_UP))
      .then(() => {
        applied = landscape;
      });
    return turns;
  }

  return {
    standUpright(failure: string) {
      runs.stop();
      want(false);
      turn(false).catch((error) => warn(failure, error));
    },
    async toggle() {
      const run = runs.start();
      want(!desired);
      try {
        await turn(desired);
      } catch (error) {
        warn('Failed to change orientation', error);
        if (run.isCurrent()) want(applied);
      }
    },
  };
}

/** Lets a screen be turned to landscape by a button. Whoever leaves it finds the phone upright. */
export function useLandscapeToggle() {
  const [isLandscape, show] = useState(false);
  const [turner] = useState(() => createTurner(show, lockAsync));

  useFocusEffect(
    useCallback(() => {
      turner.standUpright('Failed to lock portrait');
      return () => turner.standUpright('Failed to restore portrait');
    }, [turner]),
  );

  return { isLandscape, toggleLandscape: turner.toggle };
}
