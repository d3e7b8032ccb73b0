import { readFile } from 'node:fs/promises';
import { expect, test } from './app';

test('the classes leave as a calendar file, also at the second try, with what was changed just before', async ({ app, page }) => {
  await app.open('/schedule', { as: 'claire@example.edu', store: { 'tour_completed_schedule-first-enter-v2': 'true' } });
  await page.getByRole('button', { name: 'Share Schedule' }).click();
  await page.getByRole('dialog').getByRole('button', { name: 'Export to Calendar' }).click();
  await page.getByRole('textbox', { name: 'Calendar Name' }).fill('L2 a/b');

  app.server.faults.add({ path: '/api/schedule/export', status: 200, body: '<p>Sign in to the network</p>' });
  const create = page.getByRole('button', { name: 'Create Calendar File' });
  await create.click();
  await expect(app.dialog).toContainText('The calendar file is not valid');
  await app.dialog.getByRole('button').click();
  app.server.faults.clear();
  const { _id } = app.server.data.tables.find(({ tableName }) => tableName === 'Licence 2')!;
  const unsent = { student: '', tables: { [_id]: { startDate: '2030-01-07' } } };
  await page.evaluate((text) => localStorage.setItem('scheduleUnsent', text), JSON.stringify(unsent));
  await create.click();

  const download = page.waitForEvent('download');
  await page.getByRole('button', { name: 'Save File' }).click();
  const file = await download;
  expect(file.suggestedFilename()).toBe('L2 a_b.ics');
  expect(await readFile(await file.path(), 'utf8')).toMatch(/^BEGIN:VCALENDAR[^]*NAME:L2 a\/b[^]*SUMMARY:Droit constitutionnel[^]*DTSTART:2030/);

  // Another reminder needs another file.
  await page.getByRole('switch', { name: 'Class Reminder' }).click();
  await expect(create).toBeVisible();

  app.server.faults.add({ path: '/api/schedule/export', status: 401, body: { success: false } });
  await create.click();
  await expect(app.dialog).toContainText('expired');
  await app.dialog.getByRole('button').click();
  await expect(page).toHaveURL(/login/);
  await expect(app.dialog).toBeHidden();
});
