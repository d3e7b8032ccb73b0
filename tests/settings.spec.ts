import type { Page } from '@playwright/test';
import { createMoment, expect, test } from './app';

const LIN = 'lin@example.edu';

test('an e-mail address changes in two steps, and nothing typed is lost on the way', async ({ app, page }) => {
  const email = 'xiao@post.example';
  await app.open('/account-settings', { as: LIN });
  const close = async (text: string) => {
    await expect(app.dialog).toContainText(text);
    await app.dialog.getByRole('button').click();
    await expect(app.dialog).toBeHidden();
  };

  await page.getByRole('button', { name: 'Change email' }).click();
  await page.getByRole('button', { name: 'Get code' }).click();
  await expect(page.getByRole('button', { name: /^Resend in/ })).toBeDisabled();
  const present = page.getByLabel('Current email verification code');
  await present.fill(app.server.mailbox.codeFor(LIN)!);
  app.server.faults.add({ path: '/api/user/email', times: 1, status: 503 });
  await present.press('Enter');
  await close('Server error');
  await present.press('Enter');

  const address = page.getByLabel('Enter email address');
  await expect(address).toBeFocused();
  await address.fill('emil@example.edu');
  await page.getByRole('button', { name: 'Get code' }).click();
  await close('Another account');
  // A code that is still on its way to an address that was corrected keeps nobody waiting.
  const { come: send, hasCome: sent } = createMoment();
  app.server.faults.add({ path: '/api/user/email', times: 1, until: sent });
  await address.fill('xiao@post.exampl');
  await page.getByRole('button', { name: 'Get code' }).click();
  await address.fill(` ${email} `);
  send();
  await page.getByRole('button', { name: 'Get code' }).click();
  await expect.poll(() => app.server.mailbox.codeFor(email)).toBeTruthy();
  await page.getByLabel('Enter verification code').fill(app.server.mailbox.codeFor(email)!);
  // The server has changed it, but its answer is lost.
  app.server.faults.add({ path: '/api/user/email', times: 1, breakOffAfter: 0 });
  await page.getByRole('button', { name: 'Confirm' }).click();
  await close('Email updated');
  await expect(page.getByText('xi***@post.example')).toBeVisible();
  expect(JSON.parse((await app.stored('userInfo'))!)).toMatchObject({ email, nickname: '林晓' });
});

test('a request to close the account is submitted only when the server has taken it', async ({ app, page }) => {
  app.server.faults.add({ path: '/api/user/profile', status: 503 });
  await app.open('/account-settings', { as: LIN });
  const retry = page.getByRole('button', { name: 'Try Again' });
  await expect(retry).toBeVisible();
  // Without a profile nobody is offered to bind an address over the real one.
  await expect(page.getByRole('button', { name: /email/ })).toBeHidden();
  app.server.faults.clear();
  await retry.click();
  await expect(page.getByText('li***@example.edu')).toBeVisible();

  const ask = async () => {
    await page.getByRole('button', { name: 'Delete Account' }).click();
    await app.dialog.getByRole('button', { name: 'Confirm' }).click();
  };
  const body = { success: false, errorMessage: 'You still have open orders' };
  app.server.faults.add({ path: '/api/user/delete-account', times: 1, status: 200, body });
  await ask();
  await expect(app.dialog).toContainText('Request Failed');
  await expect(app.dialog).toContainText(body.errorMessage);
  await app.dialog.getByRole('button').click();
  await expect(app.dialog).toBeHidden();
  await ask();
  await expect(app.dialog).toContainText('Request Submitted');
  await app.dialog.getByRole('button').click();
  await expect(page.getByText('li***@example.edu')).toBeVisible();
});

test('a guest is led from the settings to sign in and back; a font that can’t be had leaves the one in use', async ({ app, page }) => {
  await app.open('/settings');
  const font = (name: string) => page.getByRole('radio', { name });
  app.server.faults.add({ path: '/outside/fonts', status: 503 });
  await font('Xiaolai').click();
  await expect(app.dialog).toContainText('etwork');
  await app.dialog.getByRole('button').click();
  await expect(font('System')).toBeChecked();
  app.server.faults.clear();
  await font('Xiaolai').click();
  await expect(font('Xiaolai')).toBeChecked();
  expect(await app.stored('@font_mode')).toBe('xiaolai');

  await expect(page.getByRole('button', { name: 'Sign Out' })).toBeHidden();
  await page.getByRole('button', { name: 'Account Security' }).click();
  await app.signInByMail(LIN);
  await expect(page.getByRole('button', { name: 'Sign Out' })).toBeVisible();
});

/** The phone's update client, which has one newer version until it runs. */
const phoneWithUpdate = (page: Page) =>
  page.addInitScript(() => {
    const manifestString = JSON.stringify({ id: 'b7f0' });
    const runs = () => localStorage.getItem('test: running') === 'b7f0';
    const ExpoUpdates = {
      isEnabled: true,
      updateId: runs() ? 'b7f0' : 'a111',
      initialContext: {},
      addListener: () => ({ remove() {} }),
      setExtraParamAsync: async () => {},
      checkForUpdateAsync: async () => (runs() ? { isAvailable: false } : { isAvailable: true, manifestString }),
      fetchUpdateAsync: async () => {
        while ('isSlow' in globalThis) await new Promise((wait) => setTimeout(wait, 20));
        return { isNew: true, manifestString };
      },
      reload: async () => {
        localStorage.setItem('test: running', 'b7f0');
        location.reload();
      },
    };
    Object.assign(globalThis, { ExpoDomWebView: { expoModulesProxy: { ExpoUpdates } } });
  });

