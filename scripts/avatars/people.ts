/*
 * Draws people as layered SVG fragments for three settings: winter, a party and deliveries.
 * Clothes, hats and goods are ready-made shapes, and a table row combines them with skin, hair and
 * expression. `portrait` turns such a row into a figure in fixed coordinates, and the function for
 * each setting adds backdrop, surroundings and placement. Snow and confetti come from dice seeded
 * with the index, so a given index repeats the same pattern. Hats, hair and faces are fitted to
 * one head outline, so changing that outline affects them all.
 */
import { area, backdrop, both, box, dice, dot, face, inside, INK, line, oval, place, scatter, type Eyes, type Mouth, type Shape } from './pen';

/** Skin and its shade. */
const SKINS = {
  porcelain: ['#FFE3CF', '#F7C8AE'],
  peach: ['#FBD0A9', '#EDB184'],
  honey: ['#E5AE7C', '#CF9160'],
  amber: ['#BE8257', '#A26A42'],
  cocoa: ['#99664A', '#7D4F36'],
  ebony: ['#7A4E38', '#5F3A28'],
} as const;

/**
 * Two half ellipses joined by straight sides of 15. The head spans x 65 to 135 and y 90 - 36 = 54
 * to 105 + 36 = 141, the measures that hair, hats and hood are fitted to. It also clips the beard.
 */
const HEAD = 'M65 90 a35 36 0 0 1 70 0 v15 a35 36 0 0 1 -70 0z';
const FRINGE = 'M63 96 C60 64 78 49 101 49 C125 49 140 66 137 96 C131 88 127 80 124 72 C108 82 88 84 74 78 C70 84 66 90 63 96Z';

/**
 * `back` is painted before everything else and `front` over the face, so long hair can pass behind
 * the shoulders. A style may lack either or both.
 */
type Hair = { back?: (color: string) => Shape; front?: (color: string) => Shape };

/**
 * `satisfies` checks each style against `Hair` yet keeps the exact names, from which `Person`
 * takes its allowed values. A plain annotation would widen them to any string. In the braids each
 * bead moves out by 1 and narrows by 1: x 58 to 55, half width 10 to 7.
 */
