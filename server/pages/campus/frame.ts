import type { Context } from 'hono';
import { html } from 'hono/html';
import { LANGUAGES } from '@/i18n/languages';
import { languageOf } from '../../texts';

export type Content = ReturnType<typeof html>;

/** A text in the reader's language. The tools speak all seven, the pages of the campus itself two. */
export type Say = (
  chinese: string,
  english: string,
  ...more: [] | [traditional: string, japanese: string, korean: string, french: string, spanish: string]
) => string;

export function sayTo(c: Context): Say {
  const language = languageOf(c);
  const place = LANGUAGES.findIndex(({ code }) => code === language);
  return (chinese, english, ...[traditional, ...more]) =>
    [chinese, traditional, english, ...more][place] ?? (language.startsWith('zh') ? chinese : english);
}

/** A page of the campus site, made for phones. */
export const frame = (say: Say, title: string, content: Content) => html`<!doctype html>
  <html lang="${say('zh-CN', 'en', 'zh-TW', 'ja', 'ko', 'fr', 'es')}">
    <head>
      <meta charset="utf-8" />
      <meta name="viewport" content="width=device-width, initial-scale=1" />
      <title>${title}</title>
      <style>
        :root { color-scheme: light; --ink: #1f2d27; --quiet: #66716b; --line: #dfe3d8; --main: #1b6e4a; --wash: #e5eee6; }
        * { box-sizing: border-box; }
        body { margin: 0; background: #fbfaf6; color: var(--ink); font: 16px/1.55 system-ui, sans-serif; }
        main { max-width: 560px; margin: 0 auto; padding: 24px 20px 48px; }
        h1 { margin: 0 0 4px; font: 700 27px/1.3 Georgia, 'Noto Serif CJK SC', serif; }
        h2 { margin: 32px 0 4px; font-size: 18px; }
        p { margin: 0 0 16px; }
        a { color: var(--main); }
        small, .quiet { color: var(--quiet); font-size: 14px; }
        ul { margin: 0; padding: 0; list-style: none; }
        li { display: flex; align-items: center; gap: 12px; min-height: 56px; padding: 10px 0; border-bottom: 1px solid var(--line); }
        li > :first-child:not(:last-child) { flex: 1; }
        li a { color: inherit; text-decoration: none; }
        li small { display: block; }
        b.number { color: var(--main); font-size: 18px; font-variant-numeric: tabular-nums; }
        button, .button { display: inline-block; min-height: 48px; padding: 11px 20px; border: 0; border-radius: 12px; background: var(--main);
          color: #fff; font: inherit; font-weight: 600; text-decoration: none; }
        button.soft { background: var(--wash); color: var(--main); }
        input { width: 100%; min-height: 44px; padding: 8px 12px; border: 1px solid var(--line); border-radius: 10px; background: #fff;
          color: inherit; font: inherit; }
        img { max-width: 100%; }
      </style>
    </head>
    <body>
      ${content}
    </body>
  </html>`;