test('an update is found, waits under a red dot and runs after a restart', async ({ app, page }) => {
  await phoneWithUpdate(page);
  await app.open('/settings', { store: { ota_auto_check_last_run_at: String(Date.now()) } });
  const row = page.getByRole('button', { name: /^Check for Updates/ });
  await expect(row).toContainText('v1.');
  await row.click();
  await expect(app.dialog).toContainText('Download it now?');
  await app.dialog.getByRole('button', { name: 'Cancel' }).click();
  await expect(page.getByRole('button', { name: 'Check for Updates, New version available' })).toBeVisible();

  // Nobody is thrown out of another page by it.
  await page.evaluate(() => Object.assign(globalThis, { isSlow: true }));
  await row.click();
  await app.dialog.getByRole('button', { name: 'Confirm' }).click();
  await page.getByRole('button', { name: 'About' }).click();
  await expect(page.getByText('Follow Us')).toBeVisible();
  await page.evaluate(() => Reflect.deleteProperty(globalThis, 'isSlow'));
  await page.waitForTimeout(300);
  expect(await app.stored('test: running')).toBeNull();
  await page.goBack();

  await row.click();
  await app.dialog.getByRole('button', { name: 'Confirm' }).click();
  await expect(row).toContainText('v1.');
  await expect.poll(() => app.stored('ota_just_reloaded')).toBeNull();
  expect(await app.stored('ota_update_available')).toBeNull();
  await row.click();
  await expect(app.dialog).toContainText('You have the latest version');
});

test('a newer app is offered once a day and once more in the settings; who declines isn’t told that it is the latest', async ({ app, page }) => {
  const data = { redirectToStore: true, latestNativeVersion: '99.0', storeUrl: 'https://store.example/morvik' };
  app.server.faults.add({ path: '/api/upgrade', status: 200, body: { success: true, data } });
  const decline = async () => {
    await expect(app.dialog).toContainText('A new version is available');
    await app.dialog.getByRole('button', { name: 'Cancel' }).click();
    await expect(app.dialog).toBeHidden();
  };
  await app.open('/settings');
  await decline();
  await page.evaluate(() => localStorage.removeItem('ota_auto_check_last_run_at'));
  const asked = page.waitForResponse(/checkUpdate/);
  await page.reload();
  await decline();
  await asked;
  const row = page.getByRole('button', { name: /^Check for Updates/ });
  await row.click();
  await decline();
  await expect(row).toBeEnabled();
  await page.waitForTimeout(300);
  await expect(app.dialog).toBeHidden();

  app.server.faults.clear();
  app.server.faults.add({ path: '/api/upgrade', status: 200, body: { success: false, message: 'Ask later' } });
  await row.click();
  await expect(app.dialog).toContainText('Update failed: Ask later');
});

test('a package is downloaded before the student’s eyes, and none that could be exchanged on the way', async ({ app, page, context }) => {
  await page.addInitScript(() => {
    const started: string[] = [];
    const PackageInstallerModule = {
      canRequestPackageInstalls: async () => true,
      installPackage: async () => {},
      startPackageDownload: async (url: string, name: string, requestId: string) => {
        started.push(`${url} ${name}`);
        Object.assign(globalThis, { started, report: (event: object) => listener?.({ requestId, ...event }) });
      },
      addListener: (_: string, added: typeof listener) => {
        listener = added;
        return { remove: () => (listener = undefined) };
      },
    };
    let listener: ((event: object) => void) | undefined;
    Object.assign(globalThis, { ExpoDomWebView: { expoModulesProxy: { PackageInstallerModule } } });
  });
  const offer = (storeUrl: string) => {
    app.server.faults.clear();
    const data = { redirectToStore: true, storeUrl, fallbackUrl: `${app.server.url}/mailbox` };
    app.server.faults.add({ path: '/api/upgrade', status: 200, body: { success: true, data } });
  };
  await app.open('/settings', { store: { ota_auto_check_last_run_at: String(Date.now()) } });
  const row = page.getByRole('button', { name: /^Check for Updates/ });
  const update = async () => {
    await row.click();
    await app.dialog.getByRole('button', { name: 'Update' }).click();
  };
  const report = (event: object) =>
    page.evaluate((told) => (globalThis as unknown as { report(event: object): void }).report(told), event);

  offer('https://packages.example/Morvik%202.apk?v=2');
  await update();
  await expect(row).toContainText('0%');
  await expect.poll(() => page.evaluate(() => 'report' in globalThis)).toBe(true);
  await report({ progress: 0.4163 });
  await report({ progress: 0.9, requestId: 'another' });
  await expect(row).toContainText('42%');
  await expect(row).toBeDisabled();
  await report({ progress: 1, status: 'completed' });
  await expect(row).toContainText('v1.');

  offer('http://packages.example/morvik.apk');
  const opened = context.waitForEvent('page');
  await update();
  await expect(app.dialog).toContainText('download page');
  await expect(await opened).toHaveURL(/mailbox/);
  const started = await page.evaluate(() => (globalThis as unknown as { started: string[] }).started);
  expect(started).toEqual(['https://packages.example/Morvik%202.apk?v=2 Morvik 2.apk']);
});
