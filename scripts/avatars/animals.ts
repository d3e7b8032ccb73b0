/*
 * Draws animal avatars as nested lists of SVG fragments, which stay unjoined until something such
 * as `svg` flattens them. Each picture function takes an index, looks up a row of its table,
 * paints the backdrop first and lays the animal over it. Most animals are constants built once
 * when the module loads, while rabbits and cats are put together on each call from the options in
 * their row. Later entries of a list paint over earlier ones, so the order within a drawing
 * matters. An index outside its table throws, because the row is undefined.
 */
import { area, backdrop, both, box, dot, face, inside, INK, line, oval, place, type Eyes, type Mouth, type Shape } from './pen';

/* Rabbits, each with something on its mind. */

type Rabbit = { fur: string; ear: string; sky: string; eyes?: Eyes; mouth?: Mouth; flop?: boolean; wears?: Shape; under?: Shape };

/**
 * Boxes are given by their middles, so 96.5 and 103.5 with a width of 7 make the teeth meet
 * exactly at x 100. They must come before the face: the default mouth dips to about 132.7 with its
 * stroke and so covers their top edge at 132.
 */
const teeth: Shape = [box(96.5, 137, 7, 10, 2, '#fff'), box(103.5, 137, 7, 10, 2, '#fff')];

/**
 * `eyes` may stay undefined, since `face` then falls back to its dots, but `mouth` gets its own
 * default here because that of `face` is a smile. The `sky` of the row is left to `bunny`.
 */
function rabbit({ fur, ear, eyes, mouth = 'cat', flop, wears, under }: Rabbit): Shape {
  // This is the left ear, leaning outwards. The right one is its mirror image: x becomes 200 - x,
  // so the middle moves from 76 to 124.
  const upright: Shape = [oval(76, 44, 15, 42, fur, -8), oval(76, 46, 7, 30, ear, -8)];
  // Drawn directly on the right side, so it must not go through the mirror. A rabbit with `flop`
  // keeps its left ear upright and folds only this one.
  const folded: Shape = [area('M112 66 C104 20 122 2 142 14 C158 26 166 50 156 66 C148 74 140 62 138 46 C134 50 134 60 134 70Z', fur), area('M142 28 C152 36 156 50 151 58 C146 54 146 42 138 34Z', ear)];
  // Ears and body come before the head, which hides their joins. `under` sits between body and
  // head, so the chin overlaps it, while `wears` comes last and may cover the face. An empty list
  // stands for nothing, because it joins to an empty string.
  return [
    upright,
    flop ? folded : ['<g transform="matrix(-1 0 0 1 200 0)">', upright, '</g>'],
    oval(100, 206, 52, 50, fur),
    under ?? [],
    area('M44 116 C44 84 68 68 100 68 C132 68 156 84 156 116 C156 144 132 156 100 156 C68 156 44 144 44 116Z', fur),
    oval(100, 130, 22, 15, '#ffffff66'),
    teeth,
    face({ y: 110, gap: 25, eyes, mouth, drop: 19, cheeks: '#FF7D9466' }),
    area('M94 119 h12 q-1 7 -6 7 q-5 0 -6 -7z', '#F0718A'),
    wears ?? [],
  ];
}

/**
 * Drawn upright around (100, 100), the point about which `place` turns and scales. That point ends
 * up at (140, 170), and the turn of 32 degrees swings the tip down to the left.
 */
const carrot: Shape = place({ x: 40, y: 70, turn: 32, size: 0.9 }, line('M100 60 V44 M100 60 L88 46 M100 60 L112 46', '#4CAF6D', 6), area('M82 64 C88 54 112 54 118 64 L102 124 q-2 4 -4 0Z', '#FF8A3D'), line('M88 76 h10 M104 90 h8', '#E06A1F', 3));
/**
 * The left lens spans 58 to 96 and its mirror image 104 to 142, which covers the eyes at 75 and
 * 125. Changing `gap` or `y` in `rabbit` means moving the lenses too.
 */
