import { readFile } from 'node:fs/promises';
import { join } from 'node:path';
import { Hono } from 'hono';
import { html } from 'hono/html';
import type { Env } from '../../reply';
import { page } from '../page';
import { SHARES } from './shares';

/** Files as students have them. Each with a timetable holds that of the practice school. */
const FILES: Record<string, string> = {
  'timetable.xlsx': 'A timetable',
  'timetable.xls': 'The same, as many school systems save it: a web page in GBK under another name',
  'timetable.jpg': 'The same as a picture',
  'shopping.xlsx': 'A spreadsheet without any timetable',
  'friends.png': 'A picture without any timetable',
};

/** What there is to try the imports with. */
export const samples = () =>
  new Hono<Env>()
    .get('/', (c) =>
      c.html(
        page(
          'Samples',
          'Save a file and import it, or open it as another app of the phone would.',
          html`<ol>
            ${Object.entries(FILES).map(
              ([name, about]) =>
                html`<li>
                  <span><a href="samples/${name}" download>${name}</a><small>${about}</small></span>
                  <a href="/file-open?uri=${encodeURIComponent(new URL(`/samples/${name}`, c.req.url).href)}">Open</a>
                </li>`,
            )}
            </ol>
            <h2>Messages of another timetable app</h2>
            <ol>
              ${Object.entries(SHARES).map(
                ([key, about]) => html`<li><span>这是我的课表，分享口令为「${key}」<small>${about}</small></span></li>`,
              )}
          </ol>`,
        ),
      ),
    )
    .get('/:name', async (c) => {
      const name = c.req.param('name');
      if (!(name in FILES)) return c.notFound();
      return c.body(await readFile(join(__dirname, name)));
    });