const HAIR = {
  none: {},
  crop: { front: (c) => area('M63 94 C56 62 76 44 104 45 C130 46 142 64 137 94 C132 88 130 80 128 74 C112 80 92 76 84 68 C80 78 70 82 63 94Z', c) },
  quiff: { front: (c) => area('M63 94 C60 78 62 70 70 62 C70 44 98 34 124 42 C138 48 142 66 137 94 C133 86 131 80 128 74 C108 78 86 76 74 72 C68 78 66 86 63 94Z', c) },
  bob: { back: (c) => area('M54 92 C54 60 74 44 100 44 C126 44 146 60 146 92 V128 C146 142 136 146 126 146 H74 C64 146 54 142 54 128Z', c), front: (c) => area(FRINGE, c) },
  long: { back: (c) => area('M55 92 C55 58 76 43 100 43 C124 43 145 58 145 92 C145 128 152 150 158 176 H42 C48 150 55 128 55 92Z', c), front: (c) => area('M64 100 C60 62 80 48 100 48 C120 48 140 62 136 100 C128 92 112 80 104 62 C94 82 76 92 64 100Z', c) },
  bun: { back: (c) => dot(100, 36, 17, c), front: (c) => area('M63 98 C60 64 78 48 100 48 C122 48 140 64 137 98 C132 80 120 70 100 70 C80 70 68 80 63 98Z', c) },
  buns: { back: (c) => both(dot(64, 52, 16, c)), front: (c) => area(FRINGE, c) },
  tail: { back: (c) => area('M120 48 C150 30 172 54 164 84 C160 102 164 116 174 124 C152 130 138 112 140 90 C142 72 134 60 120 62Z', c), front: (c) => area('M63 98 C60 64 78 47 102 47 C126 47 140 64 137 98 C134 82 126 70 116 64 C104 78 76 80 63 98Z', c) },
  braids: { back: (c) => both([130, 144, 158, 171].map((y, i) => oval(58 - i, y, 10 - i, 9, c)), area('M60 92 H78 V132 H52Z', c)), front: (c) => area('M63 100 C60 64 78 48 100 48 C122 48 140 64 137 100 C132 84 116 74 100 56 C84 74 68 84 63 100Z', c) },
  curls: { back: (c) => both([[60, 108], [56, 90], [61, 72]].map(([x, y]) => dot(x, y, 13, c))), front: (c) => [both([[74, 60], [88, 54], [70, 74]].map(([x, y]) => dot(x, y, 14, c))), dot(100, 54, 14, c)] },
  afro: { back: (c) => [dot(100, 78, 55, c), both(dot(56, 96, 22, c))], front: (c) => area('M62 94 C60 62 80 50 100 50 C120 50 140 62 138 94 C130 78 116 72 100 72 C84 72 70 78 62 94Z', c) },
  waves: { back: (c) => area('M57 84 C57 56 78 42 100 42 C124 42 145 58 144 88 C154 98 142 108 150 120 C156 132 146 142 148 152 H52 C54 142 44 132 50 120 C58 108 46 98 57 84Z', c), front: (c) => area('M64 98 C60 62 80 47 100 47 C122 47 141 64 136 98 C134 80 122 74 112 62 C100 76 76 76 64 98Z', c) },
  pixie: { front: (c) => area('M62 106 C54 62 76 43 102 44 C132 45 144 66 138 106 C134 98 133 88 130 80 C116 86 92 84 82 66 C80 82 72 86 70 92 C68 96 66 102 62 106Z', c) },
  mop: { back: (c) => oval(100, 84, 46, 40, c), front: (c) => area('M58 98 C52 60 74 40 100 40 C128 40 148 60 142 98 L132 90 L124 96 L114 84 L104 92 L94 82 L82 92 L74 86Z', c) },
} satisfies Record<string, Hair>;

type Person = {
  skin: keyof typeof SKINS;
  hair?: keyof typeof HAIR;
  /**
   * Colours the beard as well, so it matters even when `hair` is 'none'.
   */
  hairColor?: string;
  eyes?: Eyes;
  mouth?: Mouth;
  /**
   * Takes the place of the chosen mouth and the cheeks: `portrait` draws a light mouth inside the
   * beard and leaves both of the others out.
   */
  beard?: boolean;
  /**
   * The colour of the frame; without it there are no glasses.
   */
  glasses?: string;
  /** The sweater, drawn under the chin. */
  top: Shape;
  /** What is worn on the head, over the hair. */
  hat?: Shape;
  cheeks?: string;
};

/**
 * Ends at 204, below the picture's edge at 200, so an unscaled portrait shows no gap at the
 * bottom. It also clips the pattern of `yoke`.
 */
const SHOULDERS = 'M26 204 C26 170 52 160 82 155 H118 C148 160 174 170 174 204Z';

/**
 * Expects the row's shapes in its own coordinates and does no moving or scaling; callers wrap the
 * result in `place` when they need it. A missing `eyes` or `mouth` falls through to the defaults
 * of `face`.
 */
