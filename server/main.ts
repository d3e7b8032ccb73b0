import { existsSync } from 'node:fs';
import { resolve } from 'node:path';
import { parseArgs } from 'node:util';
import { startServer } from './start';

const root = resolve(__dirname, '..');

const { values } = parseArgs({
  options: {
    port: { type: 'string', default: '4600' },
    fresh: { type: 'boolean', default: false },
    proxy: { type: 'string' },
  },
});

async function main() {
  const built = resolve(root, 'dist');
  const server = await startServer({
    port: Number(values.port),
    fresh: values.fresh,
    proxy: values.proxy,
    webRoot: !values.proxy && existsSync(built) ? built : undefined,
    dataFolder: resolve(root, '.local'),
    say: console.log,
  });

  console.log(`\nMorvik runs at ${server.url}\n`);

  const stop = async () => {
    await server.close();
    process.exit(0);
  };
  process.once('SIGINT', stop);
  process.once('SIGTERM', stop);
}

void main();
