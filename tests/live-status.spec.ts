import { endpointsOf } from '@/server/api/notifications';
import { expect, test, type App } from './app';

/** Opens Lin's timetable on a Monday of the term, on a phone that has a super island. */
async function openOnMonday(app: App, clock: string) {
  const { page, server } = app;
  await page.addInitScript(() => {
    const island = { says: null as string | null };
    const XiaomiPushModule = {
      isSuperIslandSupportedAsync: async () => true,
      getFocusProtocolVersionAsync: async () => 3,
      hasFocusPermissionAsync: async () => true,
      getCachedRegIdAsync: async () => 'mi-1',
      async showSuperIslandAsync(content: string) {
        const { title, text } = JSON.parse(content);
        island.says = `${title} | ${text}`;
        return true;
      },
      async cancelSuperIslandAsync() {
        island.says = null;
        return true;
      },
    };
    Object.assign(globalThis, { island, ExpoDomWebView: { expoModulesProxy: { XiaomiPushModule } } });
  });

  const lin = server.data.accounts.find(({ email }) => email === 'lin@example.edu')!;
  const table = server.data.tables.find(({ accountId }) => accountId === lin._id)!;
  const at = (time: string) => new Date(`${table.startDate}T${time}:00+08:00`).getTime() + 8 * 7 * 86_400_000;
  await page.clock.install({ time: at(clock) });
  await app.open('/schedule', {
    as: lin.email,
    store: { liveActivityEnabled: 'true', 'tour_completed_schedule-first-enter-v2': 'true' },
  });
  return {
    lin,
    table,
    says: () => page.evaluate(() => (globalThis as unknown as { island: { says: string | null } }).island.says),
    goOnTo: async (time: string) => page.clock.fastForward(at(time) - (await page.evaluate(() => Date.now()))),
  };
}

test('the phone tells a Monday from morning to evening', async ({ app }) => {
  await app.allowNotifications();
  const { lin, table, says, goOnTo } = await openOnMonday(app, '07:10');
  await expect.poll(() => endpointsOf(app.server.data, lin)).toMatchObject([
    { provider: 'xiaomi', token: 'mi-1', timeZone: 'Asia/Shanghai', metadata: { xiaomiSuperIslandTableId: table._id } },
  ]);
  expect(await says()).toBeNull();

  for (const [time, said] of [
    ['07:30', '高等数学 | Starts at 08:00 · 教一 204'],
    ['08:50', '高等数学 | 08:00-09:40 · 50% · 教一 204'],
    ['09:45', 'Break | Next: 程序设计基础 at 10:00 · 信息楼 108'],
    ['12:30', 'No class in progress | 中国近现代史 at 14:00'],
    ['15:41', 'Class ended | All classes finished today'],
    ['15:47', null],
  ] as const) {
    await goOnTo(time);
    await expect.poll(says, time).toBe(said);
  }
});

test('the switch shows what the student chose, though the app was left while it took effect', async ({ app, page }) => {
  await app.allowNotifications();
  const { lin, says } = await openOnMonday(app, '08:30');
  await expect.poll(says).toContain('高等数学');
  await page.goto(`${app.server.url}/notification-settings`);
  const live = page.getByRole('switch', { name: /^Show live status/ });
  await live.click();
  await expect.poll(() => app.stored('liveActivityEnabled')).toBe('false');
  await expect.poll(says).toBeNull();
  await expect.poll(() => endpointsOf(app.server.data, lin)).toMatchObject([{ metadata: { xiaomiSuperIslandEnabled: false } }]);

  app.server.faults.add({ path: '/api/user/push-endpoint', status: 503 });
  await live.click();
  await expect(app.dialog).toContainText('check your network');
  await app.dialog.getByRole('button', { name: 'Confirm' }).click();
  await expect(live).not.toBeChecked();
  app.server.faults.clear();

  app.server.faults.add({ path: '/api/user/push-endpoint', delay: 500 });
  await live.click();
  await app.turn('hidden');
  await app.turn('visible');
  await expect.poll(() => app.stored('liveActivityEnabled')).toBe('true');
  await expect(live).toBeChecked();
  await expect.poll(says).toContain('高等数学');
});

test('the phone speaks the language that was just chosen', async ({ app, page }) => {
  const { says, goOnTo } = await openOnMonday(app, '09:45');
  await expect.poll(says).toContain('Break');
  await goOnTo('12:30');
  await expect.poll(says).toContain('No class in progress');
  await page.getByRole('tab', { name: 'Profile' }).click();
  await page.getByRole('button', { name: /^Settings/ }).click();
  await page.getByRole('switch', { name: /^Use System Setting, Uses your phone’s language/ }).click();
  await page.getByRole('radio', { name: 'Français' }).click();
  await expect.poll(says).toContain('Aucun cours en ce moment');
});

test('the classes of a table make way for another one, also for one without a start date', async ({ app, page }) => {
  app.server.data.tables.find(({ tableName }) => tableName === '辅修经济学')!.startDate = '';
  const { says } = await openOnMonday(app, '08:30');
  await expect.poll(says).toContain('高等数学');
  await page.getByRole('button', { name: 'Switch Schedule' }).click();
  await page.getByText('辅修经济学').last().click();
  await expect.poll(says).toBeNull();
});

test('signing out takes the classes off the phone', async ({ app, page }) => {
  const { says, goOnTo } = await openOnMonday(app, '08:30');
  await expect.poll(says).toContain('高等数学');
  await page.getByRole('tab', { name: 'Profile' }).click();
  await page.getByRole('button', { name: /^Settings/ }).click();
  await page.getByRole('button', { name: 'Sign Out' }).click();
  await app.dialog.getByRole('button', { name: 'Sign Out' }).click();
  await expect(page.getByLabel('Enter your email')).toBeVisible();
  await expect.poll(says).toBeNull();
  await goOnTo('09:00');
  await page.waitForTimeout(300);
  expect(await says()).toBeNull();
});
