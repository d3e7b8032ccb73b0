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

/** A browser would scroll the list, or the page around it, instead of letting a finger drag the row that it holds. */
export function keepFromScrolling(list: unknown, isHeld: () => boolean) {
  const stay = (event: Event) => isHeld() && event.preventDefault();
  (list as HTMLElement).addEventListener('touchmove', stay, { passive: false });
  return () => (list as HTMLElement).removeEventListener('touchmove', stay);
}
