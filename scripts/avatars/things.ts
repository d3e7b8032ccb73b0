import { area, backdrop, both, box, dice, dot, face, inside, INK, line, oval, place, scatter, type Eyes, type Mouth, type Shape } from './pen';
import { star } from './people';

/** Morvik's own face: a page of the timetable that is pleased to meet you. */
export const mascot = (): Shape => [
  both(line('M46 128 L26 112', '#fff', 10)),
  box(100, 106, 112, 108, 24, '#fff'),
  area('M44 82 V76 a24 24 0 0 1 24 -24 h64 a24 24 0 0 1 24 24 v6z', '#FFC93C'),
  both(box(74, 50, 10, 24, 5, '#0B4DB0')),
  face({ y: 108, gap: 20, eyes: 'happy', mouth: 'laugh', drop: 14, cheeks: '#FF9EAA' }),
  [[64, '#A8E6CF'], [88, '#FFD3B6'], [112, '#D6C8FF'], [136, '#B5DEFF']].map(([x, c]) => box(Number(x), 147, 18, 11, 4, String(c))),
];

export const greeter = (): Shape => [backdrop('#1677FF'), dot(100, 100, 84, '#3D8FFF'), mascot()];

/* Solids of soft clay, lit from the upper left. */

const clay = (name: string, light: string, middle: string, dark: string): Shape =>
  `<radialGradient id="${name}" cx="0.34" cy="0.26" r="0.85"><stop offset="0" stop-color="${light}"/><stop offset="0.5" stop-color="${middle}"/><stop offset="1" stop-color="${dark}"/></radialGradient>`;

const PEACH = clay('peach', '#FFD0B8', '#FF8F6B', '#D9522F');
const MINT = clay('mint', '#D2FFEC', '#4FD1A5', '#16896A');
const GRAPE = clay('grape', '#E3D6FF', '#9B7BFF', '#5B3CC4');
const LEMON = clay('lemon', '#FFF6C4', '#FFD145', '#DB941A');
const ROSE = clay('rose', '#FFD9E8', '#FF7FAE', '#C93A74');

const SPRINKLES: Shape = [[62, 76, 30, '#FF5D8F'], [54, 104, -40, '#4CC9F0'], [78, 54, -20, '#fff'], [108, 50, 40, '#FF5D8F'], [134, 62, 10, '#34C38F'], [144, 90, 70, '#fff'], [140, 108, -30, '#FF5D8F']].map(([x, y, turn, c]) => box(Number(x), Number(y), 12, 5, 2.5, String(c), Number(turn)));

const SOLIDS: [Shape, string][] = [
  [[PEACH, dot(100, 98, 58, 'url(#peach)'), face({ y: 98, gap: 20, mouth: 'smile', cheeks: '#E8503A55' })], '#FFE8D9'],
  [[MINT, box(100, 102, 106, 106, 30, 'url(#mint)', -8), face({ y: 100, gap: 21, eyes: 'happy', mouth: 'laugh' })], '#DDF6EC'],
  [[GRAPE, area('M86 40 C92 28 108 28 114 40 L160 132 C166 148 152 158 100 158 C48 158 34 148 40 132Z', 'url(#grape)'), face({ y: 112, gap: 18, eyes: 'dots', mouth: 'cat' })], '#EAE3FF'],
  [[LEMON, dot(100, 100, 60, 'url(#lemon)'), oval(100, 80, 23, 16, '#C27A12'), oval(100, 84, 21, 13, '#FFF5D2'), SPRINKLES, face({ y: 120, gap: 22, eyes: 'wink', mouth: 'smile' })], '#FFF5D2'],
  [[ROSE, area('M100 158 C58 130 36 104 40 76 C44 50 76 42 100 66 C124 42 156 50 160 76 C164 104 142 130 100 158Z', 'url(#rose)'), face({ y: 96, gap: 21, eyes: 'sleepy', mouth: 'smile' })], '#FFE1EC'],
];

export const solid = (index: number): Shape => [backdrop(SOLIDS[index][1]), oval(104, 170, 58, 11, '#3A2E5C26'), place({ y: 3, size: 1.12 }, SOLIDS[index][0])];

/* Clockwork that got out of the wrong side of the box. */

