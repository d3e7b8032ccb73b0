import { PRACTICE } from '@/server/api/schools';
import { createMoment, expect, test } from './app';

test('the tools are there without a network, with the stars that a student gave them', async ({ app, page }) => {
  await app.open('/explore', { as: 'lin@example.edu' });
  const star = page.getByRole('checkbox', { name: 'Favorites, Focus timer' });
  await star.click();
  await expect(page.getByRole('button', { name: /^Grades/ })).toBeVisible();
  await page.getByRole('tab', { name: 'Favorites' }).click();
  await expect(page.getByRole('checkbox')).toHaveCount(2);

  // A list without any tool is a fault of the server's.
  const body = { success: true, data: { version: 1, categories: [], items: [] } };
  app.server.faults.add({ path: '/api/app-config/explore', status: 200, body, times: 1 });
  await page.reload();
  await expect(page.getByText('Nothing here yet')).toBeVisible();
  await page.getByRole('button', { name: 'Refresh' }).click();
  await expect(star).toBeVisible();

  app.server.faults.add({ path: '/api', breakOffAfter: 0 });
  await page.reload();
  await expect(page.getByRole('button', { name: /^Educational System/ })).toBeVisible();
  // What the student asks for is answered; what the page does by itself isn't.
  await expect(app.dialog).toBeHidden();
  await page.getByRole('button', { name: 'Refresh' }).click();
  await expect(app.dialog).toContainText('check your network');
  await app.dialog.getByRole('button').click();
  await expect(app.dialog).toBeHidden();
  await page.getByRole('tab', { name: 'Favorites' }).click();
  await expect(page.getByRole('checkbox').first()).toHaveAccessibleName('Favorites, Focus timer');
  await star.click();
  await page.getByRole('checkbox', { name: 'Favorites, Documents' }).click();
  await expect(page.getByText('No favorites yet')).toBeVisible();
});

test('a guest sees the tools for everybody; a first visit without a network has a way on', async ({ app, page }) => {
  app.server.faults.add({ path: '/api/app-config/explore', status: 502 });
  await app.open('/explore');
  const retry = page.getByRole('button', { name: 'Try Again' });
  await expect(retry).toBeVisible();
  app.server.faults.clear();
  await retry.click();
  await expect(page.getByRole('button', { name: /^Library/ })).toBeVisible();
  await expect(page.getByRole('button', { name: /^(Grades|Yunxi|Educational System)/ })).toHaveCount(0);
  await expect(page).toHaveURL(/explore$/);
});

test('whoever has hidden the tab finds its tools above the others, whose bar leads back to them', async ({ app, page }) => {
  await app.open('/profile', { as: 'lin@example.edu', store: { '@show_explore_page': 'false' } });
  await page.getByRole('button', { name: /^Efficiency/ }).click();
  const chip = page.getByText('Favorites', { exact: true });
  await expect(chip).toBeVisible();
  await page.getByRole('tab', { name: 'Schedule' }).last().click();
  await expect(page).toHaveURL(/schedule$/);
  await expect(chip).toHaveCount(0);
});

test("the school's system opens with one press, a choice of two with another", async ({ app, page }) => {
  const lin = app.server.data.accounts.find(({ email }) => email === 'lin@example.edu')!;
  lin.school_id = PRACTICE.both._id;
  await app.open('/explore', { as: 'lin@example.edu' });
  const banner = page.getByRole('button', { name: 'Educational System, 2 systems available' });
  await banner.click();
  await expect(app.dialog).toContainText('Import');
  await app.dialog.getByRole('button').click();
  await page.getByRole('button', { name: /^研究生教务系统/ }).click();
  await expect(page.frameLocator('iframe').getByText('Practice school')).toBeVisible();
  await page.getByRole('button', { name: 'Back' }).first().click();
  await expect(banner).toBeVisible();
});

