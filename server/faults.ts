import { setTimeout as wait } from 'node:timers/promises';
import type { MiddlewareHandler } from 'hono';
import { z } from 'zod';
import type { Env } from './reply';

export const faultSchema = z.object({
  /** The beginning of the paths that it strikes. */
  path: z.string(),
  method: z.enum(['GET', 'POST', 'PUT', 'DELETE']).optional(),
  /** How many requests it strikes; left out, all until the faults are cleared. */
  times: z.number().int().positive().optional(),
  /** Milliseconds before anything else happens. */
  delay: z.number().optional(),
  /** Waits for this first: a student who does something meanwhile is as quick as the machine. */
  until: z.instanceof(Promise).optional(),
  /** Refuses with this status and body instead of answering. */
  status: z.number().int().min(200).max(599).optional(),
  body: z.unknown().optional(),
  /** Breaks the connection off after so many bytes of the answer; 0 answers nothing. */
  breakOffAfter: z.number().int().min(0).optional(),
});

/** Trouble on demand, so that tests see what a student sees on a bad day. */
export type Fault = z.infer<typeof faultSchema>;

export function createFaults() {
  let faults: Fault[] = [];

  const strike: MiddlewareHandler<Env> = async (c, next) => {
    const fault = faults.find(
      ({ path, method, times }) =>
        c.req.path.startsWith(path) && (!method || method === c.req.method) && (times === undefined || times > 0),
    );
    if (!fault || c.req.method === 'OPTIONS') return next();
    if (fault.times) fault.times--;

    await fault.until;
    if (fault.delay) await wait(fault.delay);
    if (fault.breakOffAfter !== undefined) breakOff(c.env.outgoing, fault.breakOffAfter);
    if (fault.status === undefined) return next();
    return c.json(fault.body ?? { success: false, message: '服务器异常，请稍后再试' }, fault.status as 500);
  };

  return {
    strike,
    add: (fault: Fault) => void faults.push({ ...fault }),
    clear: () => void (faults = []),
  };
}

export type Faults = ReturnType<typeof createFaults>;

function breakOff(outgoing: Env['Bindings']['outgoing'], after: number) {
  const socket = outgoing.socket;
  if (!after) return socket?.destroy();
  let left = after;
  const write = outgoing.write.bind(outgoing);
  const cut = (chunk: unknown) => {
    const bytes = Buffer.from(chunk as string);
    write(bytes.subarray(0, left));
    left -= bytes.length;
    if (left <= 0) setTimeout(() => socket?.destroy(), 20);
    return true;
  };
  outgoing.write = cut;
  outgoing.end = (chunk?: unknown) => {
    if (chunk) cut(chunk);
    socket?.destroySoon();
    return outgoing;
  };
}
