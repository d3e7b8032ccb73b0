import type { MoveControl, Moves } from './reorder-list';

/** The screen reader's menu of a row moves it up and down. */
export const getMoveControl = ({ up, down, move }: Moves): MoveControl => ({
  accessibilityActions: [
    { name: 'up', label: up },
    { name: 'down', label: down },
  ].filter(({ label }) => label),
  onAccessibilityAction: ({ nativeEvent }) => move(nativeEvent.actionName === 'up' ? -1 : 1),
});

/** A phone does so by itself. */
export const keepFromScrolling = (_list: unknown, _isHeld: () => boolean) => {};
