import { useEffect, useEffectEvent, useRef } from 'react';
import type { ViewProps } from 'react-native';
import type { WheelControl } from './wheel';

const turns: Record<string, number> = {
  ArrowUp: -1,
  ArrowDown: 1,
  PageUp: -5,
  PageDown: 5,
  Home: -Infinity,
  End: Infinity,
};

/** A notch of a mouse wheel counts 120, and quick ones are added up. A touchpad's fine steps scroll by themselves. */
function notches({ deltaY, wheelDeltaY = 0 }: WheelEvent & { wheelDeltaY?: number }): number {
  const turned = Math.abs(wheelDeltaY) / 120;
  return Number.isInteger(turned) ? Math.sign(deltaY) * Math.max(1, turned) : 0;
}

/** Arrow keys turn the focused wheel and Enter confirms; one notch of the mouse wheel turns it by one row. */
export function useWheelControl({
  label,
  valueText,
  row,
  rows: count,
  step,
  release,
  confirm,
}: WheelControl): ViewProps {
  const ref = useRef<HTMLElement>(null);

  const turnByMouse = useEffectEvent((event: WheelEvent) => {
    const rows = notches(event);
    if (!rows) return release();
    event.preventDefault();
    step(rows);
  });
  const turnByKey = useEffectEvent((event: KeyboardEvent) => {
    if (event.key === 'Enter') confirm();
    if (!Object.hasOwn(turns, event.key)) return;
    event.preventDefault();
    step(turns[event.key]);
  });

  useEffect(() => {
    const element = ref.current;
    // The first wheel of a picker can be turned at once.
    if (document.activeElement?.role !== 'spinbutton') element?.focus({ preventScroll: true });
    const onWheel = (event: WheelEvent) => turnByMouse(event);
    const onKey = (event: KeyboardEvent) => turnByKey(event);
    element?.addEventListener('wheel', onWheel, { passive: false });
    element?.addEventListener('keydown', onKey);
    return () => {
      element?.removeEventListener('wheel', onWheel);
      element?.removeEventListener('keydown', onKey);
    };
  }, []);

  return {
    ref,
    role: 'spinbutton',
    tabIndex: 0,
    'aria-label': label,
    'aria-valuetext': valueText,
    'aria-valuenow': row + 1,
    'aria-valuemin': 1,
    'aria-valuemax': count,
  } as ViewProps;
}
