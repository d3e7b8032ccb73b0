import { area, box, dice, dot, line, oval, type Shape } from '../avatars/pen';

/**
 * A phone's screen is 390 by 844; the pictures are a little wider, and every phone cuts off its own part at the sides.
 * The middle stays quiet, since the classes stand there.
 */
export const VIEW: [number, number, number, number] = [-42, 0, 474.75, 844];
const [LEFT, , WIDTH, BOTTOM] = VIEW;
const RIGHT = LEFT + WIDTH;

let gradients = 0;

/** Draws with a colour that changes from the top of the shape to its end. */
function shaded(colors: string[], draw: (fill: string) => Shape): Shape {
  const id = `shade${gradients++}`;
  const stops = colors.map((color, at) => `<stop offset="${at / (colors.length - 1)}" stop-color="${color}"/>`);
  return [`<linearGradient id="${id}" x1="0" y1="0" x2="0" y2="1">`, stops, '</linearGradient>', draw(`url(#${id})`)];
}

const sky = (...colors: string[]): Shape =>
  shaded(colors, (fill) => `<rect x="${LEFT}" y="0" width="${WIDTH}" height="${BOTTOM}" fill="${fill}"/>`);

const faint = (opacity: number, ...shapes: Shape[]): Shape => [`<g opacity="${opacity}">`, shapes, '</g>'];

const moved = (x: number, y: number, turn: number, size: number, ...shapes: Shape[]): Shape => [
  `<g transform="translate(${x} ${y}) rotate(${turn}) scale(${size})">`,
  shapes,
  '</g>',
];

const times = <Item>(count: number, make: (at: number) => Item): Item[] => Array.from({ length: count }, (_, at) => make(at));

/** The outline of hills between two heights, down to the lower edge. */
function ridge(seed: string, highest: number, lowest: number, step: number): string {
  const roll = dice(seed);
  const height = () => Math.round(highest + roll() * (lowest - highest));
  let y = height();
  let d = `M${LEFT - step} ${y}`;
  for (let x = LEFT - step; x < RIGHT + step; x += step) {
    const next = height();
    d += ` C${x + step / 2} ${y} ${x + step / 2} ${next} ${x + step} ${next}`;
    y = next;
  }
  return `${d} V${BOTTOM} H${LEFT - step} Z`;
}

const hills = (seed: string, highest: number, lowest: number, step: number, ...colors: string[]): Shape =>
  shaded(colors.length > 1 ? colors : [colors[0], colors[0]], (fill) => area(ridge(seed, highest, lowest, step), fill));

function stars(seed: string, count: number, lowest: number): Shape {
  const roll = dice(seed);
  return times(count, () =>
    faint(0.35 + roll() * 0.5, dot(Math.round(LEFT + roll() * WIDTH), Math.round(roll() * lowest), 0.6 + roll() * 1.1, '#fff')),
  );
}

const mist = (): Shape => [
  sky('#d9e7f2', '#fbeee2', '#f3ddd0'),
  dot(292, 196, 44, '#fff6e4'),
  faint(0.85, hills('m0', 219, 312, 52, '#b9cbd8', '#e9e4e0')),
  faint(0.88, hills('m1', 311, 420, 46, '#9bb5c4', '#d5dde0')),
  faint(0.9, hills('m2', 428, 520, 40, '#7d9fae', '#b9ccd2')),
  faint(0.93, hills('m3', 545, 620, 36, '#5b8391', '#98b4bb')),
  hills('m4', 660, 728, 30, '#3c6471', '#6f949c'),
];

const swell = (y: number, shift: number, color: string): Shape =>
  area(`M${LEFT - 140 + shift} ${y}${' q30 -22 60 0 q30 22 60 0'.repeat(6)} V${BOTTOM} H${LEFT - 140} Z`, color);

const boat = (x: number, y: number, size: number, color: string): Shape =>
  moved(x, y, 0, size, [
    area('M0 0 L30 -34 L60 0Z M-14 0 H74 L58 24 H2Z', color),
    faint(0.07, area('M30 -34 L60 0 H30Z', '#000')),
    faint(0.05, area('M-14 0 H30 V24 H2Z', '#000')),
  ]);

