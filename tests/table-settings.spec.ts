import { expect, test } from './app';

const LIN = { as: 'lin@example.edu', store: { 'tour_completed_schedule-first-enter-v2': 'true' } };

test('a student corrects name and current week; without a connection they hold here and reach the server later', async ({ app, page }) => {
  const table = app.server.data.tables[0];
  const { startDate } = table;
  await app.open('/schedule', LIN);
  await page.getByRole('button', { name: 'Schedule Settings' }).click();
  await page.getByRole('dialog').getByRole('button', { name: /Settings/ }).first().click();
  await page.getByRole('textbox', { name: 'Schedule Name' }).fill('Second year');
  await page.getByRole('button', { name: /^Current Week/ }).click();
  await page.getByRole('spinbutton').focus();
  await page.keyboard.press('ArrowDown');
  await page.getByRole('button', { name: 'Confirm' }).click();
  await page.getByRole('switch', { name: /^Show Sunday/ }).click();
  app.server.faults.add({ path: '/api', breakOffAfter: 0 });
  await page.getByRole('button', { name: 'Save' }).click();
  await expect(app.dialog).toContainText('settings saved locally');
  await app.dialog.getByRole('button').click();
  await expect(page.getByText('Second year').first()).toBeVisible();
  await expect(page.locator('[data-testid=week]:not([inert] *)')).toBeInViewport({ ratio: 0.9 });

  app.server.faults.clear();
  await page.reload();
  await expect.poll(() => table.tableName).toBe('Second year');
  expect(table.startDate < startDate).toBe(true);
  expect(app.server.data.configs[table._id]).toMatchObject({ showSun: false, showLunchBreak: true });
});

test('the settings of another table than the shown one are read before they are changed, each time', async ({ app, page }) => {
  const [, second] = app.server.data.tables;
  const { tableName, startDate } = second;
  app.server.faults.add({ path: '/api/schedule/full', times: 1, status: 503 });
  await app.open(`/schedule-settings?tableId=${second._id}`, LIN);
  await page.getByRole('button', { name: 'Try Again' }).click();
  await expect(page.getByRole('textbox', { name: 'Schedule Name' })).toHaveValue(tableName!);
  await page.getByRole('switch', { name: /^Show teacher/ }).click();
  second.semester = 'Changed elsewhere';

  app.server.faults.add({ path: '/api/schedule/config', method: 'PUT', times: 1, status: 200, body: { success: false, message: '忙' } });
  await page.getByRole('button', { name: 'Save' }).click();
  await expect(app.dialog).toContainText('忙');
  await app.dialog.getByRole('button').click();
  await page.getByRole('button', { name: 'Save' }).click();
  await expect(app.dialog).toContainText('Saved successfully');
  expect(second).toMatchObject({ tableName, startDate, semester: 'Changed elsewhere' });
  expect(app.server.data.configs[second._id].showTeacher).toBe(true);

  second.tableName = 'Renamed elsewhere';
  await app.open(`/schedule-settings?tableId=${second._id}`);
  await expect(page.getByRole('textbox', { name: 'Schedule Name' })).toHaveValue(second.tableName);
});
