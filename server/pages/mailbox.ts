import { Hono } from 'hono';
import { html } from 'hono/html';
import { page } from './page';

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
    c.html(
      page(
        'Mailbox',
        'Sign-in codes that the local server sent, the newest first. A code works once, for ten minutes.',
        html`<ol>
            ${letters.map(
              ({ to, code, sent }) =>
                html`<li>
                  <span>${to}<time datetime="${sent.toISOString()}">${time.format(sent)}</time></span>
                  <strong>${code}</strong>
                </li>`,
            )}
          </ol>
          ${letters.length ? '' : html`<p>No mail yet. Ask for a code on the sign-in screen.</p>`}`,
      ),
    ),
  );
}