const boats = (): Shape => [
  sky('#ffe9d6', '#ffd9cf', '#ffcfd0'),
  dot(84, 150, 36, '#fff3dd'),
  swell(240, 0, '#bfe0e6'),
  boat(250, 232, 0.8, '#fff'),
  swell(330, 17, '#a5d3de'),
  boat(60, 322, 0.95, '#ffb4a2'),
  swell(430, 34, '#8cc4d4'),
  swell(540, 51, '#74b4c9'),
  boat(250, 530, 1.1, '#fff'),
  swell(660, 68, '#5ea3bd'),
];

/** Houses side by side, with some of their windows lit. */
function houses(seed: string, highest: number, lowest: number, color: string): Shape {
  const roll = dice(seed);
  const row: Shape[] = [];
  for (let x = LEFT - 8; x < RIGHT; ) {
    const width = Math.round(36 + roll() * 24);
    const top = Math.round(highest + roll() * (lowest - highest));
    row.push(area(`M${x} ${top} h${width} V${BOTTOM} h${-width}Z`, color));
    for (let wx = x + 6; wx < x + width - 6; wx += 9) {
      for (let wy = top + 12; wy < BOTTOM; wy += 14) {
        if (roll() < 0.2) row.push(faint(0.2 + roll() * 0.35, box(wx + 2, wy + 3, 4, 6, 1, roll() < 0.7 ? '#ffd58a' : '#9fd4ff')));
      }
    }
    x += width + 2;
  }
  return row;
}

const city = (): Shape => [
  sky('#141a36', '#2a2f5c', '#57406f'),
  stars('city', 70, 430),
  houses('far', 360, 460, '#232a55'),
  houses('near', 440, 550, '#171c40'),
];

const train = (): Shape => [
  sky('#1a2036', '#1a2036'),
  shaded(['#1b2a52', '#39447c', '#7a5a8c'], (fill) => box(195, 330, 386, 560, 44, fill)),
  '<clipPath id="pane"><rect x="2" y="50" width="386" height="560" rx="44"/></clipPath><g clip-path="url(#pane)">',
  stars('train', 40, 330),
  dot(300, 142, 26, '#fdf3d3'),
  dot(290, 136, 24, '#24335f'),
  hills('t0', 400, 470, 70, '#3a3f73', '#4d4478'),
  hills('t1', 480, 530, 58, '#262c56'),
  times(9, (at) => faint(0.7, box(30 + ((at * 83) % 360), 508 + ((at * 29) % 70), 20 + ((at * 13) % 26), 2.4, 1.2, at % 3 ? '#ffd58a' : '#9fd4ff'))),
  line('M-20 560 C80 540 160 566 240 548 S380 556 420 546', '#151a38', 3),
  faint(0.06, area('M60 50 H150 L40 610 H-50Z M190 50 H216 L106 610 H80Z', '#fff')),
  '</g>',
  '<rect x="2" y="50" width="386" height="560" rx="44" fill="none" stroke="#2b3354" stroke-width="14"/>',
  area(`M${LEFT} 704 H${RIGHT} V${BOTTOM} H${LEFT}Z`, '#2b3354'),
  area(`M${LEFT} 704 H${RIGHT} V714 H${LEFT}Z`, '#3b4570'),
  area('M288 650 h44 l-5 54 h-34z', '#e9d9c3'),
  area('M288 650 h44 l-1 12 h-42z', '#c98f6d'),
  line('M302 640 q-6 -10 0 -18 M316 640 q6 -10 0 -20', '#8f96b8', 2.4),
];

const leaf = (x: number, y: number, turn: number, size: number, color: string, vein: string): Shape =>
  moved(x, y, turn, size, [
    area('M0 0 C46 -30 62 -96 0 -176 C-62 -96 -46 -30 0 0Z', color),
    line(`M0 10 V-160${times(5, (at) => ` M0 ${-24 - at * 25} q16 -8 ${27 - at * 3} -${24 - at * 2} M0 ${-24 - at * 25} q-16 -8 ${at * 3 - 27} -${24 - at * 2}`).join('')}`, vein, 1.6),
  ]);

