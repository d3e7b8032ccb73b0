import { readFile } from 'node:fs/promises';
import { join } from 'node:path';
import { Hono, type Context } from 'hono';
import type { Env } from '../../reply';
import { sayTo } from './frame';
import { average, board, find, focus, hours, library, market, notice, wordCards } from './pages';

/** Small pages that a student would use, with everything that the app's browser has to cope with. */
export const campus = () =>
  new Hono<Env>()
    .get('/average', (c) => c.html(average(sayTo(c))))
    .get('/focus', (c) => c.html(focus(sayTo(c))))
    .get('/library', (c) => c.html(library(sayTo(c))))
    .get('/hours', (c) => c.html(hours(sayTo(c))))
    .get('/board', (c) => c.html(board(sayTo(c), adsOrigin(c))))
    .get('/market', (c) => c.html(market(sayTo(c))))
    .get('/find', (c) => c.html(find(sayTo(c), c.req.query('q') ?? '')))
    .get('/words.json', (c) => c.json(wordCards()))
    .get('/words.js', async (c) => c.body(await file('words.js'), 200, { 'Content-Type': 'text/javascript' }))
    .get('/rain.svg', async (c) => c.body(await file('rain.svg'), 200, { 'Content-Type': 'image/svg+xml' }))

    // A day as any other: some things are gone, closed or for others only.
    .get('/catalogue', (c) => {
      const say = sayTo(c);
      return c.html(notice(say, say('正在维护', 'Under repair'), say('明天再来看看。', 'Come back tomorrow.')), 500);
    })
    .get('/staff', (c) => {
      const say = sayTo(c);
      return c.html(notice(say, say('馆员入口', 'For the staff'), say('请从校园网登录。', 'Sign in from the campus.')), 403);
    })
    .get('/files/lab-report.pdf', (c) => c.body(pdf('Your first lab report'), 200, { 'Content-Type': 'application/pdf' }))
    .get('/files/algebra', (c) =>
      c.body(pdf('Linear algebra in pictures'), 200, {
        'Content-Type': 'application/pdf',
        'Content-Disposition': `attachment; filename="algebra.pdf"; filename*=UTF-8''${encodeURIComponent('线性代数.pdf')}`,
      }),
    )
    .get('/files/winter.pdf', (c) => {
      const say = sayTo(c);
      return c.html(notice(say, say('请先登录', 'Sign in first'), say('需要读者证号。', 'You need the number of your card.')));
    })
    .get('/files/map.png', async (c) => c.body(await file('map.png'), 200, { 'Content-Type': 'image/png' }))

    .get('/ads/banner.svg', (c) => c.body(BANNER, 200, { 'Content-Type': 'image/svg+xml' }))
    .get('/ads/frame', (c) => c.html(BANNER))
    .post('/ads/seen', (c) => c.body(null, 204));

const file = (name: string) => readFile(join(__dirname, name));

/** Browsers know this name as their own machine. */
function adsOrigin(c: Context) {
  const url = new URL(c.req.url);
  url.hostname = 'ads.localhost';
  return url.origin;
}

const BANNER = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 560 110" width="100%">
  <rect width="560" height="110" fill="#ffd43b"/>
  <text x="280" y="68" font-family="sans-serif" font-size="34" font-weight="700" text-anchor="middle">BUY! BUY! BUY!</text>
</svg>`;

/** One page with one line. */
function pdf(line: string): string {
  const text = `BT /F1 28 Tf 60 760 Td (${line}) Tj ET`;
  const objects = [
    '<< /Type /Catalog /Pages 2 0 R >>',
    '<< /Type /Pages /Kids [3 0 R] /Count 1 >>',
    '<< /Type /Page /Parent 2 0 R /MediaBox [0 0 595 842] /Contents 4 0 R /Resources << /Font << /F1 5 0 R >> >> >>',
    `<< /Length ${text.length} >>\nstream\n${text}\nendstream`,
    '<< /Type /Font /Subtype /Type1 /BaseFont /Helvetica >>',
  ];
  let body = '%PDF-1.4\n';
  const places = objects.map((object, at) => {
    const place = body.length;
    body += `${at + 1} 0 obj\n${object}\nendobj\n`;
    return `${String(place).padStart(10, '0')} 00000 n \n`;
  });
  const table = `xref\n0 ${objects.length + 1}\n0000000000 65535 f \n${places.join('')}`;
  return `${body}${table}trailer\n<< /Size ${objects.length + 1} /Root 1 0 R >>\nstartxref\n${body.length}\n%%EOF\n`;
}
