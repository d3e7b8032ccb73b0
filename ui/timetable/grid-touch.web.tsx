import { useEffect, useEffectEvent, useRef, type MouseEvent } from 'react';
import { View } from 'react-native';
import { dragShift, LIFT_DELAY, TAP_DISTANCE, type GridPoint, type GridTouchProps, type Shift } from './drag';

/** The same for fingers and mice in the browser, where the cards themselves answer to a click. */
export function GridTouch({ children, style, onTap, canLift, onLift, onDrop }: GridTouchProps) {
  const grid = useRef<View & HTMLElement>(null);

  const mayLift = useEffectEvent(canLift);
  const lift = useEffectEvent(onLift);
  const drop = useEffectEvent(onDrop);
  useEffect(
    () =>
      followPointer(grid.current!, {
        canLift: (point) => mayLift(point),
        onLift: (point) => lift(point),
        onDrop: (shift) => drop(shift),
      }),
    [],
  );

  const tap = { onClick: (event: MouseEvent) => onTap(pointOf(event, grid.current!)) };
  return (
    <View ref={grid} style={style} {...tap}>
      {children}
    </View>
  );
}

function pointOf({ clientX, clientY }: Pick<MouseEvent, 'clientX' | 'clientY'>, grid: HTMLElement): GridPoint {
  const { left, top, width } = grid.getBoundingClientRect();
  return { x: clientX - left, y: clientY - top, width };
}

type DragHandlers = Pick<GridTouchProps, 'canLift' | 'onLift' | 'onDrop'>;

function followPointer(grid: HTMLElement, { canLift, onLift, onDrop }: DragHandlers): () => void {
  let start: PointerEvent | undefined;
  let resting: ReturnType<typeof setTimeout> | undefined;
  let isLifted = false;
  /** The browser reports a click at the end of every drag. */
  let ignoresClick = false;

  const shiftOf = (event: PointerEvent): Shift => ({
    x: event.clientX - start!.clientX,
    y: event.clientY - start!.clientY,
  });

  function end(shift?: Shift) {
    clearTimeout(resting);
    start = undefined;
    if (!isLifted) return;
    isLifted = false;
    onDrop(shift);
  }

  const listeners = {
    pointerdown(event: PointerEvent) {
      // The hand that holds the phone may touch the grid, too.
      if (!event.isPrimary) return;
      ignoresClick = false;
      const point = pointOf(event, grid);
      if (event.button !== 0 || !canLift(point)) return;
      start = event;
      resting = setTimeout(() => {
        isLifted = ignoresClick = true;
        grid.setPointerCapture(event.pointerId);
        dragShift.set({ x: 0, y: 0 });
        onLift(point);
      }, LIFT_DELAY);
    },
    pointermove(event: PointerEvent) {
      if (!start || !event.isPrimary) return;
      const shift = shiftOf(event);
      if (isLifted) dragShift.set(shift);
      else if (Math.hypot(shift.x, shift.y) > TAP_DISTANCE) end();
    },
    pointerup: (event: PointerEvent) => event.isPrimary && end(start && shiftOf(event)),
    pointercancel: (event: PointerEvent) => event.isPrimary && end(),
    /** A card that is carried keeps the page from scrolling, and from loading anew when it is let go. */
    touchmove: (event: TouchEvent) => isLifted && event.preventDefault(),
    touchend: (event: TouchEvent) => ignoresClick && event.preventDefault(),
    contextmenu(event: Event) {
      if (start) event.preventDefault();
    },
    click(event: Event) {
      if (ignoresClick) event.stopPropagation();
      ignoresClick = false;
    },
  };

  const entries = Object.entries(listeners) as [string, EventListener][];
  entries.forEach(([type, listener]) => grid.addEventListener(type, listener, { capture: true, passive: false }));
  return () => {
    clearTimeout(resting);
    entries.forEach(([type, listener]) => grid.removeEventListener(type, listener, { capture: true }));
  };
}
