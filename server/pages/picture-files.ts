import { readFile } from 'node:fs/promises';
import { join } from 'node:path';
import { Hono } from 'hono';
import type { Env } from '../reply';

const TYPES = { png: 'image/png', webp: 'image/webp', mp4: 'video/mp4' };

type Ending = keyof typeof TYPES;

/** The pictures of one folder, by their file names. */
export const pictureFiles = (folder: string, ...endings: Ending[]) =>
  new Hono<Env>().get(`/:file{[\\w -]+\\.(?:${endings.join('|')})}`, async (c) => {
    const name = c.req.param('file')!;
    const picture = await readFile(join(folder, name)).catch(() => null);
    const type = TYPES[name.split('.')[1] as Ending];
    return picture ? c.body(picture, 200, { 'Content-Type': type, 'Cache-Control': 'max-age=86400' }) : c.notFound();
  });