const leaves = (): Shape => [
  sky('#eef6e6', '#e2f0da', '#d3e8cf'),
  leaf(-30, 150, 118, 1.3, '#b9d9b0', '#a5cb9c'),
  leaf(60, -24, 158, 1.15, '#9ccb9a', '#86ba86'),
  leaf(430, 60, -112, 1.25, '#a9d3a2', '#94c48e'),
  leaf(330, -30, -160, 0.95, '#7fb98a', '#6aa877'),
  leaf(-40, 700, 62, 1.5, '#a9d3a2', '#94c48e'),
  leaf(440, 820, -48, 1.7, '#8cc296', '#78b284'),
  leaf(40, 880, 14, 1.45, '#6fae7f', '#5c9d6d'),
  leaf(210, 900, -8, 1.05, '#8cc296', '#78b284'),
  leaf(300, 890, 16, 1.2, '#5f9f74', '#4f8f65'),
];

/** Waves as they are woven into cloth: rows of half circles, one over the other, fainter towards the top. */
const waves = (): Shape => [
  sky('#eaf4fb', '#cfe5f3', '#9cc7e2'),
  times(9, (row) =>
    faint(
      0.16 + row * 0.09,
      times(6, (column) => {
        const x = LEFT + column * 100 + (row % 2) * 50 - 20;
        const y = 560 + row * 42;
        return [
          [50, '#6ba9cd'],
          [46, '#bfdcec'],
          [34, '#6ba9cd'],
          [30, '#bfdcec'],
          [18, '#6ba9cd'],
        ].map(([r, color]) => dot(x, y, r as number, color as string));
      }),
    ),
  ),
];

const dunes = (): Shape => [
  sky('#1d1b45', '#5a3b78', '#e08a7a', '#f7c59a'),
  stars('dunes', 60, 320),
  dot(104, 150, 34, '#fdeccb'),
  faint(0.5, dot(94, 142, 6, '#ecd3a8'), dot(116, 158, 9, '#ecd3a8')),
  hills('d0', 470, 530, 130, '#c9716f', '#b45f68'),
  hills('d1', 560, 630, 110, '#9a4b63', '#7f3d5c'),
  hills('d2', 680, 750, 95, '#5f2d52', '#4a2347'),
];

const flower = (x: number, y: number, size: number, turn: number): Shape =>
  moved(x, y, turn, size, [
    times(5, (at) => [`<g transform="rotate(${at * 72})">`, oval(0, -10, 7.5, 10, at % 2 ? '#ffc4d4' : '#ffb3c8'), '</g>']),
    dot(0, 0, 4, '#fff1d6'),
    times(5, (at) => [`<g transform="rotate(${at * 72 + 36})">`, dot(0, -7, 1.3, '#e0768f'), '</g>']),
  ]);

function blossom(): Shape {
  const roll = dice('blossom');
  const spots = [[400, 66], [352, 92], [318, 74], [296, 112], [262, 98], [236, 128], [208, 112], [372, 132], [340, 152], [410, 150], [182, 136], [306, 40]];
  return [
    sky('#fff5f6', '#ffe9ee', '#ffdbe5'),
    line('M440 40 C380 84 330 88 282 104 S200 116 160 142', '#8a5a5a', 9),
    line('M350 90 C340 120 350 140 328 172 M282 104 C290 70 300 60 312 30 M228 116 C216 132 214 140 200 156', '#8a5a5a', 5),
    spots.map(([x, y]) => flower(x, y, 1 + roll() * 0.5, roll() * 72)),
    times(26, () => {
      const y = 210 + roll() * 620;
      return faint(0.45 + roll() * 0.4, oval(Math.round(LEFT + roll() * WIDTH), Math.round(y), 6, 3.6, '#ffb3c8', Math.round(roll() * 180)));
    }),
    faint(0.7, hills('b0', 760, 800, 80, '#ffc9d7')),
    hills('b1', 800, 824, 60, '#f7aec2'),
  ];
}

