import { readFile } from 'node:fs/promises';
import { Hono } from 'hono';
import { html } from 'hono/html';
import { LANGUAGES } from '@/i18n/languages';
import type { Env } from '../reply';
import { languageOf } from '../texts';
import { ARTICLES } from './help-texts';

/** The app's own letters, for browsers whose system hasn't got them. */
const LETTERS = '@fontsource-variable/roboto/files/roboto-latin-wght-normal.woff2';

/** The article that the app's help page shows; it stands on our own web site. */
export const helpArticle = () =>
  new Hono<Env>()
    .get('/roboto.woff2', async (c) => c.body(await readFile(require.resolve(LETTERS)), 200, { 'Content-Type': 'font/woff2' }))
    .get('/vuq-help', (c) => {
      const language = languageOf(c);
      const { title, intro, parts } = ARTICLES[language];
      const { theme = 'light' } = c.req.query();
      const other = LANGUAGES.find(({ code }) => code === (language === 'en-US' ? 'zh-CN' : 'en-US'))!;
      return c.html(html`<!doctype html>
        <html lang="${language}" data-theme="${theme}">
          <meta charset="utf-8" />
          <meta name="viewport" content="width=device-width, initial-scale=1" />
          <title>${title}</title>
          <style>
            @font-face { font-family: Roboto; font-weight: 100 900; src: url('roboto.woff2') format('woff2'); }
            :root { color-scheme: light; --text: #111827; --quiet: #5b6475; --line: #e8eaee; --link: #0c5ccf; --page: #fff; }
            :root[data-theme=dark] { color-scheme: dark; --text: #fff; --quiet: #c2c2c7; --line: #3d3d40; --link: #79b0ff; --page: #1c1c1e; }
            body { margin: 0 auto; max-width: 640px; padding: 24px 20px 48px; background: var(--page); color: var(--text);
              font: 16px/1.7 -apple-system, BlinkMacSystemFont, 'Segoe UI', Roboto, Helvetica, Arial, sans-serif; overflow-wrap: anywhere; }
            :lang(ko) { word-break: keep-all; }
            header { display: flex; align-items: baseline; gap: 16px; }
            h1 { flex: 1; margin: 0; font-size: 24px; line-height: 1.3; }
            a { display: inline-block; padding: 10px 0; color: var(--link); text-decoration: none; }
            header + p { margin: 4px 0 20px; color: var(--quiet); }
            section { padding: 18px 0; border-top: 1px solid var(--line); }
            h2 { margin: 0 0 6px; font-size: 17px; line-height: 1.4; }
            section p { margin: 0; }
          </style>
          <header>
            <h1>${title}</h1>
            <a href="?lang=${other.code}&theme=${theme}" lang="${other.code}">${other.nativeName}</a>
          </header>
          <p>${intro}</p>
          ${parts.map(
            ([question, answer]) =>
              html`<section>
                <h2>${question}</h2>
                <p>${answer}</p>
              </section>`,
          )}
        </html>`);
    });
