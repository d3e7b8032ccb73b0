import { THIS_WEEK } from '@/server/term';
import { expect, test } from './app';

const DAY = 86_400_000;

test('some days after the first import the app asks how it is liked; leaving the question counts once', async ({ app, page }) => {
  const state = { firstImportAt: Date.now() - 3 * DAY, scheduleVisitCount: 4, scheduleVisitDays: [] };
  const store = {
    'tour_completed_schedule-first-enter-v2': 'true',
    post_import_advocacy_state_v1: JSON.stringify(state),
  };
  await page.clock.install();
  await app.open('/schedule', { as: 'lin@example.edu', store });
  const question = page.getByRole('dialog', { name: 'How is Morvik working for you?' });
  // What the student is just being told isn't covered by it.
  await page.getByRole('button', { name: 'Import Schedule' }).click();
  await page.getByText('From clipboard').click();
  await expect(app.dialog).toBeVisible();
  await page.clock.runFor(10_000);
  await expect(question).toHaveCount(0);
  await app.dialog.getByRole('button').click();
  await expect(app.dialog).toBeHidden();
  // Nor does it come between a finger and a class.
  await page.getByRole('button', { name: new RegExp(`^高等数学, Monday .*Week ${THIS_WEEK}$`) }).hover();
  await page.mouse.down();
  await page.clock.runFor(10_000);
  await expect(question).toHaveCount(0);
  await page.mouse.up();
  await page.clock.runFor(10_000);
  await expect(question.last()).toBeVisible();
  await app.escape();
  await page.keyboard.press('Escape');
  await expect(question).toHaveCount(0);
  const dismissals = async () =>
    JSON.parse((await app.stored('post_import_advocacy_state_v1'))!).recommendationDismissCount;
  await expect.poll(dismissals).toBe(1);
});