const windKey = (metal: string): Shape => [box(166, 120, 26, 9, 4, metal), `<circle cx="182" cy="108" r="9" fill="none" stroke="${metal}" stroke-width="7"/><circle cx="182" cy="132" r="9" fill="none" stroke="${metal}" stroke-width="7"/>`];
const rivets = (color: string): Shape => both(dot(56, 78, 3.5, color), dot(56, 138, 3.5, color));

const ROBOTS: [Shape, string][] = [
  [[line('M100 60 V34', '#8A94A6', 6), dot(100, 30, 9, '#FF5D5D'), box(100, 192, 70, 50, 14, '#C2502F'), box(100, 108, 112, 92, 22, '#E8693F'), rivets('#B8442037'), box(100, 96, 88, 38, 19, '#FFF4DC'), face({ y: 98, gap: 20, eyes: 'cross', mouth: 'none' }), box(100, 134, 56, 16, 5, '#5B2B1D'), [82, 94, 106, 118].map((x) => line(`M${x} 127 v14`, '#FFF4DC', 3))], '#F7D9A8'],
  [[both(line('M70 62 L54 34', '#6C5A9C', 6), dot(52, 32, 8, '#FFD145')), box(100, 192, 64, 50, 14, '#2E8C86'), area('M44 100 C44 66 68 54 100 54 C132 54 156 66 156 100 V142 a14 14 0 0 1 -14 14 H58 a14 14 0 0 1 -14 -14Z', '#45B5AC'), dot(100, 96, 29, '#EFFFFB'), dot(100, 98, 15, INK), dot(106, 91, 5, '#fff'), area('M66 82 L134 74 V62 H66Z', '#45B5AC'), line('M72 84 L128 76', '#22706B', 7), line('M80 142 l8 -7 l8 7 l8 -7 l8 7 l8 -7', '#17504C', 5)], '#FFC4B8'],
  [[line('M78 56 q-6 -10 2 -16 q8 -6 2 -16 M122 56 q-6 -10 2 -16 q8 -6 2 -16', '#ffffffcc', 5), box(100, 192, 74, 50, 14, '#59698F'), box(100, 108, 104, 100, 12, '#7C8DB5'), box(100, 64, 116, 16, 8, '#59698F'), both(dot(78, 98, 18, '#FFF4DC'), dot(82, 101, 8, INK), dot(85, 98, 2.5, '#fff')), line('M56 78 L92 90 M144 78 L108 90', '#2F3B5C', 8), line('M74 142 q26 -18 52 0', '#2F3B5C', 6)], '#FFDE7A'],
];

export const robot = (index: number): Shape => [backdrop(ROBOTS[index][1]), dot(100, 100, 80, '#ffffff40'), place({ x: -4, y: 4, size: 0.95 }, windKey('#5A5F73'), box(100, 162, 30, 34, 4, '#4A4F63'), ROBOTS[index][0])];

/* What came in the post. */

const BAG = 'M48 70 H152 L162 160 a10 10 0 0 1 -10 11 H48 a10 10 0 0 1 -10 -11Z';
const SHOP: [Shape, string][] = [
  [[line('M74 82 C72 30 128 30 126 82', '#B52F5B', 8), area(BAG, '#FF5D8F'), inside(BAG, box(100, 76, 140, 16, 0, '#E8447A')), both(dot(74, 82, 5, '#fff')), face({ y: 114, gap: 22, mouth: 'laugh', cheeks: '#FFB3CB' })], '#FFE08A'],
  [[area('M40 84 L60 52 H140 L160 84Z', '#E9BC85'), box(100, 126, 120, 86, 8, '#D9A066'), box(100, 68, 22, 34, 0, '#6FD3C0'), box(100, 92, 22, 18, 0, '#6FD3C0'), face({ y: 122, gap: 26, eyes: 'happy', mouth: 'smile', cheeks: '#F08A6B88' }), line('M132 156 h14 M132 148 h14', '#A8713C', 3.5)], '#8FB8FF'],
  [place({ turn: -14 }, line('M100 48 C96 26 112 14 128 20', '#5A5F73', 5), area('M92 36 a12 12 0 0 1 16 0 L144 70 a14 14 0 0 1 5 11 V154 a14 14 0 0 1 -14 14 H65 a14 14 0 0 1 -14 -14 V81 a14 14 0 0 1 5 -11Z', '#34C38F'), dot(100, 56, 9, '#E9FFF6'), face({ y: 108, gap: 19, eyes: 'wink', mouth: 'cat', cheeks: '#8DF0C9' }), line('M76 148 H124', '#1F9C6E', 6)), '#FFC9A3'],
];

