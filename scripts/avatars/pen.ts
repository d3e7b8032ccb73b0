/** Shapes on a square of 200 by 200, of which the app shows the inscribed circle. */
export type Shape = string | readonly Shape[];

export const dot = (x: number, y: number, r: number, fill: string): Shape =>
  `<circle cx="${x}" cy="${y}" r="${r}" fill="${fill}"/>`;

export const oval = (x: number, y: number, rx: number, ry: number, fill: string, turn = 0): Shape =>
  `<ellipse cx="${x}" cy="${y}" rx="${rx}" ry="${ry}" fill="${fill}" transform="rotate(${turn} ${x} ${y})"/>`;

/** A box by its middle, so that it turns in place. */
export const box = (x: number, y: number, w: number, h: number, r: number, fill: string, turn = 0): Shape =>
  `<rect x="${x - w / 2}" y="${y - h / 2}" width="${w}" height="${h}" rx="${r}" fill="${fill}" transform="rotate(${turn} ${x} ${y})"/>`;

export const area = (d: string, fill: string): Shape => `<path d="${d}" fill="${fill}"/>`;

export const line = (d: string, color: string, width = 4): Shape =>
  `<path d="${d}" fill="none" stroke="${color}" stroke-width="${width}" stroke-linecap="round" stroke-linejoin="round"/>`;

/** The shape and its mirror image on the other side of the middle. */
export const both = (...shapes: Shape[]): Shape => [
  shapes,
  `<g transform="matrix(-1 0 0 1 200 0)">`,
  shapes,
  '</g>',
];

type Placing = { x?: number; y?: number; turn?: number; size?: number };

/** Moves the middle of a drawing by `x` and `y`, turned and scaled about the middle of the picture. */
export const place = ({ x = 0, y = 0, turn = 0, size = 1 }: Placing, ...shapes: Shape[]): Shape => [
  `<g transform="translate(${100 + x} ${100 + y}) rotate(${turn}) scale(${size}) translate(-100 -100)">`,
  shapes,
  '</g>',
];

let clips = 0;

/** Shows of `shapes` only what lies inside the outline `d`: shades, stripes, patches. */
export const inside = (d: string, ...shapes: Shape[]): Shape => {
  const id = `clip${clips++}`;
  return [`<clipPath id="${id}"><path d="${d}"/></clipPath><g clip-path="url(#${id})">`, shapes, '</g>'];
};

export const backdrop = (fill: string): Shape => `<rect width="200" height="200" fill="${fill}"/>`;

export const INK = '#2B2A3A';

export type Eyes = 'dots' | 'happy' | 'sleepy' | 'wide' | 'wink' | 'bored' | 'cross';
export type Mouth = 'smile' | 'laugh' | 'flat' | 'cat' | 'frown' | 'oh' | 'smirk' | 'none';

type Face = { x?: number; y: number; gap?: number; eyes?: Eyes; mouth?: Mouth; drop?: number; cheeks?: string; ink?: string };

/** `gap` is the distance of each eye from the middle, `drop` that of the mouth below the eyes. */
export function face({ x = 100, y, gap = 16, eyes = 'dots', mouth = 'smile', drop = 16, cheeks, ink = INK }: Face): Shape {
  const eye = (side: -1 | 1): Shape => {
    const ex = x + side * gap;
    switch (eyes) {
      case 'dots':
        return [oval(ex, y, 4.2, 5, ink), dot(ex + 1.4, y - 1.8, 1.4, '#fff')];
      case 'happy':
        return line(`M${ex - 6} ${y + 2} q6 -8 12 0`, ink);
      case 'sleepy':
        return line(`M${ex - 6} ${y - 1} q6 6 12 0`, ink);
      case 'wide':
        return [dot(ex, y, 8.5, '#fff'), dot(ex, y, 5, ink), dot(ex + 1.8, y - 2, 1.7, '#fff')];
      case 'wink':
        return side < 0 ? [oval(ex, y, 4.2, 5, ink), dot(ex + 1.4, y - 1.8, 1.4, '#fff')] : line(`M${ex - 6} ${y + 2} q6 -7 12 0`, ink);
      case 'bored':
        return [area(`M${ex - 8} ${y - 1} h16 a8 8 0 0 1 -16 0z`, '#fff'), area(`M${ex - 4} ${y - 1} h8 a4 5 0 0 1 -8 0z`, ink), line(`M${ex - 8} ${y - 1.5} h16`, ink, 3.4)];
      case 'cross':
        return [oval(ex, y + 1, 4.2, 5, ink), line(`M${ex - side * 6} ${y - 7} L${ex + side * 7} ${y - 12}`, ink)];
    }
  };
  const my = y + drop;
  const mouths: Record<Mouth, Shape> = {
    smile: line(`M${x - 7} ${my - 2} q7 8 14 0`, ink),
    laugh: [area(`M${x - 10} ${my - 3} h20 a10 11 0 0 1 -20 0z`, ink), area(`M${x - 6} ${my + 5} q6 -5 12 0 q-6 6 -12 0z`, '#FF7A7A')],
    flat: line(`M${x - 7} ${my} h14`, ink),
    cat: line(`M${x - 9} ${my - 1} q4.5 6 9 0 q4.5 6 9 0`, ink, 3.4),
    frown: line(`M${x - 7} ${my + 3} q7 -7 14 0`, ink),
    oh: oval(x, my + 1, 4.5, 5.5, ink),
    smirk: line(`M${x - 6} ${my + 1} q7 3 13 -4`, ink),
    none: [],
  };
  return [eye(-1), eye(1), mouths[mouth], cheeks ? [-1, 1].map((side) => oval(x + side * (gap + 10), y + 10, 6.5, 4.5, cheeks)) : []];
}

/** Numbers from 0 to 1 that are the same for the same seed on every machine. */
export function dice(seed: string): () => number {
  let state = [...seed].reduce((sum, letter) => Math.imul(sum ^ letter.charCodeAt(0), 16777619), 2166136261);
  return () => {
    state = (state + 0x6d2b79f5) | 0;
    let mixed = Math.imul(state ^ (state >>> 15), 1 | state);
    mixed = (mixed + Math.imul(mixed ^ (mixed >>> 7), 61 | mixed)) ^ mixed;
    return ((mixed ^ (mixed >>> 14)) >>> 0) / 4294967296;
  };
}

type Drawn = (x: number, y: number, roll: () => number) => Shape;

/** Throws `count` small things over the picture, none closer than `apart` to another. */
export function scatter(roll: () => number, count: number, apart: number, draw: Drawn): Shape {
  const spots: [number, number][] = [];
  for (let tries = 0; spots.length < count && tries < 500; tries++) {
    const spot: [number, number] = [Math.round(roll() * 200), Math.round(roll() * 200)];
    if (spots.every(([x, y]) => Math.hypot(x - spot[0], y - spot[1]) >= apart)) spots.push(spot);
  }
  return spots.map(([x, y]) => draw(x, y, roll));
}

const joined = (shape: Shape): string => (typeof shape === 'string' ? shape : shape.map(joined).join(''));

/** `view` names the part of the plane that is shown: its corner and its size. */
export const svg = (shape: Shape, [x, y, width, height] = [0, 0, 200, 200]): string =>
  `<svg xmlns="http://www.w3.org/2000/svg" viewBox="${x} ${y} ${width} ${height}" width="${width}" height="${height}">${joined(shape)}</svg>`;
