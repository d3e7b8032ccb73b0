import { randomInt } from 'node:crypto';
import { z } from 'zod';
import type { World } from './app';
import { Refusal } from './reply';

export const MINUTE = 60_000;
const TRIES = 5;

export const emailSchema = z.email().max(100).toLowerCase();

interface SentCode {
  code: string;
  at: number;
  triesLeft: number;
}

/**
 * Codes that prove an address, for one purpose: a code for signing in changes no address, and the other way round. Each
 * works once, for ten minutes.
 */
export function createCodes({ mailbox, now }: Pick<World, 'mailbox' | 'now'>) {
  /** By whatever a code belongs to: an address, or an account and an address. */
  const sentCodes = new Map<string, SentCode>();

  return {
    /** Within a minute the same code goes out again; for `once` none does. */
    send(to: string, { key = to, once = false } = {}) {
      const at = now().getTime();
      const last = sentCodes.get(key);
      const recent = last && at - last.at < MINUTE ? last : undefined;
      if (recent && once) throw new Refusal(429, '请求过于频繁，请稍后再试');

      const code = recent?.code ?? String(randomInt(1_000_000)).padStart(6, '0');
      if (!recent) sentCodes.set(key, { code, at, triesLeft: TRIES });
      mailbox.deliver({ to, code, sent: now() });
    },
    /** Refuses any but the right code, never with a 401: that would end a session. */
    redeem(key: string, code: string) {
      const sent = sentCodes.get(key);
      if (!sent || !sent.triesLeft || now().getTime() - sent.at >= 10 * MINUTE) {
        throw new Refusal(400, '验证码已失效，请重新获取');
      }
      if (sent.code !== code) {
        sent.triesLeft--;
        throw new Refusal(200, '验证码错误');
      }
      sentCodes.delete(key);
    },
  };
}
