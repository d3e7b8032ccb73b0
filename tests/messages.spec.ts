import { createMoment, expect, test } from './app';

test('a message opens as a page and is read from then on; deleting one loses no other', async ({ app, page }) => {
  await app.open('/messages', { as: 'lin@example.edu' });
  const study = page.getByRole('button', { name: /Midterms: study together/ });
  await expect(study).toHaveAccessibleName(/^Unread/);

  // The server is in no hurry to mark it; the message opens all the same, and once.
  const { come: answer, hasCome: answered } = createMoment();
  await page.route(/\/read\b/, async (route) => {
    await answered;
    await route.continue();
  });
  await study.dblclick();
  const text = page.frameLocator('iframe').getByRole('heading', { name: 'The library is open until eleven' });
  await expect(text).toBeVisible();
  answer();
  await page.getByRole('button', { name: 'Back' }).click();
  await expect(study).toHaveAccessibleName(/^Midterms/);

  const tip = page.getByRole('button', { name: /长按课程可以移动时间/ });
  await tip.click({ button: 'right' });
  await app.dialog.getByRole('button', { name: 'Delete' }).click();
  app.server.faults.add({ path: '/api/user/notifications', method: 'DELETE', times: 1, status: 503 });
  await app.dialog.getByRole('button', { name: 'Confirm' }).click();
  await expect(app.dialog).toContainText('Server error');
  await app.dialog.getByRole('button').click();
  await expect(tip).toBeVisible();
  await tip.click({ button: 'right' });
  await app.dialog.getByRole('button', { name: 'Delete' }).click();
  await app.dialog.getByRole('button', { name: 'Confirm' }).click();
  await expect(tip).toBeHidden();

  // Down to the oldest one, past every page.
  const seen = new Set<string>();
  const rows = page.getByRole('button', { name: /\d\d-\d\d \d\d:\d\d$/ });
  await expect(async () => {
    for (const name of await rows.evaluateAll((all) => all.map((row) => row.getAttribute('aria-label')!))) seen.add(name);
    await rows.last().scrollIntoViewIfNeeded();
    expect(seen.size).toBe(46);
  }).toPass();

  // Whoever comes back from there finds the list where it was.
  const place = await rows.last().boundingBox();
  await rows.last().click();
  await expect(page.getByRole('heading', { name: 'Welcome to Morvik' })).toBeVisible();
  await page.getByRole('button', { name: 'Back' }).click();
  await expect.poll(() => rows.last().boundingBox()).toEqual(place);
});

test('a lost connection is no empty inbox, and a guest is asked to sign in', async ({ app, page }) => {
  app.server.faults.add({ path: '/api/user/notifications', status: 503 });
  await app.open('/messages', { as: 'emil@example.edu' });
  const retry = page.getByRole('button', { name: 'Try Again' });
  await expect(retry).toBeVisible();
  app.server.faults.clear();
  await retry.click();
  await expect(page.getByText('No messages yet')).toBeVisible();

  await page.evaluate(() => localStorage.removeItem('token'));
  await page.reload();
  await expect(page.getByText('Please login first')).toBeVisible();
  await expect(page).toHaveURL(/messages/);
});

test('messages that come while another app is in front are counted on the way back, and still are without a line', async ({ app, page }) => {
  await app.open('/profile', { as: 'lin@example.edu' });
  const inbox = page.getByRole('button', { name: /^Notifications/ });
  await expect(inbox).toHaveAccessibleName(/ 7$/);
  await app.turn('hidden');
  const { messages } = app.server.data.areas.notifications as { messages: { readBy: string[] }[] };
  for (const message of messages) message.readBy = [];
  await app.turn('visible');
  await expect(inbox).toHaveAccessibleName(/ 47$/);

  app.server.faults.add({ path: '/api/user/notifications', breakOffAfter: 0 });
  await app.turn('hidden');
  const failed = page.waitForEvent('requestfailed', (request) => request.url().includes('unread-count'));
  await app.turn('visible');
  await failed;
  await page.waitForTimeout(300);
  await expect(inbox).toHaveAccessibleName(/ 47$/);
});

test('a message about the timetable leads to the one that is there already', async ({ app, page }) => {
  await app.open('/profile', { as: 'lin@example.edu', store: { 'tour_completed_schedule-first-enter-v2': 'true' } });
  await page.getByRole('button', { name: /^Notifications/ }).click();
  const message = page.getByText('周三的高等数学已调课');
  await message.click();
  await page.getByRole('button', { name: 'View Details' }).click();
  await expect(page).toHaveURL(/schedule$/);
  await expect(message).toHaveCount(0);
});
