import type { Page } from '@playwright/test';
import { createMoment, expect, test, type App } from './app';

const LIN = { as: 'lin@example.edu' };
const TEXT = 'Written once, at ten past nine';

const postOf = (app: App) => (app.server.data.areas.community as { posts: { id: string }[] }).posts[0].id;
const documentOf = (app: App) =>
  (app.server.data.areas.documents as { documents: { _id: string; schoolId: string }[] }).documents.find(({ schoolId }) => !schoolId)!._id;

/** The server does it, and its answer never arrives. */
async function loseAnswer(page: Page, path: RegExp, method = 'POST') {
  let isLost = false;
  await page.route(path, async (route) => {
    if (isLost || route.request().method() !== method) return route.fallback();
    isLost = true;
    await route.fetch();
    await route.abort();
  });
}

const FORMS = [
  { what: 'a post', page: () => '/community-compose', field: 'What would you like to share?', send: 'Publish', path: '/api/community' },
  { what: 'a reply', page: (app: App) => `/community-post-detail?id=${postOf(app)}`, field: 'Write a reply', send: 'Submit', path: '/api/community' },
  { what: 'a comment', page: (app: App) => `/document-detail?id=${documentOf(app)}`, field: 'Write a comment', send: 'Submit', path: '/api/documents' },
  { what: 'feedback', page: () => '/help-feedback', field: 'Your Feedback', send: 'Send Feedback', path: '/api/feedback' },
  { what: 'a reply in a ticket', page: () => '/help-feedback', ticket: /^In Progress/, field: 'Reply', send: 'Send Reply', path: '/api/feedback' },
];

for (const form of FORMS) {
  const begin = async (app: App, page: Page) => {
    await app.open(form.page(app), LIN);
    if (form.ticket) await page.getByRole('button', { name: form.ticket }).click();
    const field = page.getByRole('textbox', { name: form.field, exact: true });
    await field.fill(TEXT);
    return { field, send: page.getByRole('button', { name: form.send, exact: true }) };
  };

  test(`${form.what}: a server’s trouble is told once, and a lost answer is no failure`, async ({ app, page }) => {
    const { field, send } = await begin(app, page);
    app.server.faults.add({ path: form.path, method: 'POST', times: 1, status: 500, body: {} });
    await send.click();
    await expect(app.dialog).toContainText(/Server error|Failed to (post|send)/);
    await app.dialog.getByRole('button').click();
    await expect(app.dialog).toBeHidden();
    await expect(field).toHaveValue(TEXT);

    await loseAnswer(page, new RegExp(form.path));
    await send.click();
    await expect.poll(() => field.evaluateAll((all) => all.map((one) => (one as HTMLInputElement).value).join())).toBe('');
    await expect(app.dialog.getByText(/fail|connect/i)).toBeHidden();
    expect(JSON.stringify(app.server.data.areas).split(TEXT)).toHaveLength(2);
  });

  test(`${form.what}, left while it is sent and then refused, opens again`, async ({ app, page }) => {
    const { field, send } = await begin(app, page);
    const body = { success: false, message: 'Too busy' };
    const left = createMoment();
    app.server.faults.add({ path: form.path, method: 'POST', times: 1, until: left.hasCome, status: 200, body });
    await send.click();
    if (form.ticket) await page.getByRole('button', { name: 'Close' }).click();
    await page.getByRole('button', { name: 'Back' }).first().click();
    await expect(field).toBeHidden();
    left.come();
    await expect(app.dialog).toContainText('Too busy');
    await app.dialog.getByRole('button').click();
    await expect(field).toHaveValue(TEXT);
  });
}

test('a post that is sent while another page lies above its form is gone from there on the way back', async ({ app, page }) => {
  await app.open('/community', LIN);
  await page.getByRole('button', { name: 'Post', exact: true }).click();
  await page.getByRole('textbox', { name: FORMS[0].field }).fill(TEXT);
  const covered = createMoment();
  app.server.faults.add({ path: '/api/community', method: 'POST', times: 1, until: covered.hasCome });
  await page.getByRole('button', { name: 'Publish', exact: true }).click();
  await page.evaluate(() => void (location.hash = encodeURIComponent('vuq://schedule-settings')));
  await expect(page).toHaveURL(/\/schedule-settings/);
  const sent = page.waitForResponse((response) => response.request().method() === 'POST');
  covered.come();
  await (await sent).finished();
  await page.getByRole('button', { name: 'Back' }).click();
  await expect(page).toHaveURL(/community$/);
  await expect(page.getByRole('button', { name: TEXT })).toBeVisible();
});

