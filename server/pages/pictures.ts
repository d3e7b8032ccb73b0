import { readFile } from 'node:fs/promises';
import { join } from 'node:path';
import { Hono } from 'hono';
import type { Env } from '../reply';
import { pictureFiles } from './picture-files';

/** What students photograph, as drawn by scripts/draw-scenes.ts or on their own phones, and the picture of a message. */
export const pictures = () =>
  new Hono<Env>()
    .route('/', pictureFiles(join(__dirname, '..', 'pictures'), 'webp'))
    .get('/study-evening.svg', async (c) =>
      c.body(await studyEvening(), 200, { 'Content-Type': 'image/svg+xml', 'Cache-Control': 'max-age=86400' }),
    );

/** Readers at a table under a lamp, put together from the app's own faces. */
async function studyEvening(): Promise<string> {
  const reader = async (name: string, x: number, size: number) => {
    const face = await readFile(join(__dirname, '..', '..', 'assets', 'images', 'Userpics', `${name}.png`));
    const middle = `cx="${x}" cy="${262 - size / 2}" r="${size / 2}"`;
    return `<clipPath id="c${x}"><circle ${middle}/></clipPath><image clip-path="url(#c${x})" x="${x - size / 2}" y="${262 - size}"
      width="${size}" height="${size}" href="data:image/png;base64,${face.toString('base64')}"/>`;
  };
  const readers = await Promise.all([reader('Funny Bunny-2', 170, 164), reader('Guacamole-1', 358, 196), reader('No Comments', 546, 164)]);
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 716 336"><path fill="#22407f" d="M0 0h716v336H0z"/>
    <rect x="584" y="28" width="104" height="82" rx="12" fill="#0f2a5f"/><circle cx="650" cy="62" r="14" fill="#ffdf8a"/>
    <path fill="#ff8a6b" d="M36 40h18v54H36z"/><path fill="#ffc93c" d="M58 50h16v44H58z"/><path fill="#a9e5d0" d="M78 36h20v58H78z"/>
    <rect x="28" y="92" width="124" height="8" rx="4" fill="#f0b36b"/><path fill="#f0b36b" d="M0 262h716v74H0z"/>${readers.join('')}</svg>`;
}
