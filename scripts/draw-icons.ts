/** `npx tsx scripts/draw-icons.ts` draws the mascot as the phone and the browser show it: icon, start and tab. */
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

const PICTURES: [file: string, edge: number, shape: Shape][] = [
  ['icon.png', 1024, greeter()],
  ['adaptive.png', 1024, place({ size: SAFE }, mascot())],
  ['monochrome.png', 1024, place({ size: SAFE }, silhouette)],
  ['start.png', 768, disc],
  ['favicon.png', 96, disc],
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
