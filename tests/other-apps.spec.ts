import type { Page } from '@playwright/test';
import { expect, test } from './app';

/** What the student does in the other app. */
const answerIn = async (page: Page, app: string, choice: string, person?: string) => {
  const frame = page.frameLocator(`iframe[title=${app}]`);
  if (person) await frame.getByLabel(person).check();
  await frame.getByRole('button', { name: choice }).click();
};

test('Douyin and QQ sign in; turning back there says nothing, a failure does', async ({ app, page }) => {
  await app.open('/login');
  const douyin = page.getByRole('button', { name: 'Douyin' });
  await douyin.click();
  await expect(app.dialog).toContainText('agree to the Terms');
  await app.dialog.getByRole('button').click();
  await app.agreement.click();

  const body = { success: true, message: '操作成功' };
  app.server.faults.add({ path: '/api/login/douyin/request', times: 1, status: 200, body });
  await douyin.click();
  await expect(app.dialog).toContainText('Douyin login is not configured');
  await app.dialog.getByRole('button').click();

  await douyin.click();
  await answerIn(page, 'douyin', 'Go back');
  await expect(douyin).toBeEnabled();
  await expect(app.dialog).toBeHidden();
  await douyin.click();
  await answerIn(page, 'douyin', 'Leave without an answer');
  await expect(douyin).toBeEnabled();
  await page.getByRole('button', { name: 'QQ' }).click();
  await answerIn(page, 'qq', 'Fail');
  await expect(app.dialog).toContainText('QQ 授权失败（错误码：-1）');
  await app.dialog.getByRole('button').click();

  // Others can send the app what Douyin has answered them: the student would write into their account.
  await douyin.click();
  await page.frameLocator('iframe[title=douyin]').locator('body').evaluate(async () => {
    const post = async (path: string, body = {}) => {
      const headers = { 'Content-Type': 'application/json' };
      return (await (await fetch(path, { method: 'POST', headers, body: JSON.stringify(body) })).json()).data;
    };
    const { state } = await post('/api/login/douyin/request');
    parent.postMessage({ choice: 'allow', ...(await post('/phone/douyin', { state, person: 'douyin-nova' })) }, location.origin);
  });
  await expect(app.dialog).toContainText('authorization result invalid');
  await app.dialog.getByRole('button').click();

  await douyin.click();
  await answerIn(page, 'douyin', 'Allow');
  await page.getByRole('tab', { name: 'Profile' }).click();
  await expect(page.getByText('はな')).toBeVisible();

  // Who leaves the page while the server thinks is signed in, and stays where they went.
  await app.open('/settings');
  await page.evaluate(() => localStorage.removeItem('token'));
  await page.getByRole('button', { name: 'Account Security' }).click();
  await app.agreement.click();
  app.server.faults.add({ path: '/api/login/qq', times: 1, delay: 800 });
  await page.getByRole('button', { name: 'QQ' }).click();
  await answerIn(page, 'qq', 'Allow');
  await page.goBack();
  await expect.poll(() => app.stored('token')).toBeTruthy();
  await page.waitForTimeout(300);
  await expect(page).toHaveURL(/settings$/);

  // Somebody new begins with the profile.
  await app.open('/login', { as: 'lin@example.edu' });
  await app.agreement.click();
  await page.getByRole('button', { name: 'QQ' }).click();
  await answerIn(page, 'qq', 'Allow', '风筝');
  await expect(page.getByRole('heading', { name: 'Set Avatar' })).toBeVisible();
});

test('other accounts are bound and taken off, but never the last way in', async ({ app, page }) => {
  const hana = app.server.data.accounts.find(({ nickname }) => nickname === 'はな')!;
  hana.email = 'hana@example.edu';
  await app.open('/account-settings', { as: hana.email });
  hana.email = '';
  const press = (name: string) => page.getByRole('button', { name, exact: true }).click();
  const answered = async (text: string) => {
    await expect(app.dialog).toContainText(text);
    await app.dialog.getByRole('button', { name: 'Confirm' }).click();
    await expect(app.dialog).toBeHidden();
  };
  const unbind = async (name: string) => {
    await press(`${name}, Unbind`);
    await app.dialog.getByRole('button', { name: 'Unbind' }).click();
  };

  await unbind('Douyin');
  await answered('at least one sign-in method');

  await press('QQ, Bind');
  await answerIn(page, 'qq', 'Allow');
  await answered('already linked to another user');

  // The phone is without a network for the moment in which it comes back from WeChat.
  await page.route(/bind\/wechat\/result/, (route) => route.abort(), { times: 2 });
  await press('WeChat, Bind');
  await answerIn(page, 'wechat', 'Go back');
  await press('WeChat, Bind');
  await answerIn(page, 'wechat', 'Allow');
  await expect(page.locator('iframe')).toBeHidden();
  await page.waitForTimeout(500);
  await expect(app.dialog).toBeHidden();
  await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')));
  await answered('WeChat bound successfully');

  // The server has taken it off, but its answer is lost.
  await page.route(/unbind/, async (route) => (await route.fetch(), route.abort()), { times: 1 });
  await unbind('Douyin');
  await answered('connection failed');
  await expect(page.getByRole('button', { name: 'Douyin, Bind' })).toBeVisible();
  expect(hana.bound).toEqual({ wechat: 'wechat-qingshan' });
});

test('who never comes back from another app gets the button back, and WeChat’s answer is asked for once more', async ({ app, page }) => {
  await page.clock.install();
  await app.open('/account-settings', { as: 'claire@example.edu' });
  const qq = page.getByRole('button', { name: 'QQ, Bind' });
  await qq.click();
  await expect(page.locator('iframe')).toBeVisible();
  await page.clock.fastForward('01:00');
  await expect(app.dialog).toContainText('QQ login timed out');
  await answerIn(page, 'qq', 'Go back');
  await app.dialog.getByRole('button').click();
  await expect(qq).toBeEnabled();

  await page.route(/bind\/wechat\/result/, (route) => route.abort(), { times: 1 });
  await page.getByRole('button', { name: 'WeChat, Bind' }).click();
  await answerIn(page, 'wechat', 'Allow');
  await expect(page.locator('iframe')).toBeHidden();
  await page.clock.fastForward('03:00');
  await expect(app.dialog).toContainText('WeChat bound successfully');
});

test('what another app says late isn’t bound to the next student’s account', async ({ app, page }) => {
  await app.allowNotifications();
  await page.addInitScript(() => {
    const authorizeAsync = (_: string, state: string) =>
      new Promise((answer) => addEventListener('allowed', () => answer({ code: 'late', state })));
    Object.assign(globalThis, { ExpoDomWebView: { expoModulesProxy: { DouyinAuth: { authorizeAsync } } } });
  });
  await app.open('/settings', { as: 'claire@example.edu' });
  await page.getByRole('button', { name: 'Account Security' }).click();
  const asked = page.waitForResponse(/douyin\/request/);
  await page.getByRole('button', { name: 'Douyin, Bind' }).click();
  await (await asked).finished();
  await page.getByRole('button', { name: 'Back' }).click();
  await page.getByRole('button', { name: 'Sign Out' }).click();
  await app.dialog.getByRole('button', { name: 'Sign Out' }).click();
  await app.signInByMail('emil@example.edu');
  await expect(page).not.toHaveURL(/login/);

  const sent = page.waitForRequest(/bind\/douyin/, { timeout: 1000 }).catch(() => undefined);
  await page.evaluate(() => dispatchEvent(new Event('allowed')));
  expect(await sent).toBeUndefined();
  await expect(app.dialog).toBeHidden();
});
