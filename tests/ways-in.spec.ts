import { expect, test, type App } from './app';

/** A link or an action of the launcher, while the app is open. */
const call = ({ page }: App, what: string) =>
  page.evaluate((hash) => void (location.hash = hash), encodeURIComponent(what));

test('what leads into the app waits for the privacy notice, and the newest of each kind opens right after it', async ({ app, page }) => {
  await app.open('/#vuq://login', { consent: false });
  const agree = page.getByRole('button', { name: 'Agree and Continue' });
  await expect(agree).toBeVisible();
  await call(app, 'vuq://schedule-settings');
  await agree.click();
  await expect(page).toHaveURL(/\/schedule-settings$/);
});

test('links, files and the launcher open their page above the tabs', async ({ app, page }) => {
  // What another app has shared with this one, each time the app looks.
  await page.addInitScript(() => {
    const shared: string[][] = [];
    const consumeAndCacheIntentFilesAsync = async () => (shared.shift() ?? []).map((uri) => ({ uri }));
    const expoModulesProxy = { DocumentFileInfo: { consumeAndCacheIntentFilesAsync } };
    Object.assign(window, { shared, ExpoDomWebView: { expoModulesProxy } });
  });
  const share = (...files: string[]) =>
    page.evaluate((uris) => {
      (window as unknown as { shared: string[][] }).shared.push(uris);
      document.dispatchEvent(new Event('visibilitychange'));
    }, files);
  const fileOpen = (uri: string) => `${app.server.url}/file-open?uri=${encodeURIComponent(uri)}`;

  await app.open('/settings', { as: 'emil@example.edu' });
  const back = page.getByRole('button', { name: 'Back' });
  const schedule = page.getByRole('tab', { name: 'Schedule' });
  await expect(back).toBeVisible();

  await call(app, 'action:documents');
  await expect(page).toHaveURL(/\/documents$/);
  await back.click();
  await expect(schedule).toBeVisible();

  await call(app, 'vuq://notes/week1.pdf');
  await expect(page).toHaveURL(fileOpen('file:///notes/week1.pdf'));
  await call(app, 'vuq://schedule?week=3');
  await expect(schedule).toHaveAttribute('aria-selected', 'true');

  await share('file:///cache/a.pdf', 'file:///cache/b.pdf');
  await expect(page).toHaveURL(fileOpen('file:///cache/a.pdf'));
  await share('file:///cache/c.pdf');
  await expect(page).toHaveURL(fileOpen('file:///cache/c.pdf'));
  // None of the three files is there, and each says so.
  for (let read = 0; read < 2; read++) await app.dialog.getByRole('button').click();
  await page.goBack();
  await expect(schedule).toBeVisible();

  await call(app, 'file:///data/data/com.brelmot.vuq/databases/RKStorage');
  await page.waitForTimeout(500);
  await expect(schedule).toBeVisible();
});

test('the tabs of the launcher’s menu open at a start, from another tab and from a page above them', async ({ app, page }) => {
  const isOpen = (name: string) => expect(page.getByRole('tab', { name })).toHaveAttribute('aria-selected', 'true');
  await app.open('/#action:schedule', { as: 'emil@example.edu' });
  await isOpen('Schedule');
  await call(app, 'action:efficiency');
  await isOpen('Efficiency');
  await page.getByRole('tab', { name: 'Profile' }).click();
  await page.getByRole('button', { name: /^Settings/ }).click();
  await expect(page).toHaveURL(/settings$/);
  await call(app, 'action:schedule');
  await isOpen('Schedule');
});

