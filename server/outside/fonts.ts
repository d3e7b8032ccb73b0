import { readFile } from 'node:fs/promises';
import { Hono } from 'hono';
import type { Env } from '../reply';

/** Free fonts of a like kind stand in for the two that students can download. */
const files: Record<string, string> = {
  'HarmonyOSRegular.ttf': '@expo-google-fonts/manrope/400Regular/Manrope_400Regular.ttf',
  'Xiaolai-Regular.ttf': '@expo-google-fonts/zcool-kuaile/400Regular/ZCOOLKuaiLe_400Regular.ttf',
};

/** The host that the app fetches its downloadable fonts from. */
export function fonts() {
  const app = new Hono<Env>();
  app.get('/:file', async (c) => {
    const file = c.req.param('file');
    if (!Object.hasOwn(files, file)) return c.notFound();
    return c.body(await readFile(require.resolve(files[file])), 200, { 'Content-Type': 'font/ttf' });
  });
  return app;
}
