import type { ReactNode } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';
import { makeMutable } from 'react-native-reanimated';
import { createStore } from '@/utils/shell/store';

/** A place within the days of a week. */
export interface GridPoint {
  x: number;
  y: number;
  /** How wide all days together are. */
  width: number;
}

export interface Shift {
  x: number;
  y: number;
}

/** How far the finger has carried the card that it holds. What follows it does so without a redraw. */
export const dragShift = makeMutable<Shift>({ x: 0, y: 0 });

/** For what must not come between a finger and the card that it carries. */
export const carrying = createStore({ isCarrying: false });

/** How long a finger rests on a card before it lifts it. */
export const LIFT_DELAY = 280;

/** How far a finger may stray in a tap. */
export const TAP_DISTANCE = 8;

/** On a phone, gestures go through whatever has no colour. What lies above the grid without one keeps its touches by this. */
export const UNSEEN = 'rgba(0, 0, 0, 0.004)';

export interface GridTouchProps {
  children: ReactNode;
  style: StyleProp<ViewStyle>;
  onTap: (point: GridPoint) => void;
  /** Whether a finger that rests here lifts a card; anywhere else the page stays free to scroll. A worklet. */
  canLift: (point: GridPoint) => boolean;
  onLift: (point: GridPoint) => void;
  /** Without a shift the drag was broken off. */
  onDrop: (shift?: Shift) => void;
}
