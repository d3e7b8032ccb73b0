import { createMoment, expect, test } from './app';

const LIN = { as: 'lin@example.edu', store: { 'tour_completed_schedule-first-enter-v2': 'true' } };

test('a student finds a skin, puts it on, and the timetable wears it without a network too', async ({ app, page }) => {
  await app.open('/schedule', LIN);
  await page.getByRole('button', { name: 'Schedule Settings' }).click();
  await page.getByRole('dialog').getByRole('button', { name: 'Skin Store' }).click();
  await page.getByRole('textbox', { name: /^Search/ }).fill('黑板');
  await expect(page.getByText('1 skin available')).toBeVisible();
  await page.getByRole('button', { name: /^Blackboard/ }).click();
  await page.getByRole('button', { name: 'Apply Skin' }).click();
  await expect(app.dialog).toContainText('Applied "Blackboard" skin');
  await app.dialog.getByRole('button').click();

  app.server.faults.add({ path: '/api', breakOffAfter: 0 });
  await page.goBack();
  await page.goBack();
  const worn = page.getByTestId('course-card').filter({ hasText: '高等数学' }).getByText('高等数学').first();
  await expect(worn).toHaveCSS('color', 'rgb(255, 255, 255)');
  await page.reload();
  await expect(worn).toHaveCSS('color', 'rgb(255, 255, 255)');
});

test('wallpapers go on page by page, and a guest is asked to sign in before one is put on', async ({ app, page }) => {
  await app.open('/skin-store');
  const more = page.getByRole('button', { name: 'More wallpapers' });
  await expect(page.getByText('21 skins available')).toBeVisible();
  app.server.faults.add({ path: '/outside/wallpapers/tags', times: 1, status: 503 });
  await more.scrollIntoViewIfNeeded();
  await more.click();
  await expect(app.dialog).toContainText('Failed to load more');
  await app.dialog.getByRole('button').click();
  await more.click();
  await page.getByRole('button', { name: /^听雨/ }).click();
  await page.getByRole('button', { name: 'Apply Skin' }).click();
  await expect(page).toHaveURL(/login/);
});

test('the store shows what it reaches, and says so when that is nothing', async ({ app, page }) => {
  app.server.faults.add({ path: '/outside/wallpapers', delay: 60_000 });
  await app.open('/skin-store', LIN);
  await expect(page.getByText('10 skins available')).toBeVisible();

  app.server.faults.clear();
  app.server.faults.add({ path: '/outside/wallpapers', status: 503 });
  app.server.faults.add({ path: '/api/themes', status: 200, body: '<html>Sign in to the Wi-Fi</html>' });
  await page.reload();
  await expect(page.getByText('Failed to load skins')).toBeVisible();
  app.server.faults.clear();
  await page.getByRole('button', { name: 'Try Again' }).click();
  await expect(page.getByText('21 skins available')).toBeVisible();
});

test('a skin whose pictures are gone shows a drawn timetable in their place, also to who is just pressing it', async ({ app, page }) => {
  const pressed = createMoment();
  await page.route('**/pictures/**', (route) => pressed.hasCome.then(() => route.fulfill({ status: 404 })));
  await app.open('/skin-store');
  const card = page.getByRole('button', { name: /^Misty Mountains/ });
  await card.hover({ position: { x: 60, y: 80 } });
  await page.mouse.down();
  pressed.come();
  await expect(card.locator('img')).toHaveCount(0);
  await page.mouse.up();
  await expect(page.getByRole('button', { name: 'Apply Skin' })).toBeVisible();
  await expect(page.getByText('Wed', { exact: true }).last()).toBeVisible();
});

test('a student sends in the look that is being edited; after a refusal everything typed is still there', async ({ app, page }) => {
  await app.open('/schedule-settings', LIN);
  await page.getByRole('button', { name: /^Share My Skin/ }).click();
  const submit = page.getByRole('button', { name: 'Submit' });
  await expect(submit).toBeDisabled();
  await page.getByRole('textbox', { name: 'Skin Name' }).fill('Quiet days');
  await page.getByRole('textbox', { name: 'Tags' }).fill('calm, blue');
  app.server.faults.add({ path: '/api/themes/submit', times: 1, status: 200, body: { success: false, message: '审核繁忙' } });
  await submit.click();
  await expect(app.dialog).toContainText('审核繁忙');
  await app.dialog.getByRole('button').click();

  const left = createMoment();
  app.server.faults.add({ path: '/api/themes/submit', times: 1, until: left.hasCome, status: 503, body: {} });
  await submit.click();
  await page.getByRole('button', { name: 'Cancel' }).click();
  await page.getByRole('button', { name: 'Back' }).first().click();
  left.come();
  await expect(app.dialog).toContainText('Save failed');
  await app.dialog.getByRole('button').click();
  await expect(page.getByRole('textbox', { name: 'Skin Name' })).toHaveValue('Quiet days');
  await submit.click();
  await expect(app.dialog).toContainText('Your skin will appear in the store');
});

test('a skin put on from a table’s settings goes on that table, above a reset and beneath what is edited there; saving keeps all three', async ({ app, page }) => {
  // Another one than the Schedule tab shows.
  const [, { _id }] = app.server.data.tables;
  const lookThere = () => app.server.data.configs[_id];
  lookThere().showLunchBreak = true;
  await app.open(`/schedule-settings?tableId=${_id}`, LIN);
  await page.getByRole('button', { name: 'Reset to Default' }).click();
  await app.dialog.getByRole('button', { name: 'Reset to Default' }).click();
  await expect(app.dialog).toBeHidden();
  const opacity = page.getByRole('slider', { name: /^Course Opacity/ });
  await opacity.press('ArrowRight');
  await page.getByRole('button', { name: /^Skin Store/ }).click();
  await page.getByRole('button', { name: /^Mint/ }).click();
  await page.getByRole('button', { name: 'Apply Skin' }).click();
  await app.dialog.getByRole('button').click();
  await page.goBack();
  await page.goBack();
  await expect(page.getByRole('button', { name: /^Gradient/ })).toContainText('From a skin');
  await page.getByRole('button', { name: 'Save' }).click();
  await expect(app.dialog).toContainText('Saved successfully');
  expect(lookThere()).toMatchObject({ gradientPreset: 'mint', courseItemBorderRadius: 12, courseItemAlpha: 0.81, showLunchBreak: false });
});

test('of two skins put on one after the other the last is worn, also when the first takes longer', async ({ app, page }) => {
  const [{ _id }] = app.server.data.tables;
  const worn = () => app.server.data.configs[_id].gradientPreset;
  await app.open('/skin-store', LIN);
  app.server.faults.add({ path: '/api/themes', method: 'POST', times: 1, delay: 4000 });
  for (const name of [/^Blackboard/, /^Mint/]) {
    await page.getByRole('button', { name }).click();
    await page.getByRole('button', { name: 'Apply Skin' }).click();
    if (name.test('Blackboard')) await page.goBack();
  }
  await expect(app.dialog).toContainText('Blackboard');
  await app.dialog.getByRole('button').click();
  await expect(app.dialog).toContainText('Mint');
  expect(worn()).toBe('mint');
});
