import type { Page } from '@playwright/test';
import { createMoment, expect, test, type App } from './app';

const LIN = { as: 'lin@example.edu' };

const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name, exact: typeof name === 'string' });
const documentsOf = (app: App) =>
  app.server.data.areas.documents as {
    documents: { _id: string; title: string; paidBy: string[]; reviewedAt: number }[];
    entries: { _id: string; user_id: string; description: string; amount: number }[];
  };
const idOf = (app: App, title: string) => documentsOf(app).documents.find((one) => one.title.startsWith(title))!._id;

test('the night before the exam: found, bought once, and there without a network', async ({ app, page }) => {
  await app.open('/documents', LIN);
  const search = page.getByRole('textbox', { name: 'Search' });
  await search.fill('线代');
  await search.press('Enter');
  await page.getByRole('checkbox', { name: 'My School' }).click();
  await page.getByRole('radio', { name: 'Notes' }).click();
  const found = button(page, /^线代期末复习笔记/);
  await expect(button(page, /云溪大学/)).toHaveCount(1);
  await found.click();
  await expect(page.getByText('1/8')).toBeVisible();
  await page.getByLabel('Preview', { exact: true }).last().press('ArrowRight');
  await expect(page.getByText('2/8')).toBeVisible();

  // The file takes its time: the student leaves the page and comes back meanwhile.
  const { come: send, hasCome: isSent } = createMoment();
  await page.route(/document-files\/\w+\?/, (route) => isSent.then(() => route.continue()));
  await button(page, 'Download').dblclick();
  await expect(app.dialog).toContainText('requires 5 points');
  await app.dialog.getByRole('button', { name: 'Confirm' }).click();
  await expect(app.dialog).toHaveCount(0);
  await button(page, 'Back').click();
  await found.click();
  await expect(button(page, 'Downloading...')).toBeDisabled();
  send();
  await expect(app.dialog).toContainText('open now?');
  await app.dialog.getByRole('button', { name: 'Cancel' }).click();
  expect(documentsOf(app).entries[0].amount).toBe(-5);
  expect(documentsOf(app).entries).toHaveLength(25);

  await app.open('/my-documents');
  app.server.faults.add({ path: '/api', breakOffAfter: 0 });
  await page.getByRole('tab', { name: 'Downloads' }).click();
  // Safari opens no tab so long after the tap: the file comes as a download.
  const opened = page.evaluate(() => new Promise((open) => (window.open = (file) => (open(file), null))));
  const handedOver = page.waitForEvent('download');
  await button(page, /^Open File: 线代/).click();
  expect(await opened).toMatch(/^blob:/);
  expect((await handedOver).suggestedFilename()).toMatch(/线代.*pdf$/);
});

test('a download that breaks off leaves no file, and the next one costs nothing, nor does it after signing in again', async ({ app, page }) => {
  await app.open(`/document-detail?id=${idOf(app, '宏观经济学')}`, LIN);
  app.server.faults.add({ path: '/document-files', times: 1, breakOffAfter: 100 });
  await button(page, 'Download').click();
  await app.dialog.getByRole('button', { name: 'Confirm' }).click();
  await expect(app.dialog).toContainText('Download Failed');
  await app.dialog.getByRole('button').click();
  await expect(page.getByText('2 Points')).toHaveCount(0);
  await button(page, 'Download').click();
  await expect(app.dialog).toContainText('open now?');
  expect(documentsOf(app).entries).toHaveLength(25);

  // Signed out, the student finds the document again, and only then signs in.
  await page.evaluate(() => ['token', 'userInfo'].forEach((key) => localStorage.removeItem(key)));
  await page.reload();
  await button(page, 'Download').click();
  await app.dialog.getByRole('button').click();
  await app.signInByMail(LIN.as);
  await expect(button(page, 'Open File')).toBeVisible();
});