const sunglasses: Shape = [line('M52 106 H148', INK, 5), both(area('M58 102 H96 C96 124 86 128 76 128 C64 128 58 118 58 102Z', INK), line('M66 108 l8 0', '#ffffff88', 4))];
const bowTie = (color: string): Shape => [area('M100 166 L72 152 V182Z M100 166 L128 152 V182Z', color), dot(100, 167, 8, '#ffffff99')];
/**
 * A cubic curve reaches a quarter of its end height plus three quarters of its control height at
 * the middle: 27 + 37.5 = 64.5, just above the top of the head at 68.
 */
const headphones: Shape = [line('M46 108 C44 50 156 50 154 108', '#2B2A3A', 8), both(box(46, 114, 20, 38, 10, '#2EC4B6'), box(42, 114, 8, 24, 4, '#ffffff66'))];
/**
 * Six circles, each 8 above the flower's middle and turned about it in steps of 60 degrees, make
 * the petals. The rows mix numbers with a colour, so TypeScript sees every element as number or
 * string; hence the `Number` calls around arithmetic and arguments.
 */
const daisies: Shape = [[58, 84, '#fff'], [78, 72, '#FFE066'], [100, 67, '#fff'], [122, 72, '#FF9EBB'], [142, 84, '#fff']].map(([x, y, c]) => [[0, 60, 120, 180, 240, 300].map((turn) => `<circle cx="${x}" cy="${Number(y) - 8}" r="5.5" fill="${c}" transform="rotate(${turn} ${x} ${y})"/>`), dot(Number(x), Number(y), 5, '#F5A623')]);
const nightcap: Shape = [area('M60 82 C70 40 118 28 166 62 C170 70 164 74 158 72 C146 66 140 70 140 82Z', '#5B6BD6'), box(100, 82, 88, 17, 8, '#E6EAFF'), dot(164, 72, 11, '#fff')];
/**
 * Both boxes share one middle and one angle. As `box` turns about its own middle, the pad stays
 * centred on the strip; change the two together.
 */
const bandage: Shape = [box(138, 88, 30, 12, 6, '#F6D7A8', 38), box(138, 88, 10, 12, 0, '#E8BE82', 38)];
const balloon: Shape = [line('M156 96 C150 130 168 150 158 200', '#ffffffcc', 3), oval(156, 68, 21, 26, '#FF5D73'), oval(149, 58, 5, 8, '#ffffff88', 20), area('M150 98 L156 90 L162 98Z', '#E04158')];
/**
 * Covers y 121 to 159 and with it the teeth at 132 to 142, which `rabbit` draws for every row. The
 * row that wears this sets the mouth to 'none'.
 */
const bubblegum: Shape = [dot(100, 140, 19, '#FF8FC0'), oval(93, 133, 4, 6, '#ffffffaa', 30)];

/**
 * The position of a row is the index that `bunny` takes, so inserting or reordering rows changes
 * which rabbit an index gives. Append new ones at the end.
 */
const RABBITS: Rabbit[] = [
  { fur: '#FFFFFF', ear: '#FFC2CF', sky: '#8FD3C8', wears: carrot },
  { fur: '#F3C9A5', ear: '#E79C86', sky: '#5C6AC4', eyes: 'happy', flop: true, under: bowTie('#E8505B') },
  { fur: '#CFC8D8', ear: '#F3A9BC', sky: '#FFD35C', wears: sunglasses },
  { fur: '#FFFFFF', ear: '#FFC2CF', sky: '#FF9C8A', eyes: 'wink', wears: headphones },
  { fur: '#B98B6B', ear: '#E9B49A', sky: '#BFE3A8', eyes: 'happy', wears: daisies },
  { fur: '#F4EFE6', ear: '#F6B9C6', sky: '#2F3A78', eyes: 'sleepy', flop: true, wears: nightcap },
  { fur: '#8E8AA0', ear: '#F0A5B5', sky: '#F6C1D5', eyes: 'cross', flop: true, wears: bandage },
  { fur: '#FFE9C9', ear: '#F5A98F', sky: '#6EC1F0', eyes: 'wide', mouth: 'cat', wears: balloon },
  { fur: '#5A5570', ear: '#D98BA4', sky: '#B8F0DC', eyes: 'bored', mouth: 'none', flop: true, wears: bubblegum },
];

/**
 * The scaling and the shift down keep the ears within the visible circle. An ear tip near (70,
 * 2.4) would lie just outside it; it lands near (72, 15), where the circle already begins at about
 * 4.
 */
