import type { Page } from '@playwright/test';
import { expect, test, type App } from './app';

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
    await expect(app.dialog).toContainText(/Server error|Failed to post/);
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
    app.server.faults.add({ path: form.path, method: 'POST', times: 1, delay: 1500, status: 200, body });
    await send.click();
    if (form.ticket) await page.getByRole('button', { name: 'Close' }).click();
    await page.getByRole('button', { name: 'Back' }).first().click();
    await expect(field).toBeHidden();
    await expect(app.dialog).toContainText('Too busy');
    await app.dialog.getByRole('button').click();
    await expect(field).toHaveValue(TEXT);
  });
}
