import type { IncomingMessage } from 'node:http';
import { connect } from 'node:net';
import type { Duplex } from 'node:stream';
import { serveStatic } from '@hono/node-server/serve-static';
import { Hono, type Context } from 'hono';
import { proxy } from 'hono/proxy';

/** The built browser app: its files, and its one page for every other address. */
export function builtApp(root: string) {
  const app = new Hono();
  app.get(
    '/*',
    serveStatic({
      root,
      precompressed: true,
      onFound: (path, c) => {
        // Only these carry their content's hash in their name.
        const lasting = path.includes('/_expo/static/');
        c.header('Cache-Control', lasting ? 'public, max-age=31536000, immutable' : 'no-cache');
        // Pages from outside stand in a frame of no origin, and are set in the app's letters too.
        if (path.endsWith('.woff2')) c.header('Access-Control-Allow-Origin', '*');
      },
    }),
    async (c, next) => {
      const isFile = /\.[a-z0-9]{1,8}$/i.test(c.req.path);
      return isFile ? c.notFound() : next();
    },
    serveStatic({ root, path: 'index.html', onFound: (_, c) => c.header('Cache-Control', 'no-cache') }),
  );
  return app;
}

/** Passes requests on to Expo's development server, so that the app and its API share one origin there too. */
export function developmentServer(address: string) {
  const { hostname, port } = new URL(address);

  return {
    pass: ({ req }: Context) => {
      const { pathname, search } = new URL(req.url);
      return proxy(address + pathname + search, { raw: req.raw, redirect: 'manual' }).catch(
        () => new Response(`Expo's development server doesn't answer at ${address}.`, { status: 502 }),
      );
    },

    /** Web sockets carry the fast refresh. */
    upgrade(incoming: IncomingMessage, socket: Duplex, head: Buffer) {
      const onward = connect(Number(port), hostname, () => {
        const lines = [`${incoming.method} ${incoming.url} HTTP/1.1`];
        for (let i = 0; i < incoming.rawHeaders.length; i += 2) {
          lines.push(`${incoming.rawHeaders[i]}: ${incoming.rawHeaders[i + 1]}`);
        }
        onward.write(`${lines.join('\r\n')}\r\n\r\n`);
        onward.write(head);
        onward.pipe(socket).pipe(onward);
      });
      onward.on('error', () => socket.destroy());
      socket.on('error', () => onward.destroy());
    },
  };
}