function portrait({ skin, hair = 'none', hairColor = INK, eyes, mouth, beard, glasses, top, hat, cheeks = '#FF8F7E66' }: Person): Shape {
  const [light, shade] = SKINS[skin];
  // The annotation gives every style both optional parts. Without it TypeScript sees a union in
  // which 'none' has neither, and rejects the destructuring.
  const { back, front }: Hair = HAIR[hair];
  // Runs from back to front. The top covers the lower neck, the head covers the inner halves of
  // the ears, and the beard is clipped to the head before the face goes on. Glasses centre on 84
  // and 116, close to the eyes at 85 and 115, with the bridge filling 96 to 104. Front hair and
  // then the hat come last, so a hat hides the hair beneath it.
  return [
    back?.(hairColor) ?? [],
    area('M85 124 H115 V156 C115 168 85 168 85 156Z', shade),
    top,
    both(dot(65, 101, 8, light), dot(65, 101, 4, shade)),
    area(HEAD, light),
    inside(HEAD, beard ? area('M60 104 C74 108 76 114 84 112 C92 109 108 109 116 112 C124 114 126 108 140 104 V150 H60Z', hairColor) : []),
    face({ y: 100, gap: 15, drop: 18, eyes, mouth: beard ? 'none' : mouth, cheeks: beard ? undefined : cheeks, }),
    beard ? area('M89 117 h22 a11 10 0 0 1 -22 0z', '#FFF9F0') : [],
    area('M97 108 q3 4 6 0', shade),
    glasses ? [both(`<circle cx="84" cy="100" r="12" fill="#ffffff33" stroke="${glasses}" stroke-width="3.5"/>`), line('M96 98 q4 -3 8 0', glasses, 3.5)] : [],
    front?.(hairColor) ?? [],
    hat ?? [],
  ];
}

/* Winter in the north: knitted things and falling snow. */

const beanie = (wool: string, rim: string, bobble?: string): Shape => [
  bobble ? dot(100, 32, 13, bobble) : [],
  area('M61 80 C60 50 78 36 100 36 C122 36 140 50 139 80Z', wool),
  inside('M61 80 C60 50 78 36 100 36 C122 36 140 50 139 80Z', [76, 92, 108, 124].map((x) => line(`M${x} 30 V80`, '#ffffff22', 4))),
  box(100, 78, 86, 18, 9, rim),
  [70, 82, 94, 106, 118, 130].map((x) => line(`M${x} 74 v8`, '#00000018', 3)),
];

/**
 * The hanging end comes first so that the wrap covers its upper edge. The scarf belongs to `top`,
 * which is painted before the head; the wrap starts at 142, just below the chin at 141.
 */
const scarf = (wool: string, stripe: string): Shape => [
  box(124, 172, 22, 52, 6, wool, -8),
  line('M115 180 l20 -3', stripe, 5),
  area('M66 142 C80 152 120 152 134 142 C144 148 144 164 134 168 C116 176 84 176 66 168 C56 164 56 148 66 142Z', wool),
  line('M74 150 C88 158 112 158 126 150', stripe, 5),
];

const coat = (cloth: string): Shape => [area(SHOULDERS, cloth), line('M100 168 V200', '#00000022', 3)];

/** A round yoke of knitted teeth. */
const yoke = (wool: string, pattern: string): Shape => [
  area(SHOULDERS, wool),
  inside(SHOULDERS, [0, 1, 2, 3, 4, 5, 6, 7, 8].map((i) => area(`M${28 + i * 18} 184 l9 -13 l9 13z`, pattern)), line('M20 191 H180', pattern, 4)),
  box(100, 156, 44, 16, 8, pattern),
];

/**
 * The flaps start at y 82 and the fur rim reaches down to 86, so the rim hides where they are
 * attached.
 */
const earflaps = (fur: string, cloth: string): Shape => [
  both(box(62, 104, 20, 44, 10, fur)),
  area('M60 80 C58 48 78 38 100 38 C122 38 142 48 140 80Z', cloth),
  box(100, 74, 84, 24, 12, fur),
];

const muffs = (fluff: string): Shape => [line('M64 96 C62 36 138 36 136 96', '#3B4252', 5), both(dot(62, 100, 15, fluff), dot(59, 97, 8, '#ffffff44'))];

/**
 * Slightly smaller than the head: x 67 to 133 and y 62 to 140 against 65 to 135 and 54 to 141. The
 * cloth therefore overlaps the edge of the head all round.
 */
const FACE_HOLE = 'M67 96 a33 34 0 0 1 66 0 v10 a33 34 0 0 1 -66 0z';
/**
 * Eighteen points, 20 degrees apart, on an ellipse about (100, 101), the middle of the face hole.
 * The first is (143, 101), the tenth (57, 101). With a radius of 11 the tufts reach in to x 132 at
 * the side and so cover the hole's edge at 133.
 */
