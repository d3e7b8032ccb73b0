import { join } from 'node:path';
import type { Page } from '@playwright/test';
import sharp from 'sharp';
import { createMoment, expect, test, type App } from './app';

const sample = (name: string) => join(__dirname, '..', 'server', 'pages', 'samples', name);
const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });
const preview = (page: Page) => page.getByRole('heading', { name: 'Schedule Preview' });

async function chooseFile(page: Page, opener: string, name: string) {
  const chooser = page.waitForEvent('filechooser');
  await button(page, opener).click();
  const empty = { name, mimeType: 'application/vnd.ms-excel', buffer: Buffer.alloc(0) };
  await (await chooser).setFiles(name === 'empty.xls' ? empty : sample(name));
}

test('a spreadsheet becomes a timetable; one without classes leaves the student with advice and their file', async ({
  app,
  page,
}) => {
  await app.open('/schedule-import-excel', { as: 'lin@example.edu' });
  await expect(button(page, 'Start Import')).toBeDisabled();
  for (const [opener, name] of [['Choose Excel File', 'shopping.xlsx'], ['Choose Another File', 'empty.xls']]) {
    await chooseFile(page, opener, name);
    await button(page, 'Start Import').click();
    await expect(app.dialog).toContainText('No course information');
    await app.dialog.getByRole('button').click();
    await expect(page.getByText(name)).toBeVisible();
  }

  await chooseFile(page, 'Choose Another File', 'timetable.xlsx');
  await button(page, 'Start Import').click();
  await expect(preview(page)).toBeVisible();
  await expect(page.getByText('操作系统').first()).toBeVisible();
});

for (const isSaving of [false, true]) {
  test(`a session that ends while a timetable is ${isSaving ? 'saved' : 'read'} says so, and the import waits`, async ({
    app,
    page,
  }) => {
    await app.open('/schedule-import-excel', { as: 'lin@example.edu' });
    await chooseFile(page, 'Choose Excel File', 'timetable.xlsx');
    if (isSaving) {
      await button(page, 'Start Import').click();
      await expect(preview(page)).toBeVisible();
    }
    // What the preview still asks for doesn't end the session before the student saves.
    for (const path of isSaving ? ['/api/parse/save'] : ['/api/schools', '/api/parse']) {
      app.server.faults.add({ path, status: 401, body: { success: false } });
    }
    await button(page, isSaving ? 'Save' : 'Start Import').click();
    // The file doesn't say when the term began.
    if (isSaving) await button(page, 'Confirm').click();
    await expect(app.dialog).toContainText('expired');
    await app.dialog.getByRole('button').click();
    await expect(page).toHaveURL(/login/);
    await page.goBack();
    await expect(isSaving ? preview(page) : page.getByText('timetable.xlsx')).toBeVisible();
  });
}

test.describe('slowly', () => {
  test.use({ pace: 400 });
  test('a cancelled reading opens nothing, and the next one waits for its end', async ({ app, page }) => {
    await app.open('/schedule-import-excel', { as: 'lin@example.edu' });
    await chooseFile(page, 'Choose Excel File', 'timetable.xlsx');
    await button(page, 'Start Import').click();
    const card = page.getByRole('dialog', { name: /pars/i });
    await expect(card).toContainText('操作系统');
    await card.getByRole('button', { name: 'Cancel' }).click();
    await expect(button(page, 'Start Import')).toBeDisabled();
    await expect(button(page, 'Start Import')).toBeEnabled({ timeout: 10_000 });
    await expect(preview(page)).toBeHidden();
  });
});

