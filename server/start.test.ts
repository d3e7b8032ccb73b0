import { mkdtempSync, readdirSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { startServer } from './start';

const dataFolder = mkdtempSync(join(tmpdir(), 'morvik-'));
afterAll(() => rmSync(dataFolder, { recursive: true }));

test('data outlive a restart, and a broken file is set aside instead of lost', async () => {
  const said: string[] = [];
  const start = (port: number) => startServer({ port, dataFolder, say: (line) => said.push(line) });
  const first = await start(0);
  const port = Number(new URL(first.url).port);
  const headers = { Authorization: `Bearer ${first.signIn('lin@example.edu')}`, 'Content-Type': 'application/json' };
  await fetch(`${first.url}/api/user/profile`, { method: 'PUT', headers, body: JSON.stringify({ nickname: '小林' }) });
  await first.close();

  const second = await start(port);
  const profile = await fetch(`${second.url}/api/user/profile`, { headers });
  expect((await profile.json()).data.nickname).toBe('小林');
  await second.close();

  const folder = join(dataFolder, `server-${port}`);
  writeFileSync(join(folder, 'data.json'), '{"accounts": [');
  const third = await start(port);
  await third.close();
  expect(readdirSync(folder).filter((name) => name.includes('broken'))).toHaveLength(1);
  expect(said.join('\n')).toContain("can't be read");
});
