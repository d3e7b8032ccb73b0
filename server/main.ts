import { existsSync } from 'node:fs';
import { resolve } from 'node:path';
import { parseArgs } from 'node:util';
import profile from '@/profiles/development.json';
import { debugPasswordOf } from '@/utils/support/debug-password';
import { SEEDS } from './seeds';
import { startServer } from './start';

const { values } = parseArgs({
  options: {
    port: { type: 'string', default: '4600' },
    /** Forget what earlier runs stored. */
    fresh: { type: 'boolean', default: false },
    seed: { type: 'string', default: 'students' },
    /** Expo's development server, for `npm run dev`. */
    proxy: { type: 'string' },
    /** For tests outside this process. */
    controlled: { type: 'boolean', default: false },
  },
});

async function main() {
  const { seed } = values;
  if (!isSeed(seed)) throw new Error(`The seeds are ${SEEDS.join(', ')}.`);
  const root = resolve(__dirname, '..');
  const built = resolve(root, 'dist/web');
  const server = await startServer({
    ...values,
    seed,
    port: Number(values.port),
    webRoot: !values.proxy && existsSync(built) ? built : undefined,
    dataFolder: resolve(root, '.local'),
    say: console.log,
  });

  if (!values.proxy && !existsSync(built)) console.log('The browser app is not built yet: `npm start` does it.');
  console.log(`
  Morvik        ${server.url}
  Sign in as    lin@example.edu
  The code      here, and at ${server.url}/mailbox
  Debug page    ${debugPasswordOf(new Date(), profile.debugKey)} opens it today: hold the last line of the settings
`);

  // `npm run dev` builds the app for the port that was free.
  process.send?.(server.url);

  const stop = async () => {
    await server.close();
    process.exit(0);
  };
  process.once('SIGINT', stop);
  process.once('SIGTERM', stop);
}

const isSeed = (name: string): name is (typeof SEEDS)[number] => SEEDS.some((one) => one === name);

void main();