for (const moment of ['while the student is asked for the week', 'after that']) {
  test(`period times of the school that arrive ${moment} are saved`, async ({ app, page }) => {
    const late = createMoment();
    app.server.faults.add({ path: '/api/time-nodes', until: late.hasCome });
    await app.open('/schedule-import-excel', { as: 'emil@example.edu' });
    const { tables, configs } = app.server.data;
    const known = tables.map(({ _id }) => _id);
    await chooseFile(page, 'Choose Excel File', 'timetable.xlsx');
    await button(page, 'Start Import').click();
    await button(page, 'Save').click();
    await expect(page.getByRole('spinbutton')).toBeVisible();
    if (moment === 'after that') {
      await button(page, 'Confirm').click();
      await expect(button(page, 'Saving...')).toBeVisible();
      late.come();
    } else {
      late.come();
      await expect(page.getByText('Usual day')).toBeAttached();
      await button(page, 'Confirm').click();
    }
    await expect(app.dialog).toContainText('Schedule imported successfully');
    const made = tables.find(({ _id }) => !known.includes(_id))!;
    expect(configs[made._id].timeNodes).toHaveLength(11);
  });
}

test('a term that is imported before it begins asks for its first day', async ({ app, page }) => {
  await app.open('/schedule-import-excel', { as: 'emil@example.edu' });
  await chooseFile(page, 'Choose Excel File', 'timetable.xlsx');
  await button(page, 'Start Import').click();
  await button(page, 'Save').click();
  await page.getByRole('spinbutton', { name: 'Current Week' }).press('ArrowUp');
  await button(page, 'Confirm').click();
  const year = page.getByRole('spinbutton', { name: 'Year' });
  await expect(year).toBeVisible();
  // The card before it is still leaving.
  const confirm = button(page, 'Confirm').last();
  // The second tap of a double tap chooses no day.
  await confirm.dispatchEvent('click', { detail: 2 });
  await year.press('ArrowDown');
  await confirm.click();
  await expect(app.dialog).toContainText('Schedule imported successfully');
  const years = app.server.data.tables.map(({ startDate }) => startDate?.slice(0, 4));
  expect(years).toContain(String(new Date().getFullYear() + 1));
});

test('an import above a form with unsaved changes leads back to it', async ({ app, page }) => {
  await app.open('/community-compose', { as: 'lin@example.edu' });
  const field = page.getByRole('textbox', { name: 'What would you like to share?' });
  await field.fill('Not sent yet');
  await page.evaluate(() => void (location.hash = encodeURIComponent('vuq://schedule-import-excel')));
  await chooseFile(page, 'Choose Excel File', 'timetable.xlsx');
  await button(page, 'Start Import').click();
  await button(page, 'Save').click();
  await button(page, 'Confirm').click();
  await expect(app.dialog).toContainText('imported');
  await app.dialog.getByRole('button').click();
  // On the preview, "Save" would make the same table once more.
  await expect(preview(page)).toBeHidden();
  await page.goBack();
  await expect(field).toHaveValue('Not sent yet');
});

test('whoever has classes reads, before a changed plan becomes one more timetable, that the old one goes on reminding', async ({ app, page }) => {
  await app.open('/schedule', { as: 'lin@example.edu' });
  await expect(page.locator('[data-testid=course-card]').first()).toBeVisible();
  await page.evaluate(() => void (location.hash = encodeURIComponent('vuq://schedule-import-excel')));
  await chooseFile(page, 'Choose Excel File', 'timetable.xlsx');
  await button(page, 'Start Import').click();
  const hint = page.getByText('Choose “Overwrite Schedule”, or the old schedule’s reminders');
  await expect(hint).toBeVisible();
  await page.getByRole('radio', { name: 'Overwrite Schedule' }).click();
  await expect(hint).toBeHidden();

  await page.getByRole('radio', { name: 'Create New' }).click();
  await expect(hint).toBeVisible();
  // Last term's timetable doesn't.
  await page.clock.setFixedTime(Date.now() + 365 * 86_400_000);
  for (const seen of ['hidden', 'visible'] as const) await app.turn(seen);
  await expect(hint).toBeHidden();
});