test('files of a page arrive under their names, what is none is left to the browser, and the way back is clear', async ({
  app,
  page,
}) => {
  await app.open('/explore');
  await page.getByRole('button', { name: /^Library/ }).click();
  const site = page.frameLocator('iframe');

  const algebra = page.waitForEvent('download');
  await site.getByText('Linear algebra in pictures').click();
  expect((await algebra).suggestedFilename()).toBe('线性代数.pdf');
  await app.dialog.getByRole('button').click();

  const elsewhere = page.waitForEvent('popup');
  await site.getByText('A winter in the library').click();
  await expect((await elsewhere).getByText('Sign in first')).toBeVisible();

  await site.getByText('Hours in the holidays').click();
  await expect(site.getByText('closed at weekends')).toBeVisible();
  await page.getByRole('toolbar').getByRole('button', { name: 'Back' }).click();
  await site.getByText('Catalogue').click();
  await expect(page.getByText('HTTP 500')).toBeVisible();
  await page.getByRole('toolbar').getByRole('button', { name: 'Back' }).click();

  app.server.faults.add({ path: '/campus/hours', breakOffAfter: 0 });
  await site.getByText('Hours in the holidays').click();
  await expect(page.getByText(/campus\/hours$/)).toBeVisible();
  app.server.faults.clear();
  await page.getByRole('button', { name: 'Try Again' }).click();
  await expect(site.getByText('closed at weekends')).toBeVisible();
  await page.getByRole('button', { name: 'Back' }).first().click();
  await expect(page.getByRole('button', { name: /^Library/ })).toBeVisible();
});

test('a page opens under the very address that was given, signs and all', async ({ app, page }) => {
  const address = `${app.server.url}/campus/hours?from=C%26A%23`;
  await app.open(`/explore-webview-plus?url=${encodeURIComponent(address)}`);
  await expect(page.locator('iframe')).toHaveAttribute('src', address);
});

test('what a page made is saved under its name', async ({ app, page }) => {
  await app.open('/explore');
  await page.getByRole('button', { name: /^Weighted average/ }).click();
  const site = page.frameLocator('iframe');
  // (5 × 88 + 3 × 91 + 4 × …) / 12
  for (const [grade, average] of [['0', '59.42'], ['90,5', '89.58'], ['', '89.13']]) {
    await site.getByLabel('Grade').last().fill(grade);
    await expect(site.getByRole('status')).toHaveText(average);
  }
  const table = page.waitForEvent('download');
  await site.getByRole('button', { name: 'Save as table' }).click();
  expect((await table).suggestedFilename()).toBe('grades.csv');
  await expect(app.dialog).toContainText('grades.csv');
});

test('pages inside the app come without advertising', async ({ app, page }) => {
  const asked: string[] = [];
  page.context().on('request', (request) => {
    if (request.url().includes('ads.localhost')) asked.push(request.url());
  });
  await app.open('/explore');
  await page.getByRole('button', { name: /^Notice board/ }).click();
  const site = page.frameLocator('iframe');
  await expect(site.getByTitle('Advertising')).toBeAttached();
  await expect(site.getByText('BUY!')).toHaveCount(0);
  expect(asked).toEqual([]);

  await page.goto(`${app.server.url}/campus/board`);
  await expect(page.frameLocator('iframe').getByText('BUY!')).toBeVisible();
});

test('the market knows the student, and no address tells who it is', async ({ app, page }) => {
  await app.open('/explore', { as: 'lin@example.edu' });
  // Whoever has gone on before it answers isn't called back.
  const gone = createMoment();
  app.server.faults.add({ path: '/campus/market', times: 1, until: gone.hasCome });
  const answer = page.waitForResponse(/campus\/market/);
  await page.getByRole('button', { name: /^Second-hand books/ }).click();
  await page.getByRole('tab', { name: 'Profile' }).click();
  await expect(page).toHaveURL(/profile$/);
  gone.come();
  await (await answer).finished();
  await page.getByRole('tab', { name: 'Efficiency' }).click();
  await page.getByRole('button', { name: /^Second-hand books/ }).click();
  const site = page.frameLocator('iframe');
  await expect(site.getByText('Hello, 林晓')).toBeVisible();
  expect(page.url()).not.toMatch(/token|appAuthContext/i);
  await site.getByRole('button', { name: 'Chat' }).first().click();
  await page.getByRole('toolbar').getByRole('button', { name: 'Back' }).click();
  await expect(site.getByText('Hello, 林晓')).toBeVisible();

  await page.goto(`${app.server.url}/marketplace-chat?conversationId=${'a1'.repeat(12)}`);
  await expect(site.getByRole('heading', { name: 'Chat' })).toBeVisible();
  expect(page.url()).not.toMatch(/token|appAuthContext/i);
});

