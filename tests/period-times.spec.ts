import type { Page } from '@playwright/test';
import type { TimeNode } from '@/api/schedule';
import { expect, test, type App } from './app';

const LIN = { as: 'lin@example.edu', store: { 'tour_completed_schedule-first-enter-v2': 'true' } };

const timesOf = (app: App) => app.server.data.configs[app.server.data.tables[0]._id].timeNodes!;

/** Opens the class periods of the table that the student looks at. */
async function openTimes(app: App, page: Page) {
  await app.open('/schedule', LIN);
  await page.locator('[aria-label="Class time settings"]:not([inert] *)').first().click();
  await app.dialog.getByRole('button', { name: 'Confirm' }).click();
}

/** Turns the open wheels by the keyboard, from the left to the right, and uses what stands there. */
async function turnWheels(page: Page, ...steps: number[]) {
  for (const [place, count] of steps.entries()) {
    await page.getByRole('spinbutton').nth(place).focus();
    for (let step = 0; step < Math.abs(count); step++) await page.keyboard.press(count > 0 ? 'ArrowDown' : 'ArrowUp');
  }
  await page.getByRole('button', { name: 'Confirm' }).click();
}

test('class periods follow from a few figures, and the timetable from them', async ({ app, page }) => {
  await openTimes(app, page);
  await page.getByRole('switch', { name: /^Custom Duration Mode/ }).click();
  await page.getByRole('button', { name: /^Class Length/ }).click();
  await turnWheels(page, 1);
  await page.getByRole('button', { name: 'Lesson 2, 09:00-09:50' }).click();
  await turnWheels(page, 0, 5);
  await page.getByRole('button', { name: 'Save and Use' }).dblclick();
  await expect(app.dialog).toContainText('Time table updated');
  await app.dialog.getByRole('button').click();
  expect(timesOf(app)[0]).toMatchObject({ startTime: '08:05', endTime: '08:55', period: 'morning' });
  await expect(page.getByText('08:55').locator('visible=true').first()).toBeVisible();
});

test('one lesson changed without a connection shows at once and reaches the server later', async ({ app, page }) => {
  await openTimes(app, page);
  await page.getByRole('button', { name: 'Lesson 3, End Time, 10:45' }).click();
  await turnWheels(page, -1);
  app.server.faults.add({ path: '/api', breakOffAfter: 0 });
  await page.getByRole('button', { name: 'Save and Use' }).click();
  await expect(app.dialog).toContainText('Lesson 3 must end after it starts');
  await app.dialog.getByRole('button').click();
  await page.getByRole('button', { name: 'Lesson 3, End Time, 09:45' }).click();
  await turnWheels(page, 1, 2);
  await page.getByRole('button', { name: 'Save and Use' }).click();
  await expect(app.dialog).toContainText('settings saved locally');
  await app.dialog.getByRole('button').click();
  await expect(page.getByText('10:47').locator('visible=true').first()).toBeVisible();
  await page.reload();
  await expect(page.getByText('10:47').locator('visible=true').first()).toBeVisible();

  app.server.faults.clear();
  await page.reload();
  await expect.poll(() => timesOf(app)[2].endTime).toBe('10:47');
});

test('a timetable without periods of its own opens with those that it shows', async ({ app, page }) => {
  const { accounts, configs, tables } = app.server.data;
  const emil = accounts.find(({ email }) => email === 'emil@example.edu')!;
  const { _id } = tables.find(({ accountId }) => accountId === emil._id)!;
  await app.open(`/time-settings?tableId=${_id}`, { as: emil.email });
  await expect(page.getByRole('button', { name: 'Lesson 5, End Time, 12:25' })).toBeVisible();

  configs[_id] = { timeNodes: [{ node: 1 } as TimeNode] };
  await page.reload();
  await expect(page.getByRole('button', { name: 'Lesson 5, End Time, 12:25' })).toBeVisible();
});

test('a refused template stays on the page for another try', async ({ app, page }) => {
  await openTimes(app, page);
  await page.getByRole('button', { name: 'Choose Template' }).click();
  await page.getByRole('radio', { name: /Winter|冬季/ }).click();
  await page.getByRole('button', { name: 'Confirm' }).click();
  await app.dialog.getByRole('button', { name: 'Confirm' }).click();
  app.server.faults.add({ path: '/api/schedule/config', method: 'PUT', times: 1, status: 200, body: { success: false, message: '忙' } });
  await page.getByRole('button', { name: 'Save and Use' }).click();
  await expect(app.dialog).toContainText('忙');
  await app.dialog.getByRole('button').click();
  await page.getByRole('button', { name: 'Save and Use' }).click();
  await expect(app.dialog).toContainText('Time table updated');
  expect(timesOf(app)[0].startTime).toBe('08:30');
});

test('class periods are offered to the school; a name typed before a failure is still there', async ({ app, page }) => {
  await openTimes(app, page);
  const answer = async (text?: string) => {
    if (text !== undefined) await app.dialog.getByRole('textbox').fill(text);
    await app.dialog.getByRole('button', { name: 'Confirm' }).click();
  };
  const offer = page.getByRole('button', { name: /^Recommend Current/ });
  app.server.faults.add({ path: '/api/time-nodes/recommend', times: 1, status: 200, body: { success: false, message: '忙' } });
  await offer.click();
  await answer('Main Campus');
  await expect(app.dialog).toContainText('Add a Description');
  await answer('');
  await expect(app.dialog).toContainText('忙');
  await answer();
  await offer.click();
  await expect(app.dialog.getByRole('textbox')).toHaveValue('Main Campus');
  await answer();
  await expect(app.dialog).toContainText('Add a Description');
  await answer('');
  await expect(app.dialog).toContainText('pending review');
});
