import type { Page } from '@playwright/test';
import { expect, test, type App } from './app';

const LIN = {
  as: 'lin@example.edu',
  store: { 'tour_completed_schedule-first-enter-v2': 'true', 'tour_completed_schedule-import-first-enter-v3': 'true' },
};

const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });

/** Signs in at the school and lets the app read the timetable there. */
async function readTimetable(app: App, page: Page) {
  await app.open('/schedule-import', LIN);
  await app.dialog.getByRole('button').click();
  const school = page.frameLocator('iframe').first();
  await school.locator('[name=account]').fill('2025001');
  await school.locator('[name=password]').fill('practice');
  await school.getByRole('button', { name: /登录/ }).click();
  await school.getByRole('button', { name: /我的课表/ }).click();
  await button(page, 'Import Schedule').click();
  await expect(page.getByRole('heading', { name: 'Schedule Preview' })).toBeVisible();
}

const tablesOf = ({ server: { data } }: App) => {
  const lin = data.accounts.find(({ email }) => email === LIN.as);
  return data.tables.filter(({ accountId }) => accountId === lin?._id);
};

const card = (page: Page, course: string) =>
  page.locator('[data-testid=course-card]:not([inert] *)').filter({ hasText: course }).first();

test('a refused import stays; saved at last, it is one new table with this week’s classes', async ({ app, page }) => {
  await readTimetable(app, page);
  await page.getByRole('textbox', { name: 'Schedule Name' }).fill('From school');

  app.server.faults.add({ path: '/api/parse/save', status: 200, times: 1, body: { success: false, message: 'Full' } });
  await button(page, 'Save').click();
  await expect(app.dialog).toContainText('Full');
  await app.dialog.getByRole('button').click();
  await expect(app.dialog).toBeHidden();

  app.server.faults.add({ path: '/api/parse/save', delay: 500 });
  await button(page, 'Save').dblclick();
  await expect(app.dialog).toContainText('Schedule imported successfully');
  await app.dialog.getByRole('button').click();
  await expect(card(page, '操作系统')).toBeInViewport();
  expect(new URL(page.url()).pathname).toBe('/schedule');
  expect(tablesOf(app).map(({ tableName }) => tableName)).toEqual(['我的课表', '辅修经济学', 'From school']);
});

test('an import takes the place of an older timetable', async ({ app, page }) => {
  await readTimetable(app, page);
  await page.getByRole('radio', { name: 'Overwrite Schedule' }).click();
  await page.getByRole('button', { name: /^Target Schedule/ }).click();
  await page.getByRole('radio', { name: '辅修经济学' }).click();
  await button(page, 'Confirm').click();
  await expect(page.getByRole('textbox', { name: 'Schedule Name' })).toHaveValue('辅修经济学');

  await button(page, 'Save').click();
  await expect(app.dialog).toContainText('“辅修经济学”');
  await app.dialog.getByRole('button', { name: 'Overwrite' }).click();
  await app.dialog.getByRole('button', { name: 'Confirm' }).click();
  await expect(card(page, '操作系统')).toBeInViewport();
  await expect(card(page, '微观经济学')).toHaveCount(0);
  expect(tablesOf(app)).toHaveLength(2);
});
