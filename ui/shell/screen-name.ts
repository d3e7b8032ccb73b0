import { useEffect, useRef } from 'react';
import { AccessibilityInfo } from 'react-native';

/** A phone's screen reader notices by itself that another screen stands there, and the screen's header tells its name. */
export const useScreenName = () => {};

/** Tells whoever doesn't see it that a step gave way to the next one on the same screen. */
export function useStepName(name: string) {
  const said = useRef(name);
  useEffect(() => {
    if (said.current !== name) AccessibilityInfo.announceForAccessibility(name);
    said.current = name;
  }, [name]);
}
