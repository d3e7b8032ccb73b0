/** `npx tsx scripts/draw-free-day.ts` draws the mascot on a day off: in its hammock, swinging, fast asleep. */
import sharp from 'sharp';
import { area, backdrop, box, dot, line, oval, svg, type Shape } from './avatars/pen';

const FRAMES = 30;
const DURATION = 3000;
const EDGE = 240;

/** The hammock hangs from a point far above, around which it swings. */
const PIVOT = { x: 100, y: -40 };
const SWING = 4;

const BLUE = '#0B4DB0';

function swung(x: number, y: number, degrees: number): string {
  const turn = (degrees * Math.PI) / 180;
  const [dx, dy] = [x - PIVOT.x, y - PIVOT.y];
  const to = [PIVOT.x + dx * Math.cos(turn) - dy * Math.sin(turn), PIVOT.y + dx * Math.sin(turn) + dy * Math.cos(turn)];
  return to.map((one) => one.toFixed(2)).join(' ');
}

/** A letter of sleep rises by some points and fades away on the way. */
function letter(d: string, width: number, moment: number): Shape {
  const opacity = Math.min(1, 4 * moment, 2.2 * (1 - moment));
  return [
    `<g transform="translate(${5 * moment} ${8 - 16 * moment})" opacity="${opacity.toFixed(2)}">`,
    line(d, BLUE, width),
    '</g>',
  ];
}

/** `moment` runs from 0 to 1 and begins again. */
function draw(moment: number): Shape {
  const degrees = SWING * Math.sin(2 * Math.PI * moment);
  return [
    backdrop('#B9D7FF'),
    dot(44, 44, 13, '#FFC93C'),
    area('M-10 168 Q50 138 110 164 T220 156 V210 H-10Z', '#8CCBA0'),
    line(`M2 84 L${swung(34, 106, degrees)} M198 84 L${swung(166, 106, degrees)}`, BLUE),
    `<g transform="rotate(${degrees.toFixed(3)} ${PIVOT.x} ${PIVOT.y})">`,
    '<g transform="rotate(-7 100 100)">',
    box(100, 88, 92, 72, 21, '#fff'),
    area('M54 78 V73 a21 21 0 0 1 21 -21 h50 a21 21 0 0 1 21 21 v5z', '#FFC93C'),
    box(78.5, 51, 9, 20, 4.5, BLUE),
    box(121.5, 51, 9, 20, 4.5, BLUE),
    line('M77 94 q6 6 12 0 M111 94 q6 6 12 0 M93 106 q7 8 14 0', '#2B2A3A'),
    oval(73, 105, 6.5, 4.5, '#FF9EAA'),
    oval(127, 105, 6.5, 4.5, '#FF9EAA'),
    '</g>',
    area('M30 104 C48 126 152 126 170 104 C166 156 34 156 30 104Z', '#FF8F6B'),
    line('M66 118 q2 18 8 26 M100 121 v24 M134 118 q-2 18 -8 26', '#FFC1A8', 6),
    '</g>',
    letter('M137 38h8l-8 8.8h8', 2.5, (moment + 0.5) % 1),
    letter('M148 22h10l-10 11h10', 3.1, (moment + 0.25) % 1),
  ];
}

async function main() {
  const frames = await Promise.all(
    Array.from({ length: FRAMES }, (_, frame) =>
      sharp(Buffer.from(svg(draw(frame / FRAMES))), { density: (72 * EDGE) / 200 })
        .resize(EDGE, EDGE)
        .png()
        .toBuffer(),
    ),
  );
  const { size } = await sharp(frames, { join: { animated: true } })
    .gif({ loop: 0, delay: frames.map(() => DURATION / FRAMES), colours: 32, dither: 0, effort: 10, interFrameMaxError: 4 })
    .toFile('assets/images/tenor.gif');
  console.log(`${Math.round(size / 1024)} KB`);
}

void main();
