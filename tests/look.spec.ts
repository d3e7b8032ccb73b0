import { createMoment, expect, test } from './app';

test('look, language and font hold from the first frame on, and change at once', async ({ app, page }) => {
  await app.open('/settings', {
    store: { '@theme_mode': 'dark', '@language_mode': 'zh-CN', '@font_mode': 'xiaolai' },
  });
  const title = page.getByRole('heading', { name: '设置' });
  await expect(title).toHaveCSS('font-family', /Xiaolai/);
  await expect(title).toHaveCSS('color', 'rgb(255, 255, 255)');
  expect(await page.evaluate(() => document.fonts.check('16px Xiaolai'))).toBe(true);

  const second = await page.context().newPage();
  await second.goto(page.url());
  await page.getByRole('radio', { name: 'Français' }).click();
  await expect(second.getByRole('heading', { name: 'Paramètres' })).toBeVisible();
  await page.getByRole('radio', { name: 'Clair' }).click();
  await page.reload();
  await expect(page.getByRole('heading', { name: 'Paramètres' })).toHaveCSS('color', 'rgb(17, 24, 39)');
});

test('a student who has hidden Home begins with the timetable', async ({ app, page }) => {
  await app.open('/', { store: { '@show_home_page': 'false', 'tour_completed_schedule-first-enter-v2': 'true' } });
  await expect(page.getByRole('tab', { name: 'Schedule', selected: true })).toBeVisible();
  await expect(page.getByRole('tab', { name: 'Home' })).toHaveCount(0);
});

test('a font that never comes holds the start for a few seconds only', async ({ app, page }) => {
  const { come: giveUp, hasCome: isOver } = createMoment();
  await page.route(/outside\/fonts/, (route) => isOver.then(() => route.abort()));
  // Without its fonts the page counts as still loading.
  const opening = app.open('/settings', { store: { '@font_mode': 'harmony' } });
  await expect(page.getByRole('heading', { name: 'Settings' })).toBeVisible({ timeout: 30_000 });
  giveUp();
  await opening;
});

test('no box stands for a sign whose font is still on its way', async ({ app, page }) => {
  const { come: send, hasCome: isAwaited } = createMoment();
  await page.route(/(Ionicons|MaterialIcons).*\.ttf/, (route) => isAwaited.then(() => route.continue()));
  // Without its fonts the page counts as still loading.
  const opening = app.open('/explore');
  await expect(page.getByText('Focus timer')).toBeVisible();
  const signs = page.getByText(/[\ue000-\uffff]|[\u{f0000}-\u{fffff}]/u);
  await expect(signs).toHaveCount(0);
  send();
  await opening;
  await expect(signs).not.toHaveCount(0);
});

test('dialogs answer the keyboard, hold the focus and give it back', async ({ app, page }) => {
  await app.open('/login');
  await page.getByLabel('Enter your email').fill('lin@example.edu');
  const getCode = page.getByRole('button', { name: 'Get Code' });
  await getCode.press('Enter');
  await expect(app.dialog).toContainText('agree to the Terms');
  await page.keyboard.press('Enter');
  await expect(app.dialog).toBeHidden();
  await expect(getCode).toBeFocused();

  await app.open('/settings', { as: 'lin@example.edu' });
  await page.getByRole('button', { name: 'Sign Out' }).press('Enter');
  await expect(app.dialog).toBeVisible();
  for (let step = 0; step < 4; step++) await page.keyboard.press('Tab');
  await expect(app.dialog.getByRole('button', { name: 'Cancel' })).toBeFocused();
  await page.keyboard.press('Escape');
  await expect(app.dialog).toBeHidden();
  expect(await app.stored('token')).toBeTruthy();

  // Busy while it asks, it can't hold the focus.
  const clearCache = page.getByRole('button', { name: 'Clear Cache' });
  await clearCache.press('Enter');
  await app.escape();
  await expect(clearCache).toBeFocused();
});