export const bunny = (index: number): Shape => [backdrop(RABBITS[index].sky), dot(100, 112, 82, '#ffffff2e'), place({ y: 7, size: 0.94 }, rabbit(RABBITS[index]))];

/* Animals that would rather not say. */

const silence = (x = 145, y = 42): Shape => [area(`M${x - 20} ${y + 8} L${x - 26} ${y + 30} L${x - 2} ${y + 14}Z`, '#fff'), box(x, y, 56, 34, 17, '#fff'), [-13, 0, 13].map((step) => dot(x + step, y, 4, '#9A9AAE'))];

/**
 * `marks` use the coordinates of the head before it is moved. `ink` replaces the default line
 * colour for the eyes and the mouth.
 */
type Cat = { coat: string; sky: string; marks: Shape; eyes: Eyes; nose?: string; ears?: string; ink?: string };

/**
 * Serves both as the filled head and as the clipping outline for the marks, so the coat pattern
 * keeps to the edge when the shape is changed.
 */
const CAT_HEAD = 'M38 124 C36 92 46 58 50 46 C52 40 58 40 62 44 L82 62 C94 59 106 59 118 62 L138 44 C142 40 148 40 150 46 C154 58 164 92 162 124 C160 152 134 164 100 164 C66 164 40 152 38 124Z';

/**
 * Marks may run past the head, because `quietCat` clips them. The side stripes, for instance,
 * start at x 36 although the head begins at 38.
 */
const CATS: Cat[] = [
  { coat: '#F6A04D', sky: '#3E6C8F', eyes: 'bored', marks: [line('M100 58 V82 M84 60 V76 M116 60 V76', '#D97A26', 7), both(line('M36 118 H56 M38 134 H54', '#D97A26', 7)), oval(100, 140, 32, 20, '#FFE2BF')] },
  { coat: '#3A3848', sky: '#F2B8A2', eyes: 'bored', ink: '#15141D', marks: [area('M100 104 C112 124 134 132 134 170 H66 C66 132 88 124 100 104Z', '#F5F2EE')] },
  { coat: '#F7F1E8', sky: '#9A83D6', eyes: 'bored', marks: [area('M30 30 H96 C96 80 84 112 44 112Z', '#E59A52'), area('M170 30 H122 C116 70 130 96 164 100Z', '#4B4657')] },
  { coat: '#A9B2C3', sky: '#F5D04E', eyes: 'bored', marks: [line('M100 58 V80 M86 60 V74 M114 60 V74', '#7F8AA0', 7), oval(100, 142, 30, 18, '#E4E8EF')] },
];

/**
 * The head is clipped anew on every call, and `inside` takes its id from a running counter. Two
 * calls with the same index therefore differ in their clip ids, though they look alike.
 */
export const quietCat = (index: number): Shape => {
  const { coat, sky, marks, eyes, ink } = CATS[index];
  // The inner ears come after the marks so that no patch covers them. The speech bubble stays
  // outside `place` and keeps its spot, while the cat moves down to clear it: the right ear's peak
  // lands near y 59.3, and the body of the bubble ends at 59.
  return [
    backdrop(sky),
    place({ y: 18, x: -6 },
      oval(100, 200, 62, 50, coat),
      area(CAT_HEAD, coat),
      inside(CAT_HEAD, marks),
      both(area('M56 54 L58 78 L74 66Z', '#F29C9C')),
      face({ y: 112, gap: 27, eyes, mouth: 'none', ink }),
      area('M93 126 h14 q-2 8 -7 8 q-5 0 -7 -8z', '#E8788A'),
      line('M100 134 v5 M90 142 h20', ink ?? INK, 3.5),
      both(line('M58 134 L34 130 M58 142 L36 146', '#ffffffaa', 2.5)),
    ),
    silence(),
  ];
};

/**
 * The animals below call this while the module loads, so it has to be defined above them. They
 * draw their own mouths, hence 'none'; a missing `ink` leaves the default of `face` in force.
 */
const bored = (y: number, gap: number, ink?: string): Shape => face({ y, gap, eyes: 'bored', mouth: 'none', ink });