function rain(): Shape {
  const roll = dice('rain');
  const lights = ['#ffd9a0', '#ffb199', '#a9d6f5', '#d8c2f0'];
  return [
    sky('#33475c', '#4b6479', '#6d8292'),
    times(16, (at) => faint(0.1 + roll() * 0.16, dot(Math.round(LEFT + roll() * WIDTH), Math.round(480 + roll() * 330), 22 + roll() * 34, lights[at % 4]))),
    times(14, () => {
      const [x, y, length] = [Math.round(LEFT + roll() * WIDTH), Math.round(roll() * 700), Math.round(60 + roll() * 130)];
      return [faint(0.14, line(`M${x} ${y} q${roll() * 4 - 2} ${length / 2} 0 ${length}`, '#dcebf5', 3)), faint(0.55, oval(x, y + length + 3, 3.6, 5.4, '#dcebf5'))];
    }),
    times(90, () => faint(0.2 + roll() * 0.35, dot(Math.round(LEFT + roll() * WIDTH), Math.round(roll() * BOTTOM), 0.9 + roll() * 2.1, '#e6f1f8'))),
  ];
}

const sunflower = (x: number, y: number, size: number): Shape =>
  moved(x, y, 0, size, [
    line('M0 0 C4 60 -4 120 0 220', '#5d8a4a', 5),
    area('M0 90 C26 60 52 64 62 76 C46 100 22 104 0 98Z M0 130 C-26 100 -50 104 -60 116 C-44 140 -22 142 0 138Z', '#6f9d56'),
    times(16, (at) => [`<g transform="rotate(${at * 22.5})">`, oval(0, -27, 6.5, 14, at % 2 ? '#ffc53d' : '#ffb020'), '</g>']),
    dot(0, 0, 18, '#7a4a2a'),
    dot(0, 0, 12, '#8f5a34'),
  ]);

const field = (): Shape => [
  sky('#cfe9f7', '#eaf5ee', '#fff2cf'),
  faint(0.8, oval(70, 130, 46, 14, '#fff'), oval(98, 118, 34, 16, '#fff'), oval(320, 210, 52, 13, '#fff'), oval(292, 200, 30, 14, '#fff')),
  hills('f0', 540, 580, 120, '#cfdc9a', '#bccf86'),
  hills('f1', 610, 650, 90, '#f3d27a', '#e9bf5c'),
  times(15, (at) => sunflower(LEFT + 14 + at * 33, 694 + ((at * 37) % 30), 0.42)),
  times(8, (at) => sunflower(LEFT + 4 + at * 66, 752 + ((at * 53) % 34), 0.78)),
];

const pine = (x: number, y: number, size: number, color: string): Shape =>
  moved(x, y, 0, size, [
    box(0, 6, 6, 16, 1, '#4a4550'),
    area('M0 -92 L20 -54 H10 L28 -26 H14 L34 0 H-34 L-14 -26 H-28 L-10 -54 H-20Z', color),
    faint(0.85, area('M0 -92 L20 -54 Q10 -60 0 -54 T-20 -54Z M28 -26 Q14 -34 0 -27 T-28 -26 L-22 -34 H22Z', '#fff')),
  ]);

function snow(): Shape {
  const roll = dice('snow');
  return [
    sky('#a9c3dd', '#cfdeec', '#eef3f8'),
    area(`M${LEFT} 560 L60 330 L128 440 L214 262 L330 460 L372 400 L${RIGHT} 500 V${BOTTOM} H${LEFT}Z`, '#8ea9c4'),
    area('M60 330 L92 382 L76 374 L66 392 L52 372 L34 396Z M214 262 L262 344 L238 330 L222 356 L204 326 L176 342Z', '#fff'),
    hills('s0', 540, 580, 100, '#dbe6f0', '#e9f0f6'),
    [-20, 22, 58, 330, 366, 408].map((x, at) => pine(x, 628 + ((at * 17) % 22), 0.8, '#5b7f8c')),
    hills('s1', 640, 670, 110, '#f1f6fa', '#ffffff'),
    [-8, 52, 376, 424].map((x, at) => pine(x, 752 + ((at * 31) % 30), 1.35, '#3f6673')),
    times(80, () => faint(0.5 + roll() * 0.5, dot(Math.round(LEFT + roll() * WIDTH), Math.round(roll() * BOTTOM), 1 + roll() * 2, '#fff'))),
  ];
}

export const WALLPAPERS: Record<string, () => Shape> = {
  mist,
  boats,
  city,
  train,
  leaves,
  waves,
  dunes,
  blossom,
  rain,
  field,
  snow,
};