test('what hasn’t been sent isn’t dropped by a step back', async ({ app, page }) => {
  await app.open('/', LIN);
  for (const { page: address, field } of [FORMS[0], FORMS[3]]) {
    await app.open(address(app));
    const text = page.getByRole('textbox', { name: field, exact: true });
    await text.fill(TEXT);
    await page.getByRole('button', { name: 'Back' }).first().click();
    await expect(app.dialog).toContainText('hasn’t been sent');
    await app.dialog.getByRole('button', { name: 'Keep Editing' }).click();
    await expect(text).toHaveValue(TEXT);
    await page.getByRole('button', { name: 'Back' }).first().click();
    await app.dialog.getByRole('button', { name: 'Discard' }).click();
    await expect(text).toBeHidden();
  }
});

test('what is being sent can’t be changed any more: it would go with its form', async ({ app, page }) => {
  const held = createMoment();
  app.server.faults.add({ path: '/api', method: 'POST', until: held.hasCome });
  await app.open('/community-compose', LIN);
  await page.getByRole('textbox', { name: 'What would you like to share?' }).fill(TEXT);
  await page.getByRole('button', { name: 'Publish' }).click();
  const topic = page.getByRole('checkbox', { name: /Market/ });
  await topic.click({ force: true });
  await expect(topic).not.toBeChecked();

  await app.open(`/community-post-detail?id=${postOf(app)}`);
  const reply = page.getByRole('textbox', { name: 'Write a reply' });
  await reply.fill(TEXT);
  await reply.press('Enter');
  await expect(reply).not.toBeEditable();

  await app.open('/schedule-settings');
  await page.getByRole('button', { name: /^Share My Skin/ }).click();
  await page.getByRole('textbox', { name: 'Skin Name' }).fill('Quiet days');
  await page.getByRole('button', { name: 'Submit' }).click();
  await expect(page.getByRole('textbox', { name: 'Skin Name' })).not.toBeEditable();
});

test('a report, left while it is sent and then refused, opens again', async ({ app, page }) => {
  await app.open('/documents', LIN);
  await page.getByRole('button', { name: /^导数公式/ }).click();
  await page.getByRole('button', { name: 'Report' }).click();
  const card = page.getByRole('dialog', { name: 'Report' });
  await card.getByRole('textbox').fill(TEXT);
  const body = { success: false, message: 'Too busy' };
  const left = createMoment();
  app.server.faults.add({ path: '/api/documents', method: 'POST', times: 1, until: left.hasCome, status: 200, body });
  await card.getByRole('button', { name: 'Report' }).click();
  const reason = card.getByRole('radio').first();
  await reason.press('Space');
  await expect(reason).not.toBeChecked();
  await card.getByRole('button', { name: 'Cancel' }).click();
  await page.getByRole('button', { name: 'Back' }).first().click();
  left.come();
  await expect(app.dialog).toContainText('Too busy');
  await app.dialog.getByRole('button').click();
  await expect(card.getByRole('textbox')).toHaveValue(TEXT);
});

const CODES = [
  { page: '/partner/schedule', as: 'emil@example.edu', open: 'Link Partner', inSheet: true, field: 'Enter Invite Code', path: '/api/partner/bind' },
  { page: '/account-settings', ...LIN, open: 'Change email', field: 'Current email verification code', path: '/api/user/email' },
];

for (const { page: address, as, open, inSheet, field, path } of CODES) {
  test(`${field}: left while it is sent and then refused, it is there again`, async ({ app, page }) => {
    await app.open(address, { as });
    await page.getByRole('button', { name: open }).last().click();
    const code = page.getByRole('textbox', { name: field });
    await code.fill('ABCDEF');
    const body = { success: false, message: 'Too busy' };
    const left = createMoment();
    app.server.faults.add({ path, times: 1, until: left.hasCome, status: 200, body });
    await code.press('Enter');
    if (inSheet) await page.getByRole('button', { name: 'Close' }).click();
    await page.getByRole('button', { name: 'Back' }).first().click();
    await expect(code).toBeHidden();
    left.come();
    await expect(app.dialog).toContainText('Too busy');
    await app.dialog.getByRole('button').click();
    await expect(code).toHaveValue('ABCDEF');
  });
}

