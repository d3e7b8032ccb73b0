import { html } from 'hono/html';

type Content = ReturnType<typeof html>;

/** A page of this server for whoever tries the app out. It shows by itself what is new. */
export const page = (title: string, intro: string, content: Content | Content[]) => html`<!doctype html>
  <html lang="en">
    <head>
      <meta charset="utf-8" />
      <meta name="viewport" content="width=device-width, initial-scale=1" />
      <meta http-equiv="refresh" content="3" />
      <title>${title} · Morvik</title>
      <style>
        :root { color-scheme: light dark; --page: #f5f5f5; --card: #fff; --text: #303133; --quiet: #666b73; }
        @media (prefers-color-scheme: dark) {
          :root { --page: #1c1c1e; --card: #2c2c2e; --text: #fff; --quiet: #a5a5ad; }
        }
        body { margin: 0 auto; max-width: 440px; padding: 32px 16px; background: var(--page); color: var(--text);
          font: 16px/1.5 system-ui, sans-serif; }
        h1 { margin: 0 0 4px; font-size: 24px; }
        h2 { margin: 32px 0 12px; font-size: 17px; }
        p { margin: 0 0 24px; color: var(--quiet); }
        ol { margin: 0; padding: 0; list-style: none; }
        li { display: flex; align-items: center; gap: 16px; margin-bottom: 12px; padding: 16px; border-radius: 14px;
          background: var(--card); }
        li > span { flex: 1; min-width: 0; overflow-wrap: anywhere; }
        time, small { display: block; color: var(--quiet); font-size: 14px; }
        li > time { width: 64px; }
        strong { font-size: 24px; letter-spacing: 2px; font-variant-numeric: tabular-nums; user-select: all; }
      </style>
    </head>
    <body>
      <h1>${title}</h1>
      <p>${intro}</p>
      ${content}
    </body>
  </html>`;
