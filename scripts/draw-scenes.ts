/**
 * `npx tsx scripts/draw-scenes.ts` turns the drawn scenes into the photos that students post on the local server, and one
 * of them into the plaza's banner.
 */
import { mkdirSync, readdirSync, writeFileSync } from 'node:fs';
import sharp from 'sharp';

const SOURCES = 'scripts/scenes';
const FOLDER = 'server/pictures';
/** A feed shows dozens of them. */
const LIMIT = 50_000;

async function photo(file: string) {
  for (let quality = 86; ; quality -= 6) {
    const bytes = await sharp(`${SOURCES}/${file}`).webp({ quality, effort: 6 }).toBuffer();
    if (bytes.length < LIMIT) return bytes;
  }
}

async function main() {
  mkdirSync(FOLDER, { recursive: true });
  for (const file of readdirSync(SOURCES)) {
    writeFileSync(`${FOLDER}/${file.replace('.svg', '.webp')}`, await photo(file));
  }
  await sharp(`${SOURCES}/lake.svg`).resize(720).webp({ quality: 80, effort: 6 }).toFile('assets/images/campus-lake.webp');
}

void main();
