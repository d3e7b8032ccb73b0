import { scheduleApi } from '@/api/schedule';
import { startServer, type LocalServer } from '@/server/start';
import { ENV } from '@/utils/http/config';
import { tokenManager } from '@/utils/http/request';
import { saved } from '@/utils/http/saved';
import { stored } from '@/utils/storage/stored';
import { askForTables } from '@/utils/timetable/table-list';
import { addSharedTable } from './share-code';

let server: LocalServer;
let code: string;

beforeAll(async () => {
  server = await startServer();
  ENV.apiBaseUrl = server.url;
  await stored.privacyConsent.set('1');
  await tokenManager.setToken(server.signIn('claire@example.edu'));
  const { _id } = await scheduleApi.getOrCreateDefaultTable();
  code = (await saved(scheduleApi.createShareCode(_id!))).data.shareCode!;
  await tokenManager.setToken(server.signIn('lin@example.edu'));
});
afterAll(() => server.close());
beforeEach(() => server.faults.clear());

const path = '/api/schedule/share-code/import';

test('a shared table arrives once, though its answer is lost, and again when it is asked for again', async () => {
  const before = await askForTables();
  server.faults.add({ path, breakOffAfter: 1, times: 1 });
  const first = await addSharedTable(code);
  expect((await askForTables()).filter(({ id }) => !before.some((one) => one.id === id))).toEqual([
    expect.objectContaining({ id: first }),
  ]);
  expect(await addSharedTable(code)).not.toBe(first);
  expect(await askForTables()).toHaveLength(before.length + 2);
});

test('while the line is still gone nobody knows; the next try finds the table', async () => {
  const before = await askForTables();
  server.faults.add({ path, breakOffAfter: 1, times: 1 });
  server.faults.add({ path: '/api/schedule/tables', delay: 0, times: 1 });
  server.faults.add({ path: '/api/schedule/tables', status: 503, times: 1 });
  await expect(addSharedTable(code)).rejects.toThrow();
  await addSharedTable(code);
  expect(await askForTables()).toHaveLength(before.length + 1);
});

test('a refused code is told in the server’s words', async () => {
  await expect(addSharedTable('ZZZZZZZZ')).rejects.toThrow('分享码无效或已过期');
});
