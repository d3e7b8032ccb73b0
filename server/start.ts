import { createServer, type RequestListener, type Server } from 'node:http';
import type { AddressInfo } from 'node:net';
import { join } from 'node:path';
import { getRequestListener } from '@hono/node-server';
import { createApp } from './app';
import { createFaults } from './faults';
import { createOtherApps } from './outside/other-apps';
import { createMailbox } from './pages/mailbox';
import { withPhone } from './pages/phone/site';
import { seed, type SEEDS } from './seeds';
import { openSession } from './sessions';
import { openStore, removeStored } from './store';
import { builtApp, developmentServer } from './web-app';

export interface ServerOptions {
  /** 0 takes any free port; a taken one moves on to the next. */
  port?: number;
  /** Where the data outlive the process; left out, they stay in memory. */
  dataFolder?: string;
  fresh?: boolean;
  /** Who and what a fresh server knows. */
  seed?: (typeof SEEDS)[number];
  /** The folder of the built browser app. */
  webRoot?: string;
  /** The address of Expo's development server, in place of a built app. */
  proxy?: string;
  /** False shows the app as a browser without the other apps of a phone does. */
  phone?: boolean;
  /** Opens `/control` to tests that run outside this process. */
  controlled?: boolean;
  /** Milliseconds between the steps of slow work, as the streamed reading of a page. */
  pace?: number;
  now?(): Date;
  say?(line: string): void;
}

export async function startServer(options: ServerOptions = {}) {
  const { webRoot, proxy, controlled, phone = true, pace = 250, now = () => new Date(), say = () => {} } = options;

  let answer: RequestListener;
  const server = createServer((incoming, outgoing) => answer(incoming, outgoing));
  const port = await listen(server, options.port ?? 0, say);

  // Two servers side by side keep their data apart.
  const folder = options.dataFolder ? join(options.dataFolder, `server-${port}`) : null;
  if (folder && options.fresh) removeStored(folder);
  const store = openStore(folder, (data) => seed(data, now(), options.seed ?? 'students'), say);
  const mailbox = createMailbox(say);
  const faults = createFaults();
  const otherApps = createOtherApps(now);

  const app = createApp({ store, mailbox, faults, otherApps, now, say, pace }, { controlled });
  if (phone) app.use(withPhone);
  // Whatever the server has no answer of its own for belongs to the app.
  if (webRoot) app.route('/', builtApp(webRoot));
  if (proxy) {
    const { pass, upgrade } = developmentServer(proxy);
    app.all('/*', pass);
    server.on('upgrade', upgrade);
  }
  answer = getRequestListener(app.fetch);

  return {
    url: `http://127.0.0.1:${port}`,
    data: store.data,
    mailbox,
    faults,
    /** A token for a student of the seed, for tests that aren't about signing in. */
    signIn(email: string): string {
      const account = store.data.accounts.find((one) => one.email === email);
      if (!account) throw new Error(`Nobody has the address ${email}.`);
      return openSession(store, account._id);
    },
    async close() {
      const closed = new Promise((done) => server.close(done));
      server.closeAllConnections();
      await closed;
    },
  };
}

export type LocalServer = Awaited<ReturnType<typeof startServer>>;

function listen(server: Server, port: number, say: (line: string) => void): Promise<number> {
  return new Promise((done, fail) => {
    server.once('error', (error: NodeJS.ErrnoException) => {
      if (error.code !== 'EADDRINUSE') return fail(error);
      say(`Port ${port} is taken, trying ${port + 1}.`);
      done(listen(server, port + 1, say));
    });
    server.listen(port, '127.0.0.1', () => {
      server.removeAllListeners('error');
      done((server.address() as AddressInfo).port);
    });
  });
}