test('too few points are told in figures; a document that can’t be loaded leads back', async ({ app, page }) => {
  await app.open('/documents', LIN);
  await button(page, /^导数公式/).click();
  await page.goto(`${app.server.url}/document-detail?id=${idOf(app, '考研线代')}`);
  await button(page, 'Download').click();
  await app.dialog.getByRole('button', { name: 'Confirm' }).click();
  await expect(app.dialog).toContainText('Current points: 18');
  await expect(app.dialog).toContainText('Required: 30');
  await page.goto(`${app.server.url}/document-detail?id=..`);
  await expect(app.dialog).toContainText('Load failed');
  await app.escape();
  await expect(page).not.toHaveURL(/document-detail/);
});

test('a document that takes long to come opens all the same', async ({ app, page }) => {
  await page.clock.install();
  await app.open('/documents', LIN);
  const { come: send, hasCome: isSent } = createMoment();
  await page.route(/\/api\/documents\/\w{24}\?/, (route) => isSent.then(() => route.continue()));
  await button(page, /^导数公式/).click();
  await expect(page).toHaveURL(/document-detail/);
  await page.clock.fastForward(9_000);
  await expect(button(page, 'Try Again')).toBeVisible();
  send();
  await expect(page.getByRole('heading', { name: '导数公式' })).toBeVisible();
  await expect(app.dialog).toBeHidden();
});

test('a guest looks around; signing in leads back to what they typed, and to what only their school sees', async ({ app, page }) => {
  await app.open(`/document-detail?id=${idOf(app, '英语四级高频词')}`);
  await page.getByLabel('Preview', { exact: true }).last().press('ArrowRight');
  const secondPage = page.getByRole('img', { name: 'Preview 2/3' });
  await expect(secondPage).toBeInViewport({ ratio: 0.5 });
  const comment = page.getByRole('textbox', { name: 'Write a comment' });
  await comment.fill('谢谢');
  await comment.press('Enter');
  await expect(app.dialog).toContainText('login first');
  await app.dialog.getByRole('button').click();
  await expect(page).toHaveURL(/login/);
  await page.goBack();
  await expect(comment).toHaveValue('谢谢');
  await expect(secondPage).toBeInViewport({ ratio: 0.5 });

  // A classmate's link.
  await page.goto(`${app.server.url}/document-detail?id=${idOf(app, '单摆')}`);
  await button(page, 'Sign In').click();
  await app.signInByMail(LIN.as);
  await expect(page.getByRole('heading', { name: '单摆' })).toBeVisible();

  await comment.fill('不谢');
  // The same as when the phone itself gets another language.
  await page.evaluate(() => {
    localStorage.setItem('@language_mode', 'fr-FR');
    dispatchEvent(new StorageEvent('storage', { key: '@language_mode' }));
  });
  await expect(page.getByRole('textbox', { name: 'Écrire un commentaire' })).toHaveValue('不谢');
});

test('a guest who signs in to see the documents of their school alone does', async ({ app, page }) => {
  await app.open('/documents');
  const mySchool = page.getByRole('checkbox', { name: 'My School' });
  await mySchool.click();
  await app.dialog.getByRole('button').click();
  await app.signInByMail(LIN.as);
  await mySchool.click();
  await expect(mySchool).toBeChecked();
});

test('a file of another app that can’t be read costs nothing that was typed meanwhile', async ({ app, page }) => {
  const { come: fail, hasCome: failed } = createMoment();
  const late = `${app.server.url}/late.pdf`;
  await page.route(late, (route) => failed.then(() => route.abort()));
  await app.open(`/document-upload?uri=${encodeURIComponent(late)}`, LIN);
  const description = page.getByRole('textbox', { name: 'Description' });
  await description.fill('Two pages for the exam');
  fail();
  await expect(app.dialog).toContainText('Load failed');
  await app.dialog.getByRole('button').click();
  await expect(description).toHaveValue('Two pages for the exam');
});