test('what leads into the app costs nothing that was typed, unless the student lets it go', async ({ app, page }) => {
  await app.open('/help-feedback', { as: 'emil@example.edu' });
  const text = page.getByRole('textbox', { name: 'Your Feedback', exact: true });
  await text.fill('The grid jumps');
  const answer = (name: string) => app.dialog.getByRole('button', { name }).click();
  for (const action of ['action:schedule', 'action:documents']) {
    await call(app, action);
    await answer('Keep Editing');
    await expect(app.dialog).toBeHidden();
    await expect(text).toHaveValue('The grid jumps');
  }
  await call(app, 'vuq://notes/week1.pdf');
  await answer('Confirm');
  await expect(page).toHaveURL(/help-feedback$/);
  await expect(text).toHaveValue('The grid jumps');
  await call(app, 'vuq://schedule-nowhere');
  await page.getByRole('button', { name: 'Back to Home' }).click();
  await answer('Keep Editing');
  await page.getByRole('button', { name: 'Go back' }).click();
  await expect(text).toHaveValue('The grid jumps');
  // The newest way in counts, also while the one before is still asked about.
  await call(app, 'action:documents');
  await expect(app.dialog).toBeVisible();
  await call(app, 'action:import');
  await page.waitForTimeout(500);
  await answer('Discard');
  await expect(page).toHaveURL(/schedule-import$/);
});

test('a link for those who have just signed in doesn’t shorten a profile that is being edited', async ({ app, page }) => {
  await app.open('/profile-complete', { as: 'lin@example.edu' });
  for (let step = 0; step < 4; step++) await page.getByRole('button', { name: 'Next' }).click();
  await page.getByRole('textbox').fill('I paint');
  await call(app, 'vuq://profile-complete?from=login');
  await expect(page).toHaveURL(/from=login/);
  await expect(page.getByRole('textbox')).toHaveValue('I paint');
});

test('a link to the settings of a timetable drops no changes of another one unasked', async ({ app, page }) => {
  const lin = app.server.data.accounts.find(({ email }) => email === 'lin@example.edu')!;
  const [first, second] = app.server.data.tables.filter(({ accountId }) => accountId === lin._id);
  await app.open(`/schedule-settings?tableId=${second._id}`, { as: lin.email });
  const name = page.getByRole('textbox', { name: 'Schedule Name' });
  await name.fill('Minor');
  for (const answer of ['Keep Editing', 'Discard']) {
    await call(app, 'vuq://schedule-settings?anchor=style');
    await expect(page).toHaveURL(/anchor=style/);
    await expect(name).toHaveValue('Minor');
    await call(app, `vuq://schedule-settings?tableId=${first._id}`);
    await app.dialog.getByRole('button', { name: answer }).click();
  }
  await expect(name).toHaveValue(first.tableName);
});

test('a document from a web page signs nobody in unasked, and doesn’t wait for a server that is silent', async ({ app, page }) => {
  const { documents } = app.server.data.areas.documents as { documents: { _id: string; schoolId: string }[] };
  const ids = documents.filter(({ schoolId }) => !schoolId).map(({ _id }) => _id);
  const pageOf = (place: number) => new RegExp(`document-detail\\?id=${ids[place]}$`);
  const link = (place: number) => `vuq://document-detail?id=${ids[place]}&token=${app.server.signIn('jiang@example.edu')}`;
  await app.open(`/#${link(1)}`);
  await expect(app.dialog).toContainText('Sign in as 江远?');
  await expect(app.dialog).toContainText('jiang@example.edu');
  await app.escape();
  await expect(page).toHaveURL(pageOf(1));
  expect(await app.stored('token')).toBeNull();

  app.server.faults.add({ path: '/api/document-shares', times: 1, delay: 12_000 });
  await call(app, link(2));
  await expect(page).toHaveURL(pageOf(2));
  await expect(app.dialog).toBeHidden();

  await call(app, link(3));
  await app.dialog.getByRole('button', { name: 'Sign In' }).click();
  await expect(page).toHaveURL(pageOf(3));
  expect(JSON.parse((await app.stored('userInfo'))!)).toMatchObject({ nickname: '江远' });

  await call(app, `vuq://document-detail?id=${ids[4]}&token=${app.server.signIn('emil@example.edu')}`);
  await expect(page).toHaveURL(pageOf(4));
  expect(JSON.parse((await app.stored('userInfo'))!)).toMatchObject({ nickname: '江远' });
});
