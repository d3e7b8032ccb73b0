import type { Page } from '@playwright/test';
import { createMoment, expect, test } from './app';

const LIN = { as: 'lin@example.edu', store: { 'tour_completed_schedule-first-enter-v2': 'true' } };

async function choose(page: Page, entry: string) {
  await page.getByRole('button', { name: 'Schedule Settings' }).click();
  await page.getByRole('dialog').getByRole('button', { name: entry }).click();
}

const maths = (page: Page) => page.getByRole('button', { name: /^高等数学, Monday 08:00/ }).locator('visible=true').first();

test('one tap gives every course another colour', async ({ app, page }) => {
  await app.open('/schedule', LIN);
  await choose(page, 'Quick Palette');
  const palettes = page.getByRole('dialog', { name: 'Quick Palette' });
  const second = palettes.getByRole('radio', { name: 'Lime Grove' }).last();
  app.server.faults.add({ path: '/api/schedule/courses', method: 'PUT', status: 500 });
  await second.click();
  await app.dialog.getByRole('button').click();
  await expect(second).toHaveAttribute('aria-checked', 'false');

  app.server.faults.clear();
  await second.dblclick();
  await expect(second).toHaveAttribute('aria-checked', 'true');
  await expect(palettes.getByRole('radio', { checked: true })).toHaveCount(1);
  const colors = app.server.data.courses.map(({ color }) => color);
  expect(colors).toEqual(expect.arrayContaining(['#D3E6A9', '#7DA55E']));
  await page.keyboard.press('Escape');
  await expect(palettes).toBeHidden();
});

for (const [motion, reducedMotion] of [['animated', null], ['at once', 'reduce']] as const) {
  test(`the timetable keeps its place while the display settings rise, ${motion}`, async ({ app, page }) => {
    await page.emulateMedia({ reducedMotion });
    await app.open('/schedule', LIN);
    await expect(maths(page)).toBeVisible();
    const opener = page.getByRole('button', { name: 'Schedule Settings' });
    await opener.click();
    await page.evaluate(() => addEventListener('scroll', () => (document.body.id = 'pushed'), true));
    await page.getByRole('dialog').getByRole('button', { name: 'Display Settings' }).click();
    const settings = page.getByRole('dialog', { name: 'Display Settings' });
    await expect(settings).toBeInViewport();
    // The menu that led here has left.
    await expect(page.getByRole('dialog')).toHaveCount(1);
    await expect(page.locator('#pushed')).toHaveCount(0);
    await expect(settings).toBeFocused();
    await page.keyboard.press('Escape');
    await expect(opener).toBeFocused();
  });
}

test('the timetable follows the display settings while they are tried out', async ({ app, page }) => {
  await app.open('/schedule', LIN);
  await choose(page, 'Display Settings');
  const settings = page.getByRole('dialog', { name: 'Display Settings' });
  const sunday = page.getByText('Sun', { exact: true });
  await expect(sunday.first()).toBeAttached();
  await settings.getByRole('switch', { name: /^Show Sunday/ }).click();
  await expect(sunday).toHaveCount(0);

  await settings.getByRole('button', { name: /^Course Text Color/ }).click();
  const panel = page.getByRole('button', { name: '#330867', exact: true });
  await panel.click();
  const name = maths(page).getByText('高等数学');
  await expect(name).toHaveCSS('color', 'rgb(51, 8, 103)');
  // The finger is still on the panel.
  const field = (await page.getByRole('slider', { name: /^Saturation and brightness/ }).boundingBox())!;
  await page.mouse.move(field.x + 40, field.y + 40);
  await page.mouse.down();
  await page.mouse.move(field.x + field.width / 2, field.y + field.height / 2, { steps: 4 });
  await expect(name).not.toHaveCSS('color', 'rgb(51, 8, 103)');
  await page.mouse.up();
  await expect(settings.getByRole('button', { name: 'Course Text Color, #330867' })).toHaveCount(0);
  await page.keyboard.press('Escape');
  await expect(panel).toBeHidden();
  await expect(settings).toBeVisible();

  // Whatever leads away asks first.
  await page.getByRole('button', { name: 'Switch Schedule' }).click();
  await app.dialog.getByRole('button', { name: 'Keep Editing' }).click();
  await expect(app.dialog).toBeHidden();
  await page.keyboard.press('Escape');
  await app.dialog.getByRole('button', { name: 'Discard' }).click();
  await expect(settings).toBeHidden();
  await expect(sunday.first()).toBeAttached();
});