const FLUFF = Array.from({ length: 18 }, (_, i) => (i * Math.PI) / 9).map((angle) => [Math.round(100 + 43 * Math.cos(angle)), Math.round(101 + 47 * Math.sin(angle))]);
/**
 * A hat is painted over the face, so the cloth needs a real opening. Both outlines run the same
 * way round, and the default fill rule would fill the hole; 'evenodd' leaves it open. The fur
 * comes after the cloth to cover the cut edge.
 */
const hood = (cloth: string, fur: string): Shape => [
  `<path fill-rule="evenodd" fill="${cloth}" d="M40 112 C36 62 64 34 100 34 C136 34 164 62 160 112 C160 140 150 160 134 168 H66 C50 160 40 140 40 112Z ${FACE_HOLE}"/>`,
  FLUFF.map(([x, y]) => dot(x, y, 11, fur)),
];

/**
 * Fewer colours than people, so `north` wraps around: index 6 gets the first sky again.
 */
const SNOW_SKIES = ['#B9CDD6', '#E7C9B5', '#9DB4AB', '#D8D2C4', '#AEB8CF', '#E3B8AE'];

/**
 * A row's position decides its sky and its snow as well as its index, so moving a row changes all
 * three. Where `top` is a list, the scarf follows the coat to lie over it.
 */
const NORTH: Person[] = [
  { skin: 'porcelain', hair: 'long', hairColor: '#C9783E', hat: beanie('#2F4858', '#3E6073', '#F4EBDD'), top: [coat('#D9573F'), scarf('#F4EBDD', '#D9573F')] },
  { skin: 'honey', hair: 'crop', hairColor: '#2D2430', glasses: '#2D2430', top: yoke('#37505C', '#F2E3CC') },
  { skin: 'cocoa', hair: 'curls', hairColor: '#2B1D1A', hat: muffs('#F0A58F'), eyes: 'happy', top: [coat('#F3E2C7'), scarf('#C8553D', '#F3E2C7')] },
  { skin: 'peach', hair: 'bob', hairColor: '#27222E', hat: beanie('#C8553D', '#A8412D'), top: [coat('#44606B'), scarf('#E9C46A', '#44606B')] },
  { skin: 'porcelain', hair: 'none', hairColor: '#B5592B', beard: true, hat: beanie('#E0A93B', '#C68F25'), top: yoke('#2E4A4F', '#EDE3D0') },
  { skin: 'amber', hair: 'braids', hairColor: '#2B1D1A', hat: earflaps('#EFE4D2', '#6A7F52'), mouth: 'laugh', top: coat('#B4533A') },
  { skin: 'peach', hair: 'quiff', hairColor: '#5B3A29', eyes: 'wink', top: [coat('#3D5A6C'), scarf('#D96C4F', '#F4E4CF')] },
  { skin: 'ebony', hair: 'afro', hairColor: '#231816', top: yoke('#D7694B', '#F7E6CE'), eyes: 'dots' },
  { skin: 'porcelain', hair: 'bun', hairColor: '#E9C98A', top: yoke('#7B94A3', '#F9F3E8'), eyes: 'happy' },
  { skin: 'honey', hair: 'crop', hairColor: '#2D2430', hat: hood('#4E6B54', '#F1E5D2'), top: coat('#4E6B54') },
  { skin: 'peach', hair: 'waves', hairColor: '#8A4B2D', glasses: '#C8553D', top: [coat('#F0E2CB'), scarf('#35545E', '#8FB0B5')] },
  { skin: 'amber', hair: 'mop', hairColor: '#2C211F', mouth: 'smirk', top: yoke('#C99A3C', '#3A3F4B') },
  { skin: 'porcelain', hair: 'braids', hairColor: '#D8A25A', hat: beanie('#8C5A76', '#734661', '#F1D9C2'), eyes: 'happy', top: coat('#3F5E6B') },
  { skin: 'cocoa', hair: 'none', hairColor: '#241A18', beard: true, hat: earflaps('#D9C3A5', '#7A3E33'), top: [coat('#35484F'), scarf('#E0B04B', '#7A3E33')] },
  { skin: 'peach', hair: 'pixie', hairColor: '#44414F', mouth: 'cat', hat: muffs('#8FB5C4'), top: yoke('#EFE6D6', '#C8553D') },
];

