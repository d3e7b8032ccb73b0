import { Hono } from 'hono';
import { refused, Refusal, type Env } from './reply';
import type { Store } from './store';

export interface World {
  store: Store;
  now(): Date;
  say(line: string): void;
}

export function createApp(world: World) {
  const app = new Hono<Env>();

  app.use('/api/*', async (c, next) => {
    const since = performance.now();
    await next();
    // The path alone: queries may hold codes and enciphered texts.
    world.say(`${c.req.method} ${c.req.path} ${c.res.status} ${Math.round(performance.now() - since)} ms`);
    if (c.req.method !== 'GET') world.store.save();
  });

  app.all('/api/*', () => {
    throw new Refusal(404, '接口不存在');
  });

  app.onError((error, c) => {
    if (error instanceof Refusal) return refused(c, error);
    console.error(error);
    return refused(c, new Refusal(500, 'Internal server error'));
  });

  return app;
}
