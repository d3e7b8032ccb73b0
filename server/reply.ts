import type { HttpBindings } from '@hono/node-server';
import type { Context } from 'hono';
import type { ContentfulStatusCode } from 'hono/utils/http-status';
import type { Account } from './store';

export type Env = {
  Bindings: HttpBindings;
  Variables: {
    /** Who asks; set behind the session check. */
    account: Account;
    /** The deciphered body of an enciphered call. */
    plainBody: unknown;
  };
};

/** What the app reads of every reply; some endpoints add fields beside these. */
export const ok = <T>(c: Context, data: T, more: { message?: string; [field: string]: unknown } = {}) =>
  c.json({ success: true, data, ...more });

/** Ends a request with a reason for the student. Status 200 refuses inside a reply that arrived well. */
export class Refusal extends Error {
  constructor(
    readonly status: ContentfulStatusCode,
    message: string,
    readonly errorCode?: string,
    readonly data?: unknown,
  ) {
    super(message);
  }
}

export function refused(c: Context, { status, message, errorCode, data }: Refusal) {
  return c.json({ success: false, message, errorMessage: message, errorCode, code: errorCode, data }, status);
}