const CAPYBARA: Shape = [oval(100, 206, 66, 56, '#A9744A'), both(oval(62, 66, 13, 12, '#8A5A36'), oval(62, 68, 6, 6, '#6E4527')), box(100, 112, 104, 108, 44, '#B98255'), box(100, 134, 66, 58, 26, '#8A5A36'), both(oval(88, 120, 5, 6, '#54341E')), line('M100 130 v12 M88 146 h24', '#54341E', 4), bored(94, 36), dot(100, 46, 14, '#FF9F1C'), line('M100 33 q6 -8 12 -5', '#4CAF6D', 5)];
/**
 * The gap of 36 puts the eyes at x 64 and 136, exactly on the middles of the two bumps. Bumps and
 * eyes have to move together.
 */
const FROG: Shape = [oval(100, 204, 70, 50, '#5FAF4E'), both(dot(64, 76, 24, '#74C365')), oval(100, 118, 66, 46, '#74C365'), oval(100, 142, 46, 20, '#D9F0B4'), bored(76, 36), line('M66 124 H134', '#2F6B2A', 4.5), both(dot(92, 108, 2.5, '#2F6B2A'))];
const SLOTH: Shape = [oval(100, 208, 70, 56, '#9C8468'), oval(100, 108, 60, 56, '#A9907A'), oval(100, 114, 48, 42, '#F3E2C6'), both(area('M60 126 C54 112 66 94 88 100 C96 106 90 118 80 122 C72 126 66 130 60 126Z', '#7A5F49')), bored(112, 23), oval(100, 124, 9, 7, INK), line('M82 138 C92 142 108 142 118 138', INK, 4), area('M70 62 C84 44 112 42 128 60 C112 56 104 70 98 60 C90 68 82 58 70 62Z', '#8A7058')];
/**
 * The eye patches are nearly as dark as the usual ink, so the eyes get a darker one. `both`
 * mirrors the tilt as well, so one angle of 24 makes the patches lean towards each other.
 */
const PANDA: Shape = [oval(100, 208, 68, 54, '#2F2E3D'), both(dot(56, 66, 20, '#2F2E3D')), oval(100, 112, 64, 56, '#FFFFFF'), both(oval(74, 112, 19, 23, '#2F2E3D', 24)), bored(112, 25, '#15141D'), oval(100, 130, 9, 6, '#2F2E3D'), line('M100 134 v6 M90 144 h20', '#2F2E3D', 4)];
const DUCK: Shape = [oval(100, 206, 64, 52, '#FFD23F'), oval(100, 106, 56, 56, '#FFDD55'), line('M100 50 C96 38 104 30 114 32 M100 50 C92 42 88 36 90 30', '#FFD23F', 6), bored(98, 28), area('M66 124 C80 112 120 112 134 124 C142 132 134 140 124 140 H76 C66 140 58 132 66 124Z', '#FF8C2E'), line('M70 129 H130', '#C85F10', 4), both(dot(92, 120, 2, '#C85F10'))];
const OWL_HEAD = 'M40 40 C54 56 74 60 100 60 C126 60 146 56 160 40 C162 76 160 108 156 130 C150 156 126 166 100 166 C74 166 50 156 44 130 C40 108 38 76 40 40Z';
/**
 * Each feather starts 6 left of its point and is 12 wide, which centres it there. The pale discs
 * span 50 to 102 and 98 to 150, so they overlap by 4 in the middle, where the beak is laid over
 * them.
 */
const OWL: Shape = [oval(100, 206, 66, 60, '#7B5A45'), area(OWL_HEAD, '#95705A'), both(dot(76, 104, 26, '#F3DFC3')), bored(104, 24), area('M90 116 H110 L100 134Z', '#F5A623'), [[74, 148], [100, 152], [126, 148], [87, 162], [113, 162]].map(([x, y]) => line(`M${x - 6} ${y} q6 7 12 0`, '#D9BDA0', 4))];
const SHIBA_HEAD = 'M40 120 C38 92 48 56 54 44 C57 38 62 39 66 44 L84 64 C95 61 105 61 116 64 L134 44 C138 39 143 38 146 44 C152 56 162 92 160 120 C158 148 134 166 100 166 C66 166 42 148 40 120Z';
/**
 * The cheek ovals reach out to x 24, well beyond the head, and are cut to its outline. Ears, eyes
 * and nose follow outside the clip.
 */