test('what the server has done without an answer is shown: a link, a look, a like, read messages, a deleted term', async ({ app, page }) => {
  const { links, invites } = app.server.data.areas.partner as { links: object[]; invites: Record<string, object> };
  const claire = app.server.data.accounts.find(({ email }) => email === 'claire@example.edu')!;
  invites.ABCDEF = { accountId: claire._id, until: Date.now() + 60_000 };
  const count = links.length;
  await app.open('/partner/schedule', { as: 'emil@example.edu' });
  await page.getByRole('button', { name: 'Link Partner' }).last().click();
  await page.getByRole('textbox', { name: 'Enter Invite Code' }).fill('ABCDEF');
  await loseAnswer(page, /partner\/bind/);
  await page.getByRole('button', { name: 'Link', exact: true }).click();
  await expect(app.dialog).toContainText('Linked successfully');
  await app.dialog.getByRole('button').click();
  await expect(page.getByRole('tab', { name: 'Theirs' })).toBeVisible();
  expect(links).toHaveLength(count + 1);

  await app.open('/partner/settings');
  await page.getByRole('textbox').fill('Our week');
  await loseAnswer(page, /partner\/config/, 'PUT');
  await page.getByRole('button', { name: 'Save' }).click();
  await expect(app.dialog).toContainText('Settings saved');

  await app.open(`/community-post-detail?id=${postOf(app)}`);
  const heart = page.getByRole('checkbox', { name: /likes?$/ });
  const before = await heart.getAttribute('aria-label');
  await loseAnswer(page, /\/like/);
  const asked = page.waitForResponse(new RegExp(`posts/${postOf(app)}\\?`));
  await heart.click();
  await asked;
  await expect(heart).toBeChecked();
  await expect(heart).not.toHaveAccessibleName(before!);
  await expect(app.dialog).toBeHidden();

  await app.open('/messages', LIN);
  await expect(page.getByRole('button', { name: /^Unread/ }).first()).toBeVisible();
  await loseAnswer(page, /read-all/, 'PUT');
  await page.getByRole('button', { name: 'Mark all read' }).click();
  await expect(page.getByRole('button', { name: /^Unread/ })).toHaveCount(0);
  await expect(app.dialog).toBeHidden();

  await app.open('/grades', { as: 'claire@example.edu' });
  await page.getByRole('button', { name: /^Data Records/ }).click();
  await page.getByRole('button', { name: 'Delete Current Record' }).click();
  await loseAnswer(page, /api\/grades\//, 'DELETE');
  await app.dialog.getByRole('button', { name: 'Delete' }).click();
  await expect(page.getByRole('button', { name: /^Data Records, .*Semestre 1/ })).toBeVisible();
  await expect(app.dialog).toBeHidden();
});

test('a message that is read at the second try is read in the inbox, too', async ({ app, page }) => {
  await app.open('/messages', LIN);
  const study = page.getByRole('button', { name: /Midterms: study together/ });
  app.server.faults.add({ path: '/api/user/notifications', method: 'PUT', times: 1, status: 503 });
  await study.click();
  await expect(page.frameLocator('iframe').getByRole('heading').first()).toBeVisible();
  await page.getByRole('button', { name: 'Back' }).click();
  await expect(study).toHaveAccessibleName(/^Midterms/);
});

test('a guest signs in before a picture is picked; the plaza knows the new post on coming back', async ({ app, page }) => {
  // Else the app asks for it right after signing in.
  await app.allowNotifications();
  await app.open('/community');
  await page.getByRole('tab', { name: 'Market' }).click();
  await page.getByRole('button', { name: 'Publish' }).click();
  await page.getByRole('textbox', { name: 'What would you like to share?' }).fill(TEXT);
  await page.getByRole('button', { name: 'Choose from Photos' }).last().click();
  await app.dialog.getByRole('button', { name: 'Log in' }).click();
  await app.signInByMail(LIN.as);
  const choosing = page.waitForEvent('filechooser');
  await page.getByRole('button', { name: 'Choose from Photos' }).last().click();
  await (await choosing).setFiles('server/pictures/bicycle.webp');
  await page.getByRole('button', { name: 'Publish' }).last().click();
  await expect(page.getByRole('button', { name: TEXT })).toBeVisible();
});

test('a reply in a ticket survives the end of the session', async ({ app, page }) => {
  await app.open('/help-feedback', LIN);
  await page.getByRole('button', { name: /^In Progress/ }).click();
  const reply = page.getByRole('textbox', { name: 'Reply', exact: true });
  await reply.fill(TEXT);
  app.server.faults.add({ path: '/api/user/notifications/unread-count', status: 503 });
  app.server.data.sessions = {};
  await page.getByRole('button', { name: 'Send Reply' }).click();
  await expect(app.dialog).toContainText('Session expired');
  await app.dialog.getByRole('button').click();
  await app.signInByMail(LIN.as);
  await expect(reply).toHaveValue(TEXT);
  await page.getByRole('button', { name: 'Send Reply' }).click();
  await expect(app.dialog).toContainText('Reply sent');
});
