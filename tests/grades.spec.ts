import type { Page } from '@playwright/test';
import type { GradeResult } from '@/api/grades';
import { createMoment, expect, test, type App } from './app';

const MEI = { as: 'mei@example.edu' };

const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name, exact: typeof name === 'string' });
const termButton = (page: Page) => button(page, /^Data Records/);
const recordsOf = (app: App, email: string) => {
  const { _id } = app.server.data.accounts.find((one) => one.email === email)!;
  const { records } = app.server.data.areas.grades as { records: { _id: string; accountId: string; result: GradeResult }[] };
  return records.filter(({ accountId }) => accountId === _id);
};

/** Signs in at the school, opens the grades there and saves them. */
async function parseGrades(app: App, page: Page, isFirst: boolean) {
  const site = page.frameLocator('iframe').first();
  await site.locator('[name=account]').fill('2025001');
  await site.locator('[name=password]').fill('practice');
  // The school's notice opens by itself on the first visit.
  if (isFirst) await app.dialog.getByRole('button').click();
  await site.getByRole('button', { name: /登录/ }).click();
  await site.getByRole('button', { name: /Grades/ }).click();
  await expect(site.frameLocator('iframe').locator('body')).toContainText('操作系统');
  await button(page, 'Parse Grades').click();
  await expect(app.dialog).toContainText('Courses: 42');
  await app.dialog.getByRole('button', { name: 'Save and View' }).click();
}

test('from the school’s page to the newest term; an update doubles nothing and leads back', async ({ app, page }) => {
  await app.open('/profile', { as: 'lin@example.edu' });
  await page.goto(`${app.server.url}/grades`);
  await button(page, 'Import Grades').click();
  await parseGrades(app, page, true);
  await expect(termButton(page)).toBeVisible();
  await expect(button(page, /^软件工程/)).toBeVisible();

  await button(page, 'Update').click();
  // A typed address leads to the same system.
  await button(page, 'Enter URL').click();
  await app.dialog.getByRole('textbox').fill(`${app.server.url}/practice-school/script/login`);
  await app.dialog.getByRole('button', { name: 'Confirm' }).click();
  await parseGrades(app, page, false);
  await expect(button(page, /^软件工程/)).toBeVisible();
  expect(recordsOf(app, 'lin@example.edu')).toHaveLength(6);
  await page.getByRole('tab', { name: 'Analysis' }).click();
  // From the university's student service.
  await expect(page.getByText('/ 38')).toHaveCount(3);
  await button(page, 'Back').click();
  await expect(page).not.toHaveURL(/grades|import/);
});

test('a course is found by its name and tells all that the school says', async ({ app, page }) => {
  // A school's page leaves an empty entry here and there.
  const [{ accountId: _, result, ...newest }] = recordsOf(app, MEI.as);
  const gaps = { ...result, courses: [null, ...result.courses!], summaries: [null, ...(result.summaries ?? [])] };
  app.server.faults.add({ path: `/api/grades/${newest._id}`, status: 200, body: { success: true, data: { ...newest, result: gaps } } });
  // The address of a deleted record leads to the newest.
  await app.open('/grades?recordId=gone', MEI);
  await expect(button(page, /^软件工程/)).toBeVisible();
  await expect(page).not.toHaveURL(/gone/);
  await termButton(page).click();
  await page.getByRole('dialog').getByRole('radio').nth(4).click();
  await page.getByRole('textbox', { name: 'Search courses' }).fill('物理');
  await expect(button(page, /^数据结构/)).toHaveCount(0);
  await button(page, /^大学物理（上）/).click();
  const sheet = page.getByRole('dialog');
  for (const said of ['52', '补考', '30%', '103', 'Last updated']) await expect(sheet).toContainText(said);
});

test('what fails leaves the grades on the screen', async ({ app, page }) => {
  const { faults } = app.server;
  await app.open('/grades', MEI);
  await expect(button(page, /^软件工程/)).toBeVisible();

  faults.add({ path: '/api/grades', status: 200, body: { success: false, message: 'Closed at night' } });
  await termButton(page).click();
  await page.getByRole('dialog').getByRole('radio').nth(2).click();
  await expect(app.dialog).toContainText('Closed at night');
  await app.dialog.getByRole('button').click();
  await expect(button(page, /^软件工程/)).toBeVisible();

  await termButton(page).click();
  await button(page, 'Delete Current Record').click();
  await app.dialog.getByRole('button', { name: 'Delete' }).click();
  await expect(app.dialog).toContainText('Delete failed');
  await app.dialog.getByRole('button').click();
  await expect(button(page, /^软件工程/)).toBeVisible();

  await page.reload();
  await expect(app.dialog).toContainText('Closed at night');
  await app.dialog.getByRole('button').click();
  await expect(button(page, 'Import Grades')).toHaveCount(0);
  faults.clear();
  await button(page, 'Try Again').click();
  await expect(termButton(page)).toBeVisible();

  await page.route(/\/api\/grades\/\w/, (route) => route.fulfill({ json: { success: true } }));
  await page.reload();
  await expect(app.dialog).toContainText('Unable to load grade history');
  await app.dialog.getByRole('button').click();
  await expect(button(page, 'Try Again')).toBeVisible();
});

test('deleting term by term ends at the empty page, each with one load', async ({ app, page }) => {
  await app.open('/grades', { as: 'claire@example.edu' });
  const loads: string[] = [];
  page.on('request', (request) => {
    if (request.method() === 'GET' && /\/api\/grades\?/.test(request.url())) loads.push(request.url());
  });
  for (const rest of ['Semestre 1', undefined]) {
    await expect(termButton(page)).toBeVisible();
    loads.length = 0;
    await termButton(page).click();
    await button(page, 'Delete Current Record').click();
    const { come: answer, hasCome: answered } = createMoment();
    app.server.faults.add({ path: '/api/grades/', method: 'DELETE', times: 1, until: answered });
    await app.dialog.getByRole('button', { name: 'Delete' }).click();
    // The next one waits for it.
    await termButton(page).click();
    await expect(button(page, 'Delete Current Record')).toBeDisabled();
    await app.escape();
    answer();
    if (!rest) break;
    await expect(termButton(page)).toContainText(rest);
    expect(loads).toHaveLength(1);
  }
  await expect(button(page, 'Import Grades')).toBeVisible();
  await expect(page).not.toHaveURL(/recordId/);
});
