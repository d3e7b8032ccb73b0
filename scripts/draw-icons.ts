/** `npx tsx scripts/draw-icons.ts` draws what stands outside the app: the mascot as icon, start and tab, and the launcher's actions. */
import { mkdirSync } from 'node:fs';
import sharp from 'sharp';
import { area, box, both, dot, face, line, place, svg, type Shape } from './avatars/pen';
import { greeter, mascot } from './avatars/things';

const FOLDER = 'assets/icons';

/** A phone cuts its icons to any shape it likes, but leaves what lies this near to the middle. */
const SAFE = 0.78;

const disc: Shape = [dot(100, 100, 100, '#1677FF'), dot(100, 100, 84, '#3D8FFF'), mascot()];

/** For icons in the colours of the wallpaper: white where the phone puts its colour, black where nothing is. */
const silhouette: Shape = [
  '<mask id="silhouette">',
  both(line('M46 128 L26 112', '#fff', 10)),
  box(100, 106, 112, 108, 24, '#fff'),
  line('M44 82 H156', '#000', 5),
  both(box(74, 50, 18, 32, 9, '#000'), box(74, 50, 10, 24, 5, '#fff')),
  face({ y: 108, gap: 20, eyes: 'happy', mouth: 'none', ink: '#000' }),
  area('M88 118 h24 a12 13 0 0 1 -24 0z', '#000'),
  '</mask><rect width="200" height="200" fill="#fff" mask="url(#silhouette)"/>',
];

const BLUE = '#1677FF';

/** What the launcher's actions show, on a pale ground. */
const calendar: Shape = [
  box(100, 104, 84, 76, 16, BLUE),
  line('M80 60 V74 M120 60 V74', BLUE, 9),
  line('M70 90 H130', '#fff', 6),
  [0, 1, 2].map((column) => dot(78 + 22 * column, 108, 5.5, '#fff')),
  [0, 1].map((column) => dot(78 + 22 * column, 125, 5.5, '#fff')),
];
const arrival: Shape = [line('M100 58 V112 M78 92 L100 114 L122 92', BLUE, 11), line('M62 116 V136 H138 V116', BLUE, 11)];
const bolt: Shape = area('M108 54 L68 110 H94 L90 146 L132 88 H105 Z', BLUE);
const page: Shape = [
  area('M72 56 h38 l22 22 v58 a8 8 0 0 1 -8 8 h-52 a8 8 0 0 1 -8 -8 v-72 a8 8 0 0 1 8 -8z', BLUE),
  line('M82 92 H114 M82 108 H114 M82 124 H102', '#fff', 6),
];

const PICTURES: [file: string, edge: number, shape: Shape][] = [
  ['icon.png', 1024, greeter()],
  ['adaptive.png', 1024, place({ size: SAFE }, mascot())],
  ['monochrome.png', 1024, place({ size: SAFE }, silhouette)],
  ['start.png', 768, disc],
  ['favicon.png', 96, disc],
  ['action-schedule.png', 432, place({ size: SAFE }, calendar)],
  ['action-import.png', 432, place({ size: SAFE }, arrival)],
  ['action-efficiency.png', 432, place({ size: SAFE }, bolt)],
  ['action-documents.png', 432, place({ size: SAFE }, page)],
];

async function main() {
  mkdirSync(FOLDER, { recursive: true });
  for (const [file, edge, shape] of PICTURES) {
    await sharp(Buffer.from(svg(shape)), { density: (72 * edge) / 200 })
      .resize(edge, edge)
      .png({ palette: true, colours: 128, effort: 10 })
      .toFile(`${FOLDER}/${file}`);
  }
}

void main();