export const north = (index: number): Shape => {
  // One source of rolls serves the whole picture. `scatter` uses it first for the positions and
  // then, through the callback, for the sizes, so changing the count or the spacing alters the
  // sizes too.
  const roll = dice(`north ${index}`);
  // The snow lies behind the person. Each flake has a radius of 2.5, 3.5 or 4.5, and fewer than 16
  // appear if `scatter` runs out of tries.
  return [
    backdrop(SNOW_SKIES[index % SNOW_SKIES.length]),
    area('M0 150 C40 120 70 140 100 128 C140 112 170 140 200 122 V200 H0Z', '#ffffff55'),
    scatter(roll, 16, 28, (x, y) => dot(x, y, 2.5 + Math.round(roll() * 2), '#ffffffcc')),
    place({ y: 5, size: 1.1 }, portrait(NORTH[index])),
  ];
};

/* A party after the show: spotlights, confetti, clapping hands. */

const partyHat = (color: string, spots: string): Shape => [
  area('M72 62 L106 8 L130 58 C112 70 90 70 72 62Z', color),
  inside('M72 62 L106 8 L130 58 C112 70 90 70 72 62Z', [[96, 52], [112, 40], [104, 24], [118, 58], [84, 62]].map(([x, y]) => dot(x, y, 5, spots))),
  dot(106, 10, 8, spots),
];
const crown: Shape = [area('M68 64 L62 28 L84 44 L100 20 L116 44 L138 28 L132 64Z', '#FFC93C'), dot(62, 28, 5, '#FF5D8F'), dot(100, 20, 5, '#4CC9F0'), dot(138, 28, 5, '#FF5D8F'), line('M70 58 H130', '#F39C12', 4)];
const topHat: Shape = [box(100, 34, 62, 46, 6, '#3A2E5C'), box(100, 50, 62, 11, 0, '#FF5D8F'), box(100, 60, 96, 11, 5, '#3A2E5C')];
/**
 * The band is drawn before the cups, which hide its ends at x 62 and 138.
 */
const headphones = (color: string): Shape => [line('M62 98 C54 28 146 28 138 98', color, 9), both(box(60, 102, 19, 34, 9, color), box(56, 102, 8, 22, 4, '#ffffff55'))];
/**
 * `star` is called here while the module loads, before its own lines are reached. That works
 * because function declarations are hoisted; as a `const` arrow function it would throw.
 */
const starBand: Shape = [line('M66 74 C84 58 116 58 134 74', '#FFC93C', 5), both(line('M80 60 L70 34', '#FFC93C', 3.5), star(68, 30, 12, '#FF5D8F'))];
const beret = (color: string): Shape => [line('M108 34 l4 -10', color, 6), area('M58 72 C48 44 84 28 112 32 C144 36 154 58 138 70 C112 60 84 62 58 72Z', color)];
const bow = (color: string): Shape => [area('M100 50 L74 34 V66Z M100 50 L126 34 V66Z', color), dot(100, 50, 8, '#ffffffaa')];

/**
 * Places ten corners 36 degrees apart, alternately at the full and at half the radius. Subtracting
 * a quarter turn puts the first one at the top. For (68, 30) with radius 12 the path starts at
 * 68.0 18.0, then goes in to 71.5 25.1.
 */
export function star(x: number, y: number, r: number, fill: string): Shape {
  const corners = Array.from({ length: 10 }, (_, i) => {
    const reach = i % 2 ? r * 0.5 : r;
    const angle = (i * Math.PI) / 5 - Math.PI / 2;
    return `${(x + reach * Math.cos(angle)).toFixed(1)} ${(y + reach * Math.sin(angle)).toFixed(1)}`;
  });
  // Joining with 'L' draws straight edges between the corners, and 'Z' adds the last one back to
  // the start.
  return area(`M${corners.join('L')}Z`, fill);
}