export const delivery = (index: number): Shape => [backdrop(SHOP[index][1]), dot(100, 100, 80, '#ffffff4d'), place({ size: 0.94 }, SHOP[index][0])];

/* Avocados with a rich inner life. */

const PEAR = 'M100 22 C122 22 132 42 138 70 C144 92 158 104 158 132 C158 164 132 184 100 184 C68 184 42 164 42 132 C42 104 56 92 62 70 C68 42 78 22 100 22Z';
const avocado = (eyes: Eyes, mouth: Mouth, extra: Shape = []): Shape => [
  area(PEAR, '#3F7D3A'),
  place({ y: 2, size: 0.88 }, area(PEAR, '#CBE58B'), place({ y: 2, size: 0.88 }, area(PEAR, '#EAF5B4'))),
  dot(100, 142, 27, '#8B5A36'),
  dot(91, 133, 7, '#B17A50'),
  face({ y: 82, gap: 16, eyes, mouth, drop: 14, cheeks: '#FF9E8F88' }),
  extra,
];
const barbell: Shape = [line('M14 128 H186', '#5A5F73', 7), both(box(26, 128, 14, 46, 6, '#2B2A3A'), box(40, 128, 10, 32, 5, '#E8503A'), dot(62, 128, 10, '#3F7D3A'))];
const bookworm: Shape = [both(`<circle cx="84" cy="82" r="12" fill="#ffffff44" stroke="#C8553D" stroke-width="4"/>`), line('M96 80 q4 -3 8 0', '#C8553D', 4), area('M100 144 C84 132 62 132 50 138 V182 C62 176 84 176 100 188 C116 176 138 176 150 182 V138 C138 132 116 132 100 144Z', '#2F80ED'), line('M100 144 V188', '#1B5FBF', 4), both(dot(50, 160, 10, '#3F7D3A'))];
const dip: Shape = [area('M60 96 L34 40 L92 70Z', '#FFC14D'), area('M118 84 L142 26 L160 88Z', '#FFB02E'), both(dot(62, 88, 17, '#9CCB5B'), dot(84, 80, 18, '#A9D66A')), dot(100, 78, 18, '#9CCB5B'), [[74, 82, '#E8503A'], [104, 74, '#E8503A'], [124, 86, '#fff'], [90, 90, '#fff']].map(([x, y, c]) => dot(Number(x), Number(y), 4, String(c))), area('M36 96 H164 C164 146 138 172 100 172 C62 172 36 146 36 96Z', '#7A4B8C'), line('M38 102 H162', '#643A75', 8), face({ y: 126, gap: 22, eyes: 'happy', mouth: 'laugh', ink: '#fff', cheeks: '#FF9EBB77' })];

const AVOCADOS: [Shape, string][] = [
  [avocado('cross', 'smirk', barbell), '#FFD166'],
  [avocado('dots', 'smile', bookworm), '#FFB5A7'],
  [dip, '#BDE6D3'],
  [place({ turn: 10 }, avocado('happy', 'laugh')), '#F29CB7'],
];

export const guacamole = (index: number): Shape => [backdrop(AVOCADOS[index][1]), dot(100, 100, 82, '#ffffff3d'), place({ y: 2, size: 0.9 }, AVOCADOS[index][0])];

/* Fruit, freshly cut. */

const MELON = 'M24 78 H176 C176 128 142 164 100 164 C58 164 24 128 24 78Z';
const FRUIT: [Shape, string][] = [
  [[line('M128 84 L146 26', '#fff', 10), line('M143 36 l-2 7 M137 54 l-2 7', '#FF5D73', 10), line('M100 50 C100 42 98 36 96 30', '#7A5230', 6), area('M96 44 C84 22 58 24 50 32 C58 48 78 54 96 44Z', '#5BB974'), dot(100, 108, 62, '#FF9F1C'), oval(70, 78, 13, 8, '#FFC66B', -38), face({ y: 108, gap: 22, eyes: 'happy', mouth: 'laugh', cheeks: '#F2662B88' })], '#7FD6C2'],
  [place({ turn: -9 }, area(MELON, '#2F9E5B'), place({ y: -4, size: 0.9 }, area(MELON, '#E9F8D8')), place({ y: -7, size: 0.82 }, area(MELON, '#FF5D6C')), face({ y: 98, gap: 22, eyes: 'wink', mouth: 'smile', cheeks: '#FF97A0' }), [[56, 92], [144, 92], [78, 126], [122, 126], [100, 134]].map(([x, y]) => oval(x, y, 3, 5, INK))), '#FFE58A'],
];

