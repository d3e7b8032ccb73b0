import { readFile } from 'node:fs/promises';
import { join } from 'node:path';
import { Hono } from 'hono';
import type { Env } from './reply';

/** The pictures of one folder, by their file names. */
export const pictureFiles = (folder: string, ending: 'png' | 'webp') =>
  new Hono<Env>().get(`/:file{[\\w -]+\\.${ending}}`, async (c) => {
    const picture = await readFile(join(folder, c.req.param('file')!)).catch(() => null);
    return picture
      ? c.body(picture, 200, { 'Content-Type': `image/${ending}`, 'Cache-Control': 'max-age=86400' })
      : c.notFound();
  });
