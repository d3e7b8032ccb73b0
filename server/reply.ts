import type { HttpBindings } from '@hono/node-server';
import type { Context } from 'hono';
import type { ContentfulStatusCode } from 'hono/utils/http-status';
import type { z } from 'zod';
import type { Account } from './store';

export type Env = {
  Bindings: HttpBindings;
  Variables: {
    /** Who asks; known behind the session check. */
    account: Account;
    /** What an enciphered call really said. */
    deciphered?: unknown;
  };
};

/** The reply that the app reads; some endpoints add fields beside `data`. */
export const ok = (c: Context, data?: unknown, more: { message?: string; [field: string]: unknown } = {}) =>
  c.json({ success: true, data, ...more });

/**
 * A picture's whole address for whoever asked: one that lies on this server begins with "/", and phones have other names
 * for it. Within a page of this server it serves as it is.
 */
export const pictureAddress = (picture: string, asked?: string) => (picture && asked ? new URL(picture, asked).href : picture);

/**
 * Ends a request with a reason for the student, and with whatever fields the app reads beside it. With status 200 the
 * refusal stands in the body alone.
 */
export class Refusal extends Error {
  constructor(
    readonly status: ContentfulStatusCode,
    message: string,
    readonly errorCode?: string,
    readonly more: Record<string, unknown> = {},
  ) {
    super(message);
  }
}

export const refused = (c: Context, { status, message, errorCode, more }: Refusal) =>
  c.json({ success: false, message, errorMessage: message, errorCode, code: errorCode, ...more }, status);

/** The request's body, or a refusal that names the first field that doesn't fit. */
export async function bodyOf<Schema extends z.ZodType>(c: Context<Env>, schema: Schema): Promise<z.output<Schema>> {
  return fitting(schema, c.get('deciphered') ?? (await c.req.json().catch(() => null)));
}

export const queryOf = <Schema extends z.ZodType>(c: Context<Env>, schema: Schema): z.output<Schema> =>
  fitting(schema, c.req.query());

function fitting<Schema extends z.ZodType>(schema: Schema, value: unknown): z.output<Schema> {
  const read = schema.safeParse(value);
  if (read.success) return read.data;
  const [issue] = read.error.issues;
  throw new Refusal(400, `参数错误：${[...issue.path, issue.message].join(' ')}`);
}
