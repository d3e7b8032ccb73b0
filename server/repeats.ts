import type { MiddlewareHandler } from 'hono';
import type { World } from './app';
import { MINUTE } from './codes';
import type { Env } from './reply';

/** Longer than the app waits for an answer. */
const MEMORY = 2 * MINUTE;

/**
 * For what is written once, though the call may come again: an answer gets lost, and phones and browsers ask anew. The same
 * call of the same student is answered like the first one, and changes nothing more. Whoever writes "ok" a second time makes
 * another call, with another stamp in its address.
 */
export function onlyOnce({ now }: World): MiddlewareHandler<Env> {
  const answered = new Map<string, { until: number; answer: Response }>();
  return async (c, next) => {
    for (const [call, { until }] of answered) if (until <= now().getTime()) answered.delete(call);
    const call = JSON.stringify([c.get('account')._id, c.req.url, c.get('deciphered') ?? (await c.req.text())]);
    const known = answered.get(call);
    if (known) return known.answer.clone();
    await next();
    if (!c.error) answered.set(call, { until: now().getTime() + MEMORY, answer: c.res.clone() });
  };
}
