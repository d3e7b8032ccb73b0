import { Hono } from 'hono';
import { html } from 'hono/html';

export interface Letter {
  to: string;
  code: string;
  sent: Date;
}

/** Stands in for the students' e-mail. Codes live in memory only. */
export function createMailbox(say: (line: string) => void) {
  const letters: Letter[] = [];
  return {
    letters,
    deliver(letter: Letter) {
      letters.unshift(letter);
      letters.length = Math.min(letters.length, 20);
      say(`Mail for ${letter.to}: the code is ${letter.code}`);
    },
    /** The newest code sent to this address. */
    codeFor: (email: string) => letters.find(({ to }) => to === email.toLowerCase())?.code,
  };
}

export type Mailbox = ReturnType<typeof createMailbox>;

export function mailboxPage({ letters }: Mailbox) {
  const time = new Intl.DateTimeFormat('en-GB', { timeStyle: 'medium' });
  return new Hono().get('/', (c) =>
    c.html(html`<!doctype html>
      <html lang="en">
        <head>
          <meta charset="utf-8" />
          <meta name="viewport" content="width=device-width, initial-scale=1" />
          <meta http-equiv="refresh" content="3" />
          <title>Mailbox · Morvik</title>
          <style>
            :root { color-scheme: light dark; --page: #f5f5f5; --card: #fff; --text: #303133; --quiet: #666b73; }
            @media (prefers-color-scheme: dark) {
              :root { --page: #1c1c1e; --card: #2c2c2e; --text: #fff; --quiet: #a5a5ad; }
            }
            body { margin: 0 auto; max-width: 440px; padding: 32px 16px; background: var(--page); color: var(--text);
              font: 16px/1.5 system-ui, sans-serif; }
            h1 { margin: 0 0 4px; font-size: 24px; }
            p { margin: 0 0 24px; color: var(--quiet); }
            ol { margin: 0; padding: 0; list-style: none; }
            li { display: flex; align-items: center; gap: 16px; margin-bottom: 12px; padding: 16px; border-radius: 14px;
              background: var(--card); }
            li > span { flex: 1; min-width: 0; overflow-wrap: anywhere; }
            time { display: block; color: var(--quiet); font-size: 14px; }
            strong { font-size: 24px; letter-spacing: 2px; font-variant-numeric: tabular-nums; user-select: all; }
          </style>
        </head>
        <body>
          <h1>Mailbox</h1>
          <p>Sign-in codes that the local server sent, the newest first. A code works once, for ten minutes.</p>
          <ol>
            ${letters.map(
              ({ to, code, sent }) =>
                html`<li>
                  <span>${to}<time datetime="${sent.toISOString()}">${time.format(sent)}</time></span>
                  <strong>${code}</strong>
                </li>`,
            )}
          </ol>
          ${letters.length ? '' : html`<p>No mail yet. Ask for a code on the sign-in screen.</p>`}
        </body>
      </html>`),
  );
}