const tee = (cloth: string, trim: string): Shape => [area(SHOULDERS, cloth), line('M80 156 C88 174 112 174 120 156', trim, 6)];

/** Both arms in the air. */
const cheering = (skin: keyof typeof SKINS, sleeve: string): Shape =>
  both(
    line('M40 186 L31 150', sleeve, 25),
    line('M30 146 L29 134', SKINS[skin][1], 17),
    box(28, 120, 23, 27, 11, SKINS[skin][0], -8),
    box(42, 121, 8, 18, 4, SKINS[skin][0], 32),
  );

/**
 * Rows are matched by position with `SLEEVES` and `STAGES`, so adding, removing or moving one
 * means doing the same in both lists.
 */
const PARTY: Person[] = [
  { skin: 'peach', hair: 'bob', hairColor: '#2B2140', hat: partyHat('#4CC9F0', '#FFF3B0'), eyes: 'happy', mouth: 'laugh', top: tee('#FF5D8F', '#FFD1DF') },
  { skin: 'cocoa', hair: 'crop', hairColor: '#20151A', glasses: '#FFC93C', mouth: 'laugh', top: tee('#2EC4B6', '#CBF3F0') },
  { skin: 'porcelain', hair: 'buns', hairColor: '#FF7AA8', eyes: 'wink', mouth: 'laugh', top: tee('#7B5CFF', '#D9CFFF') },
  { skin: 'honey', hair: 'quiff', hairColor: '#3A2430', hat: headphones('#FF5D5D'), eyes: 'happy', top: tee('#FFC93C', '#FFF0BF') },
  { skin: 'ebony', hair: 'afro', hairColor: '#2A1A2C', hat: starBand, eyes: 'happy', mouth: 'laugh', top: tee('#FF7B54', '#FFD9CC') },
  { skin: 'peach', hair: 'mop', hairColor: '#6B4FD8', mouth: 'smile', top: tee('#F7F4EA', '#4CC9F0') },
  { skin: 'amber', hair: 'long', hairColor: '#2A1A1C', hat: crown, eyes: 'happy', mouth: 'smile', top: tee('#E63973', '#FFC2D6') },
  { skin: 'porcelain', hair: 'crop', hairColor: '#D9713C', beard: true, hat: topHat, eyes: 'happy', mouth: 'smile', top: tee('#3A2E5C', '#FF5D8F') },
  { skin: 'honey', hair: 'tail', hairColor: '#2B2140', hat: bow('#FFC93C'), eyes: 'wide', mouth: 'oh', top: tee('#34C38F', '#C7F5E2') },
  { skin: 'peach', hair: 'waves', hairColor: '#F2B84B', hat: beret('#E63946'), eyes: 'happy', mouth: 'laugh', top: tee('#2F80ED', '#CFE2FF') },
];

/**
 * Repeats the cloth colour of each guest's tee in the same order. `top` is already a finished
 * shape, from which `party` cannot read the colour for the raised arms.
 */
const SLEEVES = ['#FF5D8F', '#2EC4B6', '#7B5CFF', '#FFC93C', '#FF7B54', '#F7F4EA', '#E63973', '#3A2E5C', '#34C38F', '#2F80ED'];
/**
 * One backdrop per guest, looked up without wrapping around, unlike the snow skies.
 */
const STAGES = ['#5A3FC0', '#D1346B', '#0F7C8A', '#3B3B98', '#1F6F5C', '#E2613B', '#27408B', '#B23A7A', '#6A4BD0', '#158A7A'];
const CONFETTI = ['#FFC93C', '#FF5D8F', '#4CC9F0', '#FFFFFF', '#7CF0B4'];

/**
 * Draws the light beam and confetti first, then the arms, then the portrait, whose shoulders cover
 * the lower ends of the sleeves. A roll is always below 1, so `Math.floor(roll() * 5)` stays
 * within 0 to 4 and picks an existing colour. Colour is rolled before angle; swapping the two
 * changes every picture.
 */