test('a reset also takes back what was changed on another device meanwhile', async ({ app, page }) => {
  await app.open('/schedule', LIN);
  await expect(maths(page)).toBeVisible();
  const { configs } = app.server.data;
  const tableId = (await app.stored('currentTableId'))!;
  configs[tableId] = { ...configs[tableId], showTeacher: true };
  await choose(page, 'Display Settings');
  const settings = page.getByRole('dialog', { name: 'Display Settings' });
  await settings.getByRole('button', { name: 'Reset to Default' }).click();
  await app.dialog.getByRole('button', { name: 'Reset to Default' }).click();
  await settings.getByRole('button', { name: 'Save' }).click();
  await expect(app.dialog).toContainText('Saved successfully');
  expect(configs[tableId].showTeacher).toBe(false);
});

test('a picture of one’s own lies behind the timetable at once, and on the server once saved', async ({ app, page }) => {
  await app.open('/schedule', LIN);
  await choose(page, 'Display Settings');
  const settings = page.getByRole('dialog', { name: 'Display Settings' });
  await settings.getByRole('radio', { name: 'Image' }).click();
  await settings.getByRole('button', { name: /^Background Image/ }).click();
  const chooser = page.waitForEvent('filechooser');
  await app.dialog.getByRole('button', { name: 'Choose from Photos' }).click();
  await (await chooser).setFiles('assets/icons/icon.png');
  await expect(settings.getByRole('button', { name: 'Background Image, Change Image' })).toBeVisible();

  app.server.faults.add({ path: '/storage', status: 503 });
  await settings.getByRole('button', { name: 'Save' }).click();
  await expect(app.dialog).toContainText('Upload failed, please try again');
  await app.dialog.getByRole('button').click();
  app.server.faults.clear();
  await settings.getByRole('button', { name: 'Save' }).click();
  await expect(app.dialog).toContainText('Saved successfully');
  const saved = Object.values(app.server.data.configs).find((config) => config.tableBackgroundType === 'image');
  expect(saved?.tableBackgroundImage).toMatch(/^http.*\/storage\//);
});

test('what is tried out outlives an import that ends meanwhile, and stands still while it is saved', async ({ app, page, context }) => {
  await context.grantPermissions(['clipboard-read', 'clipboard-write']);
  await app.open('/schedule', LIN);
  await page.getByRole('button', { name: 'Share Schedule' }).click();
  await page.getByRole('dialog').getByRole('button', { name: 'Share This Schedule' }).click();
  await app.dialog.getByRole('button').click();
  const [imported, saved] = [createMoment(), createMoment()];
  app.server.faults.add({ path: '/api/schedule/share-code/import', until: imported.hasCome });
  app.server.faults.add({ path: '/api/schedule/config', method: 'PUT', until: saved.hasCome });
  await page.getByRole('button', { name: 'Import Schedule' }).click();
  await page.getByRole('dialog').getByRole('button', { name: /clipboard/ }).click();

  await choose(page, 'Display Settings');
  const settings = page.getByRole('dialog', { name: 'Display Settings' });
  const sunday = settings.getByRole('switch', { name: /^Show Sunday/ });
  await sunday.click();
  imported.come();
  await expect(app.dialog).toContainText('imported successfully');
  await app.dialog.getByRole('button').click();
  await expect(sunday).not.toBeChecked();

  await settings.getByRole('button', { name: 'Save' }).click();
  const saturday = settings.getByRole('switch', { name: /^Show Saturday/ });
  await saturday.click({ force: true });
  await expect(saturday).toBeChecked();
  saved.come();
  await expect(app.dialog).toContainText('Saved successfully');
  await expect(settings).toBeHidden();
});