test('a conversation that can’t be opened leads to the tab of the market, and says why', async ({ app, page }) => {
  await app.open('/schedule', { as: 'lin@example.edu' });
  await expect(page.getByRole('tab', { name: 'Schedule' })).toBeVisible();
  app.server.faults.add({ path: '/api', breakOffAfter: 0 });
  const link = `vuq://marketplace-chat?conversationId=${'a1'.repeat(12)}`;
  await page.evaluate((to) => void (location.hash = encodeURIComponent(to)), link);
  await expect(page).toHaveURL(/explore$/);
  await page.waitForTimeout(300);
  await expect(app.dialog).toContainText('Network connection failed');
});

test("a tool of the server's runs inside the app, a script in an address never does", async ({ app, page }) => {
  await app.open('/explore');
  await page.getByRole('button', { name: /^Word cards/ }).click();
  await page.getByRole('button', { name: '学期 · · ·' }).click();
  await expect(page.getByText('semester · semestre')).toBeVisible();

  const forged = encodeURIComponent("(React, RN, Host) => { window.forged = true; return () => null; }");
  await page.goto(`${app.server.url}/explore-dynamic?script=${forged}&scriptUrl=${encodeURIComponent(app.server.url)}`);
  await expect(page.getByText('This tool could not be loaded')).toBeVisible();
  expect(await page.evaluate(() => 'forged' in window)).toBe(false);
});

test("a school that needs the phone's proxy has it while its page is in front", async ({ app, page }) => {
  await page.addInitScript(() => {
    const log: string[] = [];
    const WebViewRequestProxyModule = {
      startWebViewRequestProxyWithBypassRulesAsync: async () => ({ leaseId: `lease ${log.push('start')}` }),
      stopWebViewRequestProxyAsync: async () => void log.push('stop'),
    };
    Object.assign(globalThis, { log, ExpoDomWebView: { expoModulesProxy: { WebViewRequestProxyModule } } });
  });
  const log = () => page.evaluate(() => (globalThis as unknown as { log: string[] }).log);
  const lin = app.server.data.accounts.find(({ email }) => email === 'lin@example.edu')!;
  lin.school_id = PRACTICE.both._id;
  await app.open('/explore', { as: 'lin@example.edu', store: { educational_system_import_tip_shown_v1: '1' } });
  await page.getByRole('button', { name: /^Educational System/ }).click();
  await page.getByRole('button', { name: /^本科教务系统/ }).click();
  await expect(page.frameLocator('iframe').getByText('Practice school')).toBeVisible();
  expect(await log()).toEqual(['start']);
  await page.getByRole('button', { name: 'Back' }).first().click();
  await expect.poll(log).toEqual(['start', 'stop']);
});

test.describe('with a finger', () => {
  test.use({ hasTouch: true });

  test('the left edge of a page takes what is tapped; swiped to the right from there, it goes back', async ({ app, page }) => {
    await app.open('/explore');
    await page.getByRole('button', { name: /^Library/ }).click();
    const site = page.frameLocator('iframe');
    const hours = site.getByText('Hours in the holidays');
    await hours.scrollIntoViewIfNeeded();
    const { x, y } = (await hours.boundingBox())!;
    expect(x).toBeLessThan(26);
    await page.touchscreen.tap(x + 2, y + 8);
    await expect(site.getByText('closed at weekends')).toBeVisible();

    const finger = await page.context().newCDPSession(page);
    const swipe = async (from: number, to: number) => {
      const at = (left: number) => ({ touchPoints: [{ x: left, y: 400 }] });
      await finger.send('Input.dispatchTouchEvent', { type: 'touchStart', ...at(from) });
      for (const left of [from + 15, to]) await finger.send('Input.dispatchTouchEvent', { type: 'touchMove', ...at(left) });
      await finger.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] });
    };
    await swipe(10, 50);
    await expect(site.getByText('closed at weekends')).toBeVisible();
    await swipe(10, 80);
    await expect(hours).toBeVisible();
    await swipe(10, 80);
    await expect(page.getByRole('button', { name: /^Library/ })).toBeVisible();
  });
});
