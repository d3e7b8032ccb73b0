import { mkdtempSync, readdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { startServer } from './start';
import { areaData } from './store';

const dataFolder = mkdtempSync(join(tmpdir(), 'morvik-'));
afterAll(() => rmSync(dataFolder, { recursive: true }));

test('what was answered as saved outlives the server, and a broken file is set aside instead of lost', async () => {
  const said: string[] = [];
  const start = (port: number) => startServer({ port, dataFolder, say: (line) => said.push(line) });
  const first = await start(0);
  const port = Number(new URL(first.url).port);
  const headers = { Authorization: `Bearer ${first.signIn('lin@example.edu')}`, 'Content-Type': 'application/json' };
  await fetch(`${first.url}/api/user/profile`, { method: 'PUT', headers, body: JSON.stringify({ nickname: '小林' }) });
  const folder = join(dataFolder, `server-${port}`);
  // As it would lie there if the server were killed now.
  const written = readFileSync(join(folder, 'data.json'), 'utf8');
  await first.close();
  expect(written).toContain('小林');

  const second = await start(port);
  const profile = await (await fetch(`${second.url}/api/user/profile`, { headers })).json();
  await second.close();
  expect(profile.data.nickname).toBe('小林');

  writeFileSync(join(folder, 'data.json'), '{"accounts": [');
  const third = await start(port);
  await third.close();
  expect(readdirSync(folder).filter((name) => name.includes('broken'))).toHaveLength(1);
  expect(said.join('\n')).toContain("can't be read");
});

test('a data file from before an area was there opens as it is, and the area joins it', async () => {
  const first = await startServer({ dataFolder });
  const port = Number(new URL(first.url).port);
  const tables = first.data.tables.length;
  await first.close();

  const file = join(dataFolder, `server-${port}`, 'data.json');
  const { areas, seeded, ...older } = JSON.parse(readFileSync(file, 'utf8'));
  writeFileSync(file, JSON.stringify({ ...older, areas: { clubs: { names: ['Chess'] } } }));

  const second = await startServer({ port, dataFolder });
  await second.close();
  expect(second.data.tables).toHaveLength(tables);
  const clubs = areaData('clubs', { names: [] as string[], members: {} as Record<string, string[]> });
  clubs(second.data).members.Chess = ['lin'];
  expect(clubs(second.data)).toEqual({ names: ['Chess'], members: { Chess: ['lin'] } });
});

test('what the server has no answer of its own for goes to the development server, body and all', async () => {
  const development = createServer((incoming, outgoing) => incoming.pipe(outgoing));
  await new Promise<void>((done) => development.listen(0, '127.0.0.1', done));
  const server = await startServer({ proxy: `http://127.0.0.1:${(development.address() as AddressInfo).port}` });

  const passed = await (await fetch(`${server.url}/symbolicate`, { method: 'POST', body: 'a stack' })).text();
  const own = ['/api/nothing', '/outside/nothing', '/storage/nothing'].map(async (path) => (await fetch(server.url + path)).ok);
  const answered = await Promise.all(own);
  await server.close();
  development.close();
  development.closeAllConnections();
  expect(passed).toBe('a stack');
  expect(answered).toEqual([false, false, false]);
});