const SHIBA: Shape = [oval(100, 208, 66, 54, '#E08E45'), area(SHIBA_HEAD, '#EFA35B'), inside(SHIBA_HEAD, both(oval(60, 140, 36, 30, '#FFF3E0')), oval(100, 146, 36, 34, '#FFF3E0'), both(oval(76, 88, 9, 6, '#FFF3E0', -12))), both(area('M58 54 L58 78 L74 66Z', '#C46F2C')), bored(108, 25), oval(100, 126, 11, 8, INK), line('M100 132 v8 M88 144 h24', INK, 4)];

const QUIET: [Shape, string][] = [[CAPYBARA, '#9BD4C5'], [FROG, '#F7C6D9'], [SLOTH, '#6FAE8D'], [PANDA, '#F48C7F'], [DUCK, '#5AA9E6'], [OWL, '#B9A7EC'], [SHIBA, '#A8D5F2']];

/**
 * All these animals share one shift and scale, which makes room for the bubble. The bubble is
 * added afterwards, unscaled, so it matches the one of the cats.
 */
export const quiet = (index: number): Shape => [backdrop(QUIET[index][1]), place({ x: -4, y: 14, size: 0.98 }, QUIET[index][0]), silence()];

/* Friends of unequal size. */

const chick: Shape = [oval(100, 100, 17, 16, '#FFD93B'), face({ y: 97, gap: 6, eyes: 'dots', mouth: 'none' }), area('M95 101 h10 l-5 6z', '#FF8C2E'), line('M100 84 q-2 -6 3 -8', '#FFD93B', 4)];
/**
 * The small friends are drawn around (100, 100), as `on` expects. `face` does not shrink its eyes:
 * each is 4.2 wide to either side, so a gap must stay above 4.2 or the two would touch.
 */
const mouse: Shape = [both(dot(86, 88, 9, '#B8B3C6'), dot(86, 88, 5, '#F3A9BC')), oval(100, 102, 17, 15, '#CFCADB'), face({ y: 100, gap: 7, mouth: 'none' }), dot(100, 106, 3, '#F0718A')];
const snail: Shape = [area('M72 112 H118 C130 112 132 100 126 90 L118 96 C116 104 108 104 100 104Z', '#F3CF9B'), dot(94, 94, 18, '#E8697B'), line('M94 94 q8 -2 6 -9 q-9 -6 -14 4 q-1 14 12 14', '#B8434F', 3.5), line('M124 92 l4 -10 M118 94 l-1 -11', '#F3CF9B', 3), dot(128, 81, 3, INK), dot(117, 82, 3, INK)];
const bird: Shape = [area('M76 104 L60 96 L64 112Z', '#2F80ED'), oval(96, 102, 22, 16, '#4AA3FF'), oval(100, 108, 14, 9, '#D6EBFF'), area('M84 98 q12 -6 18 4 q-10 10 -18 -4z', '#2F80ED'), dot(107, 97, 3, INK), area('M116 98 l10 4 l-10 4z', '#FFB020')];
const ladybird: Shape = [line('M86 92 l-5 -9 M114 92 l5 -9', INK, 3), area('M78 112 a22 22 0 0 1 44 0z', '#E63946'), area('M90 95 a12 10 0 0 1 20 0z', INK), line('M100 94 V112', INK, 2.5), both(dot(90, 104, 3.4, INK))];
const frogling: Shape = [both(dot(89, 90, 8, '#74C365'), dot(89, 89, 3.5, INK)), oval(100, 102, 20, 12, '#74C365'), line('M90 104 q10 6 20 0', '#2F6B2A', 3)];
/**
 * After the first point the spines are given in relative steps, so moving that point moves the
 * whole back, but not the belly or the face.
 */
const hedgehog: Shape = [area('M74 112 l-2 -8 l7 0 l-3 -9 l8 2 l1 -10 l8 5 l5 -9 l5 8 l8 -5 l1 9 l8 0 l-3 8 l6 4 l-5 5z', '#7A5B48'), oval(100, 107, 17, 10, '#F3DDBF'), face({ y: 104, gap: 7, mouth: 'none' }), dot(100, 109, 3, INK)];
/**
 * The mouth needs the small drop: 102 + 7 = 109 lies on the body, while the default of 16 would
 * put it at 118, below the lower edge at 116.
 */
