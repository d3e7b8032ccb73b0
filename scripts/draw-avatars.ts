/** `npx tsx scripts/draw-avatars.ts` draws the hundred ready-made avatars and the list that packages them. */
import { mkdirSync, writeFileSync } from 'node:fs';
import sharp from 'sharp';
import { bunny, friends, quiet, quietCat } from './avatars/animals';
import { svg, type Shape } from './avatars/pen';
import { courier, north, party } from './avatars/people';
import { swimmer } from './avatars/sea';
import { delivery, floating, fruit, greeter, guacamole, robot, solid } from './avatars/things';

const FOLDER = 'assets/images/Userpics';
const EDGE = 288;

/** The first picture has the bare name, the others count on from 1. */
const counted = (count: number) => Array.from({ length: count }, (_, index) => (index ? `-${index}` : ''));

const SERIES: [name: string, endings: string[], draw: (index: number) => Shape][] = [
  ['3DDD', counted(5), solid],
  ['Afterclap', counted(10), party],
  ['Cranks', counted(3), robot],
  ['Delivery boy', counted(6), courier],
  ['E-commerce', counted(3), delivery],
  ['Funny Bunny', counted(9), bunny],
  ['Guacamole', counted(4), guacamole],
  ['Juicy', counted(2), fruit],
  ['No Comments', counted(4), quietCat],
  ['No comments', [3, 4, 5, 6, 7, 8, 9].map((number) => ` ${number}`), quiet],
  ['No gravity', counted(4), floating],
  ['OSLO', counted(15), north],
  ['Teamwork', counted(9), friends],
  ['Upstream', counted(18), swimmer],
];

async function main() {
  const series = SERIES.flatMap(([name, endings, draw]) =>
    endings.map((ending, index) => ({ file: `${name}${ending}.png`, shape: draw(index) })),
  );
  series.sort((a, b) => (a.file < b.file ? -1 : 1));
  const pictures = [{ file: 'Morvik.png', shape: greeter() }, ...series];

  mkdirSync(FOLDER, { recursive: true });
  for (const { file, shape } of pictures) {
    await sharp(Buffer.from(svg(shape)), { density: (72 * EDGE) / 200 })
      .resize(EDGE, EDGE)
      .png({ palette: true, colours: 48, dither: 0.4, effort: 10 })
      .toFile(`${FOLDER}/${file}`);
  }

  const list = pictures.map(({ file }) => `  require('@/${FOLDER}/${file}'),`).join('\n');
  writeFileSync(
    'utils/account/userpics.ts',
    `import type { ImageRequireSource } from 'react-native';\n\n/** Written by scripts/draw-avatars.ts. An avatar is remembered by its place here: add new ones at the end. */\nexport const Userpics: readonly ImageRequireSource[] = [\n${list}\n];\n`,
  );
}

void main();