test('a document is handed in after a refused try, and earns its points after the review', async ({ app, page }) => {
  // Another app has given a file, which arrives after the student has taken one of their own.
  const { come: send, hasCome: isSent } = createMoment();
  const late = `${app.server.url}/late.pdf`;
  await page.route(late, (route) => isSent.then(() => route.fulfill({ body: 'late' })));
  await app.open(`/document-upload?uri=${encodeURIComponent(late)}`, LIN);
  const chooser = page.waitForEvent('filechooser');
  await button(page, 'Tap to select a file').click();
  // A Mac writes an accent as a sign of its own.
  const name = 'C#入门 été 100%.PDF'.normalize('NFD');
  await (await chooser).setFiles({ name, mimeType: 'application/pdf', buffer: Buffer.from('%PDF notes') });
  await expect(page.getByRole('textbox', { name: 'Title' })).toHaveValue('C#入门 été 100%');
  send();
  await page.getByRole('textbox', { name: 'Description' }).fill('Two pages for the exam');
  const submit = button(page, 'Submit for Review');
  await expect(submit).toBeDisabled();
  await page.getByRole('textbox', { name: 'Category' }).fill('notes');
  await expect(page.getByText('C#入门 été 100%.PDF')).toBeVisible();

  app.server.faults.add({ path: '/storage', method: 'PUT', status: 403, times: 1 });
  await submit.click();
  await expect(app.dialog).toContainText('(403)');
  await app.dialog.getByRole('button').click();

  // One of the same name that didn't pass its review isn't the new one.
  const { documents } = documentsOf(app);
  const ownerId = app.server.data.accounts.find(({ email }) => email === LIN.as)!._id;
  const refused = { ownerId, title: 'C#入门 été 100%', file_name: 'C#入门 été 100%.PDF', file_size: 10 };
  documents.unshift({ ...documents[0], _id: 'f'.repeat(24), ...refused });
  app.server.faults.add({ path: '/api/documents', method: 'POST', status: 200, times: 1, body: { success: false, message: 'Too busy' } });
  await submit.click();
  await expect(app.dialog).toContainText('Too busy');
  await app.dialog.getByRole('button').click();
  await submit.click();
  await expect(app.dialog).toContainText('published after review');
  await app.dialog.getByRole('button').click();

  await app.open('/my-documents');
  await expect(button(page, /^C#入门 été 100%, Under Review/)).toBeVisible();
  documentsOf(app).documents[0].reviewedAt = Date.now() - 1000;
  await page.getByRole('tab', { name: 'Points' }).click();
  await expect(page.getByText('Current Points').locator('..')).toContainText('28');
  await expect(page.getByText('+10').first()).toBeVisible();
});

test('an answer to an earlier filter comes too late; no connection is no empty shelf', async ({ app, page }) => {
  await app.open('/documents', LIN);
  await expect(button(page, /^导数公式/)).toBeVisible();
  await page.route(/category=notes/, async (route) => {
    await new Promise((wait) => setTimeout(wait, 800));
    await route.continue();
  });
  await page.getByRole('radio', { name: 'Notes' }).click();
  await page.getByRole('radio', { name: 'Reports' }).click();
  await expect(button(page, /^单摆/)).toBeVisible();
  await page.waitForTimeout(1000);
  await expect(button(page, /^导数公式/)).toHaveCount(0);

  app.server.faults.add({ path: '/api/documents', status: 200, body: '<html>Welcome to our café</html>' });
  await page.getByRole('radio', { name: 'Slides' }).click();
  await expect(button(page, 'Try Again')).toBeVisible();
  await expect(page.getByText('No Documents')).toHaveCount(0);
});

test('a window higher than a page of the list shows the next one, too', async ({ app, page }) => {
  await page.setViewportSize({ width: 800, height: 2200 });
  const { entries } = documentsOf(app);
  const user_id = app.server.data.accounts.find(({ email }) => email === LIN.as)!._id;
  for (let place = 30; place > 0; place--) entries.unshift({ ...entries[0], _id: `${place}`, user_id, description: `Entry ${place}` });
  await app.open('/my-documents?tab=contribution', LIN);
  await expect(page.getByText('Entry 21')).toBeAttached();
  await app.open('/messages', LIN);
  await expect(button(page, /\d\d-\d\d \d\d:\d\d$/).nth(20)).toBeAttached();
});