const crab: Shape = [both(line('M82 104 L72 92', '#E8503A', 5), dot(70, 88, 8, '#E8503A'), area('M70 90 L64 78 L76 78Z', '#0000')), oval(100, 104, 20, 12, '#F0644E'), face({ y: 102, gap: 7, mouth: 'smile', drop: 7 })];
/**
 * The clip path repeats the body's oval as two arcs, because `inside` takes path data. The stripes
 * run from 86 to 118 and are cut to the body's 88 to 116. Change the oval and the path together.
 */
const bee: Shape = [both(oval(88, 86, 10, 14, '#ffffffcc', -30)), oval(100, 102, 20, 14, '#FFC93C'), inside('M80 102 a20 14 0 1 0 40 0 a20 14 0 1 0 -40 0z', line('M85 86 V118 M115 86 V118', INK, 5)), face({ y: 100, gap: 6, mouth: 'smile', drop: 6 })];

/**
 * Brings the friend's middle to height `y`. The chick at 62 with size 1.25 has its lower edge,
 * 116, at 62 + 16 × 1.25 = 82; the bear's head begins at 70, so the chick overlaps it by 12 and
 * seems to sit there.
 */
const on = (friend: Shape, y: number, size = 1.25, x = 0): Shape => place({ x, y: y - 100, size }, friend);

const bear: Shape = [oval(100, 212, 70, 56, '#8C5A3C'), both(dot(54, 84, 18, '#8C5A3C'), dot(54, 84, 9, '#E0AC82')), oval(100, 122, 62, 52, '#A36C49'), oval(100, 140, 26, 19, '#E9C6A0'), oval(100, 131, 9, 6, INK), face({ y: 114, gap: 27, mouth: 'smile', drop: 30, cheeks: '#FF7D7D55' })];
const elephant: Shape = [oval(100, 214, 66, 52, '#7C93B8'), both(oval(40, 120, 34, 40, '#8CA3C7'), oval(42, 122, 22, 28, '#F2B6C6')), oval(100, 114, 50, 50, '#9DB4D6'), face({ y: 108, gap: 26, mouth: 'none', cheeks: '#FF7D9455' }), line('M100 126 C100 156 104 172 122 170', '#8CA3C7', 21), line('M92 138 h14 M93 150 h14', '#7C93B8', 3)];
/**
 * The brown patch is kept out of `both`, so it surrounds only the eye at x 124.
 */
const dog: Shape = [oval(100, 214, 62, 54, '#F3E6D3'), oval(100, 120, 54, 52, '#FBF1E2'), inside('M46 68 H154 V172 H46Z', oval(126, 108, 26, 30, '#C98B57')), both(area('M58 84 C36 78 28 106 34 136 C40 150 56 142 58 126 C60 110 62 98 66 88Z', '#A86B3C')), face({ y: 112, gap: 24, mouth: 'none' }), oval(100, 128, 11, 8, INK), line('M100 134 v6 M88 139 q6 8 12 1 q6 7 12 -1', INK, 3.5), area('M94 145 h12 v8 a6 6 0 0 1 -12 0z', '#FF7D8A')];
const hippo: Shape = [oval(100, 214, 72, 54, '#9A7FA8'), both(dot(62, 78, 12, '#9A7FA8'), dot(62, 79, 6, '#E9A9BC')), box(100, 108, 96, 76, 36, '#B096BE'), oval(100, 142, 60, 32, '#C5AED1'), both(oval(80, 130, 6, 5, '#7B6189')), face({ y: 104, gap: 26, mouth: 'none' }), line('M64 148 q36 16 72 0', '#7B6189', 4), both(box(80, 157, 9, 10, 3, '#fff'))];
/**
 * Twelve points, 30 degrees apart, on an ellipse about the lion's head at (100, 122). Step 0 gives
 * (156, 122) and step 3 gives (100, 174). Neighbours are under 30 apart, so discs of radius 19
 * close into a ring.
 */
