import { expect, test } from './app';

const DAY = 86_400_000;

test('some days after the first import the app asks how it is liked; leaving the question counts once', async ({ app, page }) => {
  const state = { firstImportAt: Date.now() - 3 * DAY, scheduleVisitCount: 4, scheduleVisitDays: [] };
  const store = {
    'tour_completed_schedule-first-enter-v2': 'true',
    post_import_advocacy_state_v1: JSON.stringify(state),
  };
  await app.open('/schedule', { as: 'lin@example.edu', store });
  const question = page.getByRole('dialog', { name: 'How is Morvik working for you?' });
  await expect(question.last()).toBeVisible({ timeout: 20_000 });
  await app.escape();
  await page.keyboard.press('Escape');
  await expect(question).toHaveCount(0);
  const dismissals = async () =>
    JSON.parse((await app.stored('post_import_advocacy_state_v1'))!).recommendationDismissCount;
  await expect.poll(dismissals).toBe(1);
});
