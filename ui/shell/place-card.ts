export interface Size {
  width: number;
  height: number;
}

export interface Frame extends Size {
  x: number;
  y: number;
}

const GAP = 8;
const EDGE = 16;
/** Keeps the arrow off the card's round corners. */
const CORNER = 24;

const within = (value: number, least: number, most: number) => Math.max(least, Math.min(value, most));

/**
 * Puts a card beside its target: on the wanted side, on the other one when only that has room, and
 * always whole on the screen. `arrow` is where the card points from; nothing when it had to cover
 * the target.
 */
export function placeCard(target: Frame, card: Size, screen: Size, wanted: 'top' | 'bottom') {
  const tops = { top: target.y - GAP - card.height, bottom: target.y + target.height + GAP };
  const lowest = screen.height - EDGE - card.height;
  const fits = (side: 'top' | 'bottom') => tops[side] >= EDGE && tops[side] <= lowest;
  const side = [wanted, wanted === 'top' ? 'bottom' : 'top'].find((each) => fits(each as 'top')) as
    | 'top'
    | 'bottom'
    | undefined;

  const centre = target.x + target.width / 2;
  const left = within(centre - card.width / 2, EDGE, screen.width - EDGE - card.width);
  return {
    left,
    top: side ? tops[side] : within(tops[wanted], EDGE, lowest),
    arrow: side && { side, left: within(centre - left, CORNER, card.width - CORNER) },
  };
}