/** Answers with what lets the server save; until then the student is at the timetable. */
async function leaveWhileSaving(app: App, page: Page) {
  const store = { 'tour_completed_schedule-first-enter-v2': 'true' };
  await app.open('/schedule-import-excel', { as: 'lin@example.edu', store });
  await chooseFile(page, 'Choose Excel File', 'timetable.xlsx');
  await button(page, 'Start Import').click();
  const { come, hasCome } = createMoment();
  app.server.faults.add({ path: '/api/parse/save', until: hasCome });
  await button(page, 'Save').click();
  await button(page, 'Confirm').click();
  await expect(button(page, 'Saving...')).toBeVisible();
  await page.goBack();
  await page.evaluate(() => void (location.hash = encodeURIComponent('action:schedule')));
  return async () => {
    const saved = page.waitForResponse(/parse\/save/);
    come();
    await (await saved).finished();
  };
}

test('an import that ends after its student has signed out is told to nobody else', async ({ app, page }) => {
  const answer = await leaveWhileSaving(app, page);
  await page.getByRole('tab', { name: 'Profile' }).click();
  await page.getByRole('button', { name: /^Settings/ }).click();
  await page.getByRole('button', { name: 'Sign Out' }).click();
  await app.dialog.getByRole('button', { name: 'Sign Out' }).click();
  await expect(page.getByLabel('Enter your email')).toBeVisible();
  await answer();
  await page.waitForTimeout(300);
  await expect(app.dialog).toBeHidden();
});

test('an import that ends while its student changes a class leaves that timetable in sight', async ({ app, page }) => {
  const answer = await leaveWhileSaving(app, page);
  await page.locator('[data-testid=course-card]:not([inert] *)').first().click();
  await button(page, 'Adjust').click();
  await page.getByRole('textbox', { name: 'Classroom' }).fill('Hall 9');
  await answer();
  await expect(app.dialog).toContainText('imported');
  await app.dialog.getByRole('button').click();
  const sent = page.waitForRequest((request) => request.method() === 'POST' && request.url().includes('adjustments'));
  await button(page, 'Save').click();
  expect((await sent).postDataJSON().tableId).toBe(app.server.data.tables.find(({ tableName }) => tableName === '我的课表')!._id);
});

test('a picture from another app finds its way to the preview', async ({ app, page }) => {
  // An iPhone's browser can't draw one as large as its camera takes.
  await page.addInitScript(() => {
    const { toBlob } = HTMLCanvasElement.prototype;
    HTMLCanvasElement.prototype.toBlob = function (take, ...kind) {
      return this.width * this.height > 4096 * 4096 ? take(null) : toBlob.call(this, take, ...kind);
    };
  });
  // Nor may one without a ground of its own be read as black on black.
  const body = await sharp(sample('timetable.jpg')).resize({ width: 5712 }).unflatten().png().toBuffer();
  await page.route(/\/timetable\.jpg$/, (route) => route.fulfill({ body }));
  const uri = encodeURIComponent(`${app.server.url}/samples/timetable.jpg`);
  await app.open(`/file-open?uri=${uri}`, { as: 'lin@example.edu' });
  await app.dialog.getByRole('button', { name: 'Import Schedule' }).click();
  await button(page, 'Start Import').click();
  await expect(preview(page)).toBeVisible({ timeout: 60_000 });
  await expect(page.getByText('计算机网络').first()).toBeVisible();
});