const MANE = Array.from({ length: 12 }, (_, i) => [100 + 56 * Math.cos((i * Math.PI) / 6), 122 + 52 * Math.sin((i * Math.PI) / 6)].map(Math.round));
const lion: Shape = [oval(100, 218, 60, 46, '#E8A33D'), MANE.map(([x, y]) => dot(x, y, 19, '#C8602B')), both(dot(62, 84, 12, '#F5B94F')), oval(100, 122, 48, 46, '#F9C866'), oval(100, 140, 22, 15, '#FFF0D0'), area('M92 128 h16 q-2 9 -8 9 q-6 0 -8 -9z', '#7A3B22'), face({ y: 115, gap: 22, eyes: 'happy', mouth: 'cat', drop: 27 })];
const pig: Shape = [oval(100, 214, 66, 54, '#F092A6'), both(area('M50 94 C44 72 52 64 62 68 L82 80Z', '#EE8AA0')), oval(100, 122, 58, 50, '#F8AFC0'), face({ y: 112, gap: 27, mouth: 'smile', drop: 38 }), oval(100, 132, 19, 13, '#EE8AA0'), both(oval(93, 132, 3.5, 5, '#B85069'))];
/**
 * The white cheeks repeat the lower curve of the head point for point. Edit both paths alike, or
 * orange shows beneath the white.
 */
const fox: Shape = [oval(100, 214, 60, 52, '#D9622B'), both(area('M44 106 L46 54 C48 48 54 50 58 54 L88 82Z', '#E8743B'), area('M52 90 L54 64 L72 82Z', '#5A2F22')), area('M36 118 C50 84 74 76 100 76 C126 76 150 84 164 118 C146 146 124 168 100 168 C76 168 54 146 36 118Z', '#EE8146'), area('M36 118 C60 112 86 122 100 148 C114 122 140 112 164 118 C146 146 124 168 100 168 C76 168 54 146 36 118Z', '#FFF3E4'), face({ y: 116, gap: 26, eyes: 'happy', mouth: 'none' }), oval(100, 150, 9, 7, INK)];
/**
 * The tusks come before the whisker pads, which hide their roots.
 */
const walrus: Shape = [oval(100, 214, 76, 60, '#7A6A72'), oval(100, 116, 56, 52, '#94828B'), both(area('M82 142 C82 162 84 176 90 182 C96 174 96 160 96 144Z', '#FFFBEF')), both(oval(82, 134, 22, 18, '#B7A5AC')), oval(100, 122, 10, 7, INK), both([[74, 132], [84, 138], [74, 142]].map(([x, y]) => dot(x, y, 2, '#7A6A72'))), face({ y: 106, gap: 25, mouth: 'none' })];
const llama: Shape = [box(100, 180, 66, 90, 30, '#F4E9DA'), both(area('M68 74 C60 50 66 36 74 38 C82 44 84 60 84 74Z', '#F4E9DA'), area('M72 66 C68 52 70 46 74 46 C78 52 79 60 79 68Z', '#F0A8A8')), oval(100, 108, 44, 50, '#FBF3E8'), [78, 92, 108, 122].map((x) => dot(x, 70, 13, '#FBF3E8')), oval(100, 130, 21, 17, '#EBD9C2'), oval(100, 123, 7, 5, INK), face({ y: 104, gap: 24, eyes: 'sleepy', mouth: 'smile', drop: 30, cheeks: '#FF7D7D55' }), line('M68 166 C84 174 116 174 132 166', '#E8503A', 8), dot(100, 178, 7, '#FFC93C')];

/**
 * The friend follows the big animal in each pair and so appears in front of it. Its height is
 * chosen for that animal's head; swapping friends usually means a new height.
 */
const FRIENDS: [Shape, string][] = [
  [[bear, on(chick, 62)], '#F7CF6B'],
  [[elephant, on(mouse, 58)], '#F6A6B2'],
  [[dog, on(snail, 56, 1.2)], '#8CCFB4'],
  [[hippo, on(bird, 56, 1.2)], '#FFD9A0'],
  [[lion, on(ladybird, 48, 1.1)], '#7FC4E8'],
  [[pig, on(frogling, 66, 1.2)], '#B9DE8A'],
  [[fox, on(hedgehog, 64, 1.25)], '#4F8A8B'],
  [[walrus, on(crab, 56, 1.25)], '#A9D8EA'],
  [[llama, on(bee, 44, 1)], '#C79AD9'],
];

export const friends = (index: number): Shape => [backdrop(FRIENDS[index][1]), dot(100, 100, 78, '#ffffff30'), place({ y: 4, size: 1 }, FRIENDS[index][0])];