export const fruit = (index: number): Shape => [backdrop(FRUIT[index][1]), dot(100, 100, 80, '#ffffff3d'), FRUIT[index][0]];

/* Out where nothing falls. */

const suit: Shape = [both(line('M58 168 L24 140', '#E4E8F2', 24), dot(20, 134, 13, '#FF7B54')), box(100, 188, 92, 70, 28, '#F4F6FB'), box(100, 178, 40, 22, 6, '#C9D1E4'), dot(90, 178, 4, '#FF5D73'), dot(102, 178, 4, '#FFD145'), dot(112, 178, 3, '#34C38F')];
const HELMET = 'M54 96 C54 70 74 58 100 58 C126 58 146 70 146 96 C146 124 126 136 100 136 C74 136 54 124 54 96Z';
const visor = (who: Shape): Shape => [suit, both(box(38, 96, 14, 34, 7, '#FF7B54')), dot(100, 96, 60, '#F4F6FB'), area(HELMET, '#27306B'), inside(HELMET, who, line('M62 84 C66 72 76 66 86 64', '#ffffff99', 6))];
const pilot: Shape = [oval(100, 112, 34, 36, '#F6C79F'), area('M62 100 C62 60 138 60 138 100 C126 84 112 80 104 76 C92 86 76 88 62 100Z', '#3A2430'), face({ y: 106, gap: 15, mouth: 'smile', drop: 14, cheeks: '#FF8F7E77' })];
const spaceCat: Shape = [both(area('M64 96 L66 64 L92 80Z', '#F6A04D')), oval(100, 114, 38, 32, '#F6A04D'), line('M100 80 v12 M90 82 v8 M110 82 v8', '#D97A26', 4), face({ y: 106, gap: 17, eyes: 'wide', mouth: 'cat', drop: 16 })];
const saucer: Shape = [area('M70 118 L44 190 H156 L130 118Z', '#FFF3A040'), `<path d="M56 100 C56 60 76 42 100 42 C124 42 144 60 144 100Z" fill="#BFF3FF66"/>`, oval(100, 88, 27, 28, '#9BE36B'), line('M92 62 L86 48 M108 62 L114 48', '#9BE36B', 4), dot(86, 46, 5, '#9BE36B'), dot(114, 46, 5, '#9BE36B'), both(oval(89, 84, 7, 9, INK, 16), dot(91, 80, 2.4, '#fff')), line('M94 100 q6 5 12 0', INK, 3.5), line('M66 74 C70 62 78 54 86 52', '#ffffffaa', 5), oval(100, 112, 78, 21, '#8E7CFF'), oval(100, 106, 60, 11, '#B7A9FF'), [48, 74, 100, 126, 152].map((x, i) => dot(x, i === 2 ? 125 : i % 2 ? 123 : 117, 5, '#FFE66D'))];
const ring = 'M26 132 C10 150 40 152 100 128 C160 104 190 72 176 64';
const planet: Shape = [line('M26 132 C6 124 60 80 100 66 C150 50 186 52 176 66', '#F9D7A0', 9), dot(100, 100, 52, '#F08A5D'), inside('M48 100 a52 52 0 1 0 104 0 a52 52 0 1 0 -104 0z', line('M40 84 C80 96 120 66 160 66 M44 146 C90 150 120 128 160 122', '#F7A97F', 10)), face({ y: 92, gap: 19, eyes: 'sleepy', mouth: 'smile', drop: 14, cheeks: '#D9522F66' }), line(ring, '#FCE6BF', 9)];

const FLOATING: [Shape, string][] = [[place({ turn: -8 }, visor(pilot)), '#3B3B98'], [place({ y: -4 }, saucer), '#1F2A5C'], [planet, '#5A3FA0'], [place({ turn: 9 }, visor(spaceCat)), '#12496B']];

export const floating = (index: number): Shape => {
  const roll = dice(`floating ${index}`);
  return [backdrop(FLOATING[index][1]), scatter(roll, 18, 30, (x, y) => (roll() < 0.3 ? star(x, y, 5, '#FFE66D') : dot(x, y, 1.6 + roll(), '#ffffffbb'))), place({ size: 0.9 }, FLOATING[index][0])];
};