test('a file from another app takes the place of the one before, whose question is still open', async ({ app, page }) => {
  await page.addInitScript(() => {
    const shared: { uri: string }[] = [];
    const phone = {
      consumeAndCacheIntentFilesAsync: async () => shared.splice(0),
      getFileInfoAsync: async () => null,
      cacheFileAsync: async (uri: string) => ({ uri: uri.replace('content:/', location.origin), size: 1 }),
    };
    Object.assign(window, { shared, ExpoDomWebView: { expoModulesProxy: { DocumentFileInfo: phone } } });
  });
  const share = (path: string) =>
    page.evaluate((uri) => {
      (window as unknown as { shared: { uri: string }[] }).shared.push({ uri });
      document.dispatchEvent(new Event('visibilitychange'));
    }, app.server.url + path);
  /** With the app, by a link: the page then stays, and gets another file. */
  const open = (path: string) =>
    page.evaluate((hash) => void (location.hash = hash), encodeURIComponent(`content:/${path}`));
  const isShown = (path: string) => expect(page).toHaveURL(new RegExp(`${encodeURIComponent(path)}$`));

  await app.open('/settings', { as: 'lin@example.edu' });
  await expect(button(page, 'Back')).toBeVisible();
  await share('/mailbox');
  await expect(app.dialog).toContainText('Unable to identify');
  await open('/samples/timetable.xlsx');
  await isShown('/samples/timetable.xlsx');
  await app.dialog.getByRole('button', { name: 'Confirm' }).click();
  await expect(app.dialog).toContainText('Choose File Purpose');
  await share('/samples/timetable.jpg');
  await isShown('/samples/timetable.jpg');
  // Until the new file has been read, its question is that of the one before.
  await expect(async () => {
    await app.dialog.getByRole('button', { name: 'Import Schedule' }).click();
    await expect(page).toHaveURL(/schedule-import-image/, { timeout: 1000 });
  }).toPass();
});

test('what is chosen for a file from another app holds also above a page that was opened since', async ({ app, page }) => {
  await app.open(`/file-open?uri=${encodeURIComponent(`${app.server.url}/samples/timetable.xlsx`)}`, { as: 'lin@example.edu' });
  await expect(app.dialog).toBeVisible();
  await page.evaluate(() => void (location.hash = encodeURIComponent('action:schedule')));
  await expect(page).toHaveURL(/schedule$/);
  await app.dialog.getByRole('button', { name: 'Import Schedule' }).click();
  await expect(page.getByText('timetable.xlsx')).toBeVisible();
});

test('a file from another app waits for a guest who signs in', async ({ app, page }) => {
  await app.open(`/file-open?uri=${encodeURIComponent(`${app.server.url}/samples/timetable.xlsx`)}`);
  await app.dialog.getByRole('button', { name: 'Import Schedule' }).click();
  await expect(app.dialog).toContainText('login first');
  await app.dialog.getByRole('button').click();
  await expect(page).toHaveURL(/login/);
  await page.goBack();
  await expect(page.getByText('timetable.xlsx')).toBeVisible();
});

test('a friend’s timetable from another app', async ({ app, page, context }) => {
  await context.grantPermissions(['clipboard-read', 'clipboard-write']);
  await app.open('/schedule-import-third-party', { as: 'lin@example.edu' });
  const paste = async (text: string) => {
    await page.evaluate((copied) => navigator.clipboard.writeText(copied), text);
    await button(page, 'Paste from clipboard').click();
  };
  // A browser keeps what the journeys before have copied.
  await page.evaluate(() => navigator.clipboard.writeText(''));
  await button(page, 'Paste from clipboard').dblclick();
  await expect(app.dialog).toContainText('Clipboard is empty');
  await app.dialog.getByRole('button').click();
  await expect(app.dialog).toBeHidden();
  await paste(`「${'e'.repeat(32)}」`);
  await button(page, 'Fetch and import schedule').click();
  await expect(app.dialog).toContainText('Share has expired');
  await app.dialog.getByRole('button').click();
  await page.route(/\?key=/, (route) => route.fulfill({ contentType: 'text/html', body: '<h1>Welcome to our café</h1>' }), { times: 1 });
  await button(page, 'Fetch and import schedule').click();
  await expect(app.dialog).toContainText('Network request failed');
  await app.dialog.getByRole('button').click();

  await paste('这是我的课表，分享口令为「5a3f0c9e7b1d4862a0e4c6f8d2b19357」');
  await button(page, 'Fetch and import schedule').click();
  await expect(preview(page)).toBeVisible();
  await expect(page.getByText('操作系统').first()).toBeVisible();
});
