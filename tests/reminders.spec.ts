import { plannedPushes } from '@/server/pages/pushes';
import { createMoment, expect, test } from './app';

test('reminders follow what was saved; what the server didn’t take stays and goes out later', async ({ app, page }) => {
  await app.allowNotifications();
  const { data, faults } = app.server;
  const lin = data.accounts.find(({ email }) => email === 'lin@example.edu')!;
  const [own, minor] = data.tables.filter(({ accountId }) => accountId === lin._id);
  await app.open('/notification-settings', { as: 'lin@example.edu' });

  await page.getByRole('switch', { name: /^Tomorrow’s classes/ }).click();
  await page.getByRole('button', { name: /^Reminder Time/ }).click();
  await page.getByRole('spinbutton').press('ArrowDown');
  await page.getByRole('button', { name: 'Confirm' }).click();
  await expect(page.getByRole('button', { name: 'Reminder Time, 15 minutes before' })).toBeVisible();

  const { come: refuse, hasCome: refused } = createMoment();
  faults.add({ path: '/api/schedule/config', method: 'PUT', status: 503, until: refused });
  await page.getByRole('button', { name: 'Save' }).click();
  // A choice made now would be in no save.
  const minorSwitch = page.getByRole('switch', { name: /^辅修经济学/ });
  await minorSwitch.click({ force: true });
  await minorSwitch.press('Space');
  await expect(minorSwitch).not.toBeChecked();
  await page.getByRole('button', { name: /^Reminder Time/ }).press('Enter');
  await expect(page.getByRole('spinbutton')).toHaveCount(0);
  refuse();
  await expect(app.dialog).toContainText('Failed to save to server');
  await app.dialog.getByRole('button').click();
  await expect(page.getByRole('button', { name: 'Reminder Time, 15 minutes before' })).toBeVisible();
  expect(data.configs[own._id].reminderMinutes).toBeUndefined();
  faults.clear();
  await page.goto(`${app.server.url}/schedule`);
  await expect.poll(() => data.configs[own._id].reminderMinutes).toBe(15);

  // Who goes back without saving is asked.
  await page.goto(`${app.server.url}/notification-settings`);
  await minorSwitch.click();
  await page.getByRole('button', { name: 'Back' }).click();
  await app.dialog.getByRole('button', { name: 'Save' }).click();
  await expect(app.dialog).toContainText('Saved successfully');
  await expect(page).not.toHaveURL(/notification-settings/);
  expect(data.configs[own._id]).toMatchObject({ reminderMinutes: 15, enableTomorrowReminder: true });
  expect(data.configs[minor._id].enablePushReminder).toBe(true);
  expect(plannedPushes(data, lin, new Date()).some(({ why }) => why.startsWith('15 minutes'))).toBe(true);
});

test('a wheel that is turned down doesn’t load the page below it anew, which would drop what was changed there', async ({ app, page }) => {
  await app.allowNotifications();
  await app.open('/notification-settings', { as: 'lin@example.edu' });
  const tomorrow = page.getByRole('switch', { name: /^Tomorrow’s classes/ });
  await tomorrow.click();
  await expect(tomorrow).toBeChecked();
  await page.getByRole('button', { name: /^Reminder Time/ }).first().click();
  // The card has risen.
  await page.getByRole('spinbutton').click({ trial: true });
  const wheel = (await page.getByRole('spinbutton').boundingBox())!;
  await app.swipe(...[0, 30, 80, 130].map((down) => ({ x: 195, y: wheel.y + 40 + down })));
  await page.getByRole('button', { name: 'Confirm' }).click();
  await expect(page.getByRole('button', { name: 'Reminder Time, 5 minutes before' })).toBeVisible();
  await expect(tomorrow).toBeChecked();
});

test('another phone takes the reminders over, and a guest is asked to sign in before saving', async ({ app, page }) => {
  const { data } = app.server;
  const emil = data.accounts.find(({ email }) => email === 'emil@example.edu')!;
  const table = data.tables.find(({ accountId }) => accountId === emil._id)!;
  data.configs[table._id] = { ...data.configs[table._id], enableReminder: false, enablePushReminder: false };
  await app.open('/notification-settings', { as: 'emil@example.edu' });
  await expect(page.getByRole('switch', { name: /^Remind me/ })).not.toBeChecked();
  await page.getByRole('button', { name: 'Save' }).click();
  await expect(app.dialog).toContainText('Saved successfully');
  expect(data.configs[table._id]).toMatchObject({ enableReminder: false, enablePushReminder: false });

  await page.evaluate(() => localStorage.clear());
  await app.open('/notification-settings');
  await page.getByRole('button', { name: 'Save' }).click();
  await expect(app.dialog).toContainText('Please login first');
});

test('with a timetable that was deleted elsewhere, the second try reaches the next one', async ({ app, page }) => {
  await app.allowNotifications();
  const { data } = app.server;
  const lin = data.accounts.find(({ email }) => email === 'lin@example.edu')!;
  const [own, minor] = data.tables.filter(({ accountId }) => accountId === lin._id);
  await app.open('/notification-settings', { as: 'lin@example.edu' });
  await page.getByRole('switch', { name: /^Tomorrow’s classes/ }).click();
  data.tables = data.tables.filter((one) => one !== own);
  await page.getByRole('button', { name: 'Save' }).click();
  await app.dialog.getByRole('button').click();
  await expect(page.getByRole('switch', { name: /^我的课表/ })).toBeHidden();
  await page.getByRole('button', { name: 'Save' }).click();
  await expect(app.dialog).toContainText('Saved successfully');
  expect(data.configs[minor._id].enableTomorrowReminder).toBe(true);
});