export const party = (index: number): Shape => {
  const roll = dice(`party ${index}`);
  return [
    backdrop(STAGES[index]),
    area('M70 -10 H130 L190 210 H10Z', '#ffffff1c'),
    scatter(roll, 26, 24, (x, y) => box(x, y, 9, 5, 1.5, CONFETTI[Math.floor(roll() * CONFETTI.length)], Math.round(roll() * 180))),
    cheering(PARTY[index].skin, SLEEVES[index]),
    portrait(PARTY[index]),
  ];
};

/* Couriers with something good in their hands. */

const cap = (color: string, badge: string): Shape => [
  area('M62 78 C60 46 80 36 100 36 C120 36 140 46 138 78Z', color),
  area('M60 76 C80 66 120 66 140 76 C150 82 150 88 142 88 C116 78 84 78 58 88 C50 88 50 82 60 76Z', '#00000033'),
  area('M60 74 C80 64 120 64 140 74 C150 80 150 86 142 86 C116 76 84 76 58 86 C50 86 50 80 60 74Z', color),
  dot(100, 54, 9, badge),
];
/**
 * The straps come before the shell, which hides their upper ends. The stripe is a plain box from y
 * 10 to 90, cut to the shell by a second copy of its outline; change both copies together.
 */
const helmet = (color: string, stripe: string): Shape => [
  line('M68 84 C66 120 74 140 92 146 M132 84 C134 120 126 140 108 146', '#2B2A3A', 3.5),
  area('M56 86 C52 46 74 30 100 30 C126 30 148 46 144 86 C120 78 80 78 56 86Z', color),
  inside('M56 86 C52 46 74 30 100 30 C126 30 148 46 144 86 C120 78 80 78 56 86Z', box(100, 50, 16, 80, 0, stripe)),
];
/**
 * Meant to follow a helmet in the same `hat` list, so that the strap and the lenses lie over the
 * shell.
 */
const goggles: Shape = [line('M62 66 C80 58 120 58 138 66', '#2B2A3A', 7), both(`<circle cx="84" cy="62" r="12" fill="#9BE7FF" stroke="#2B2A3A" stroke-width="4"/>`)];

const parcel: Shape = [box(100, 178, 84, 52, 6, '#D9A066'), box(100, 178, 16, 52, 0, '#F4D6A8'), line('M66 190 h14', '#9C6B3A', 4)];
/**
 * Three boxes, each 16 high and set 17 apart, which leaves a gap of 1 between them: 146 to 162,
 * 163 to 179 and 180 to 196.
 */
const pizzas: Shape = [box(100, 188, 104, 16, 4, '#F7E7CE'), box(100, 171, 104, 16, 4, '#E8503A'), box(100, 154, 104, 16, 4, '#F7E7CE'), line('M70 171 h60', '#fff', 3)];
/**
 * The soup's surface is 46 wide to either side of 100, which matches the rim of the bowl from 54
 * to 146. Egg and garnish follow it to float on top.
 */
const noodles: Shape = [line('M118 138 L136 112 M126 142 L146 118', '#8B5E3C', 4), area('M54 158 H146 C146 190 124 204 100 204 C76 204 54 190 54 158Z', '#FFF7EC'), line('M62 174 C84 188 116 188 138 174', '#E8503A', 5), oval(100, 158, 46, 10, '#F2B84B'), dot(84, 156, 7, '#fff'), dot(84, 156, 3.5, '#FF9F1C'), box(108, 157, 20, 6, 3, '#5BB974', -12)];
/**
 * Five petals per flower, 72 degrees apart, each 7 from the middle. The wrapping comes first, so
 * the lower blooms overlap its edge at 166.
 */
const flowers: Shape = [area('M70 166 H130 L112 208 H88Z', '#F6E3C5'), [[78, 160, '#FF6B8B'], [122, 160, '#FFC93C'], [100, 152, '#FFFFFF'], [90, 170, '#8E7CFF'], [112, 171, '#FF8F6B']].map(([x, y, c]) => [[0, 72, 144, 216, 288].map((turn) => `<circle cx="${x}" cy="${Number(y) - 7}" r="6" fill="${c}" transform="rotate(${turn} ${x} ${y})"/>`), dot(Number(x), Number(y), 4.5, '#F4A300')])];
/**
 * The bag follows the food and hides whatever reaches below its rim at 158; the red fruit, for
 * instance, extends to 161.
 */
