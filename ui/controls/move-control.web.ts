import type { MoveControl, Moves } from './reorder-list';

interface KeyPress {
  key: string;
  altKey: boolean;
  preventDefault(): void;
  currentTarget: HTMLElement;
}

/** Alt and an arrow key move the focused row. */
export const getMoveControl = ({ up, down, move }: Moves) =>
  ({
    'aria-keyshortcuts': [up && 'Alt+ArrowUp', down && 'Alt+ArrowDown'].filter(Boolean).join(' '),
    onKeyDown(event: KeyPress) {
      const rows = event.key === 'ArrowUp' && up ? -1 : event.key === 'ArrowDown' && down ? 1 : undefined;
      if (!event.altKey || !rows) return;
      event.preventDefault();
      move(rows);
      // A row that is put elsewhere in the page loses the focus.
      const row = event.currentTarget;
      requestAnimationFrame(() => row.focus());
    },
  }) as MoveControl;
