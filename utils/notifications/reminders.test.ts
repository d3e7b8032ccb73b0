import { startServer, type LocalServer } from '@/server/start';
import { ENV } from '@/utils/http/config';
import { tokenManager } from '@/utils/http/request';
import { stored } from '@/utils/storage/stored';
import { DEFAULT_REMINDER_SETTINGS } from './reminder-settings';
import { loadRemindedTables, loadReminderSettings, saveReminders } from './reminders';

let server: LocalServer;
beforeEach(async () => {
  server = await startServer();
  ENV.apiBaseUrl = server.url;
  await stored.privacyConsent.set('1');
  await tokenManager.removeToken();
  await tokenManager.setToken(server.signIn('lin@example.edu'));
});
afterEach(() => server.close());

const tablesOfLin = () => {
  const lin = server.data.accounts.find(({ email }) => email === 'lin@example.edu')!;
  return server.data.tables.filter(({ accountId }) => accountId === lin._id).map(({ _id }) => _id);
};

test('what the server did not say of a table is not said to it', async () => {
  const [, minor] = tablesOfLin();
  server.data.configs[minor] = { enablePushReminder: true };
  server.faults.add({ path: '/api/schedule/config', method: 'GET', status: 503 });
  const tables = await loadRemindedTables();
  expect(tables.map(({ isOn }) => isOn)).toEqual([undefined, undefined]);
  server.faults.clear();
  await saveReminders(DEFAULT_REMINDER_SETTINGS, tables);
  expect(server.data.configs[minor].enablePushReminder).toBe(true);
});

test('reminders outlive the default table that another phone has deleted', async () => {
  await stored.defaultTableId.set('deleted');
  await saveReminders({ ...DEFAULT_REMINDER_SETTINGS, reminderMinutes: 30 }, await loadRemindedTables());
  expect(server.data.configs[tablesOfLin()[0]].reminderMinutes).toBe(30);
});

test('who has no table yet gets one with the settings, and without a school just the settings', async () => {
  const lin = server.data.accounts.find(({ email }) => email === 'lin@example.edu')!;
  server.data.tables = server.data.tables.filter(({ accountId }) => accountId !== lin._id);
  expect((await Promise.all([loadReminderSettings(), loadRemindedTables()]))[1]).toHaveLength(1);

  await tokenManager.removeToken();
  await tokenManager.setToken(server.signIn('noor@example.edu'));
  expect(await loadReminderSettings()).toEqual(DEFAULT_REMINDER_SETTINGS);
});