const groceries: Shape = [line('M82 160 L74 132', '#F1DDB4', 12), line('M76 138 l6 4 M79 148 l6 4', '#D4B67A', 3), both(dot(84, 152, 9, '#E8503A')), dot(118, 150, 11, '#6BBF59'), dot(104, 152, 10, '#FF9F1C'), area('M62 158 H138 L132 206 H68Z', '#C98F57'), line('M66 166 H134', '#AD7642', 4)];
/**
 * The cardboard is painted last so that the kitten looks out of it. The short `drop` keeps the
 * mouth at 152 + 8 = 160, above the lid, which starts at 166.
 */
const kitten: Shape = [both(area('M72 152 L68 128 L90 140Z', '#F4A259')), oval(100, 154, 30, 22, '#F4A259'), line('M100 133 v8 M91 135 v6 M109 135 v6', '#D97B2F', 4), face({ y: 152, gap: 12, drop: 8, mouth: 'cat' }), box(100, 188, 88, 40, 6, '#D9A066'), box(100, 172, 96, 12, 4, '#E9BC85')];
/**
 * Each hand is 22 wide around x 56 or 144, so it reaches over the sides of the parcel at 58 and
 * 142. It must be painted after the goods to seem to hold them.
 */
const hands = (skin: keyof typeof SKINS): Shape => both(box(56, 182, 22, 26, 11, SKINS[skin][0]));

/**
 * Person, goods and sky, in the order in which `courier` unpacks them. Goods use picture
 * coordinates and are not scaled with the person.
 */
const COURIERS: [Person, Shape, string][] = [
  [{ skin: 'peach', hair: 'crop', hairColor: '#3A2A30', hat: cap('#2F80ED', '#FFC93C'), top: tee('#2F80ED', '#CFE2FF') }, parcel, '#FFD166'],
  [{ skin: 'honey', hair: 'braids', hairColor: '#2B2140', hat: helmet('#FF6B4A', '#FFE3DA'), mouth: 'laugh', top: tee('#3A3F5C', '#FF6B4A') }, pizzas, '#9ADCCB'],
  [{ skin: 'cocoa', hair: 'none', hat: [helmet('#FFC93C', '#F39C12'), goggles], eyes: 'happy', top: tee('#E8503A', '#FFD0C7') }, noodles, '#8EC5FF'],
  [{ skin: 'porcelain', hair: 'long', hairColor: '#B5592B', hat: cap('#34A07A', '#FFFFFF'), eyes: 'happy', top: tee('#34A07A', '#CFF2E4') }, flowers, '#FFC2D1'],
  [{ skin: 'amber', hair: 'none', hairColor: '#2A1C1A', beard: true, hat: cap('#E8503A', '#FFF'), eyes: 'wink', top: tee('#F7F4EA', '#E8503A') }, groceries, '#C9E265'],
  [{ skin: 'peach', hair: 'bob', hairColor: '#27222E', hat: helmet('#8E7CFF', '#E4DEFF'), eyes: 'wide', mouth: 'oh', top: tee('#FFC93C', '#FFF0BF') }, kitten, '#FFB088'],
];

export const courier = (index: number): Shape => {
  const [person, goods, sky] = COURIERS[index];
  // The portrait is shrunk and raised to make room for the goods: the chin moves from 141 to 100 +
  // 41 × 0.94 - 8, about 130.5, clear of the top pizza box at 146. Goods and hands stay outside
  // `place`, so they keep their fit to each other.
  return [
    backdrop(sky),
    line('M-10 70 H30 M-4 92 H20 M176 60 H210 M184 84 H206', '#ffffffaa', 6),
    place({ y: -8, size: 0.94 }, portrait(person)),
    goods,
    hands(person.skin),
  ];
};
