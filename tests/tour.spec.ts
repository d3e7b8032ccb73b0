import { expect, test } from './app';

test('a newcomer is led once through the timetable', async ({ app, page }) => {
  await app.open('/schedule');
  const card = (title: string) => page.getByRole('dialog', { name: title });
  await expect(card('Change Week')).toContainText('1 / 8');
  await expect(card('Change Week').getByRole('button', { name: 'Previous' })).toBeHidden();
  await card('Change Week').getByRole('button', { name: 'Next' }).click();
  await card('Class Times').getByRole('button', { name: 'Previous' }).click();

  // Closing the app on the way isn't the end of the tour.
  await page.reload();
  await card('Change Week').getByRole('button', { name: 'Skip' }).click();
  await page.getByRole('tab', { name: 'Profile' }).click();
  await page.getByRole('tab', { name: 'Schedule' }).click();
  await page.reload();
  await expect(page.getByRole('button', { name: /^Week 1/ })).toBeVisible();
  await page.waitForTimeout(500);
  await expect(card('Change Week')).toBeHidden();
});

test('who comes from Home to import a timetable finds the ways to do so, then the tour of each page that opens', async ({ app, page }) => {
  await app.open('/', { as: 'mei@example.edu' });
  await page.getByRole('button', { name: 'Import Schedule' }).click();
  await expect(page.getByRole('button', { name: 'From Excel file' })).toBeVisible();
  const tour = page.getByRole('dialog', { name: 'Change Week' });
  await page.waitForTimeout(500);
  await expect(tour).toBeHidden();
  await page.getByRole('button', { name: 'From school system' }).click();
  // The school's notice comes first.
  await app.dialog.getByRole('button').click();
  await page.getByRole('dialog', { name: 'Import Workflow' }).getByRole('button', { name: 'Skip' }).click();
  await page.getByRole('button', { name: 'Close' }).click();
  await expect(tour).toBeVisible();
});

test('an address that names no screen leads back to the tabs', async ({ app, page }) => {
  await app.open('/nowhere/at/all');
  await page.getByRole('button', { name: 'Back to Home' }).click();
  await expect(page.getByRole('tab', { name: 'Home' })).toBeVisible();
  await expect(page.getByText('Page Not Found')).toBeHidden();
});

test('a tour waits while the student has to sign in first', async ({ app, page }) => {
  app.server.faults.add({ path: '/api/schedule', status: 401, body: { success: false } });
  await app.open('/schedule', { as: 'lin@example.edu' });
  await app.dialog.getByRole('button').click();
  await expect(page.getByLabel('Enter your email')).toBeVisible();
  await expect(page.getByRole('dialog', { name: 'Change Week' })).toBeHidden();
  app.server.faults.clear();
  await page.getByRole('button', { name: 'Back' }).click();
  await expect(page.getByRole('dialog', { name: 'Change Week' })).toBeVisible();
});

test('a tour waits until a student has read that a school is needed', async ({ app, page }) => {
  await app.open('/schedule', { as: 'noor@example.edu' });
  await expect(app.dialog).toContainText('Select Your School First');
  const tour = page.getByRole('dialog', { name: 'Change Week' });
  await expect(tour).toBeHidden();
  await app.dialog.getByRole('button', { name: 'Cancel' }).click();
  await expect(tour).toBeVisible();
});
