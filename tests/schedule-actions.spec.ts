import type { Page } from '@playwright/test';
import { THIS_WEEK } from '@/server/term';
import { createMoment, expect, test, type App } from './app';

const LIN = { as: 'lin@example.edu', store: { 'tour_completed_schedule-first-enter-v2': 'true' } };

/** A class by what its card tells a screen reader. */
const classAt = (page: Page, course: string, time: string, week = THIS_WEEK) =>
  page.getByRole('button', { name: new RegExp(`^${course}, ${time} .*Week ${week}$`) });

/** Holds a card until it lifts, and lets it go some days and periods further on. */
async function drag(app: App, course: string, from: string, days: number, periods = 0) {
  const { page } = app;
  const card = classAt(page, course, from);
  await card.hover({ position: { x: 20, y: 30 } });
  const { x, y, width } = (await card.boundingBox())!;
  await app.hold();
  await page.mouse.move(x + 20 + days * (width + 2), y + 30 + periods * 60, { steps: 10 });
  await page.mouse.up();
}

test('a tapped class tells who, where and when, and the one behind it as well', async ({ app, page }) => {
  await app.open('/schedule', LIN);
  await classAt(page, '创业讲座', 'Wednesday').click();
  await expect(page.getByText('图书馆 报告厅').last()).toBeVisible();
  await page.getByRole('radio', { name: '心理健康' }).click();
  await expect(page.getByText('高晴')).toBeVisible();
  await expect(page.getByText('Week 1-12')).toBeVisible();

  await page.getByRole('button', { name: 'Edit' }).click();
  await expect(page.getByRole('textbox', { name: 'Course Name' })).toHaveValue('心理健康');
});

test('a dragged class goes back, moves for one week, or for all', async ({ app, page }) => {
  await app.open('/schedule', LIN);
  await drag(app, '高等数学', 'Monday 08:00', 6, 2);
  await expect(app.dialog).toContainText('this week only, or for every week');
  await expect(classAt(page, '高等数学', 'Sunday 10:00')).toBeAttached();
  await app.escape();
  await expect(classAt(page, '高等数学', 'Monday 08:00')).toBeVisible();
  await expect(app.dialog).toBeHidden();

  await drag(app, '高等数学', 'Monday 08:00', 6, 2);
  const moved = page.waitForResponse(/move-week/);
  await app.dialog.getByRole('button', { name: 'This Week Only' }).click();
  await expect(classAt(page, '高等数学', 'Sunday 10:00')).toBeVisible();
  await expect(classAt(page, '高等数学', 'Monday 08:00', THIS_WEEK + 1)).toBeAttached();
  await moved;
  await page.reload();
  await expect(classAt(page, '高等数学', 'Sunday 10:00')).toBeVisible();

  app.server.faults.add({ path: '/api/schedule/schedules', times: 1, delay: 1000 });
  await drag(app, '大学物理', 'Wednesday 08:00', 3);
  await app.dialog.getByRole('button', { name: 'Every Week' }).click();
  await expect(app.dialog).toBeHidden();
  // Whoever edits the course before the server has answered finds it where it was dropped.
  await classAt(page, '大学物理', 'Saturday 08:00').click();
  await page.getByRole('button', { name: 'Edit' }).click();
  await expect(page.getByRole('button', { name: /^Day and Periods, Saturday/ })).toBeVisible();
  await page.getByRole('button', { name: 'Close' }).click();
  await expect(classAt(page, '大学物理', 'Saturday 08:00', THIS_WEEK + 1)).toBeAttached();
});

test('a class that a finger carries down doesn’t pull the page along', async ({ app, page }) => {
  await app.open('/schedule', LIN);
  const { x, y } = (await classAt(page, '高等数学', 'Monday 08:00').boundingBox())!;
  const session = await page.context().newCDPSession(page);
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', ...downs: number[]) =>
    session.send('Input.dispatchTouchEvent', { type, touchPoints: downs.map((down) => ({ x: x + 20, y: y + 30 + down })) });
  await touch('touchStart', 0);
  await page.evaluate(() => new Promise((held) => setTimeout(held, 400)));
  for (const down of [30, 90, 120]) await touch('touchMove', down);
  await touch('touchEnd');
  await expect(app.dialog).toContainText('this week only, or for every week');
  await expect(page.locator('[aria-hidden][style*="rotate("]')).not.toBeInViewport();
});

test('a class that the server won’t move returns to its place, with the reason', async ({ app, page }) => {
  await app.open('/schedule', LIN);
  const message = '该时间教室已被占用';
  app.server.faults.add({ path: '/api/schedule/schedules', status: 200, body: { success: false, message } });
  await drag(app, '高等数学', 'Monday 08:00', 6);
  await app.dialog.getByRole('button', { name: 'Every Week' }).click();
  await expect(app.dialog).toContainText(message);
  await app.dialog.getByRole('button').click();
  await expect(classAt(page, '高等数学', 'Monday 08:00')).toBeVisible();
});

test('a card that is let go before it is drawn as lifted lies down again', async ({ app, page }) => {
  await app.open('/schedule', LIN);
  await classAt(page, '高等数学', 'Monday 08:00').hover();
  const names = page.locator('[data-testid=week]:not([inert] *)').getByText('高等数学', { exact: true });
  const count = await names.count();
  // The phone is busy until the finger has gone.
  await page.evaluate(() =>
    document.addEventListener('pointerdown', ({ target, ...touch }) => {
      setTimeout(() => target!.dispatchEvent(new PointerEvent('pointerup', { ...touch, bubbles: true, isPrimary: true })), 280);
      for (const end = Date.now() + 400; Date.now() < end; );
    }, { once: true }),
  );
  await app.hold();
  await expect(names).toHaveCount(count);
});

test('a class that is held while the table turns out to have fewer days lies down again', async ({ app, page }) => {
  await app.open('/schedule', LIN);
  const held = classAt(page, '高等数学', 'Monday 08:00');
  await expect(held).toBeVisible();
  for (const config of Object.values(app.server.data.configs)) config.showSun = false;
  const answer = createMoment();
  await page.route(/schedule\/full/, (route) => answer.hasCome.then(() => route.fallback()));
  await page.reload();
  await held.hover();
  await app.hold();
  answer.come();
  await expect(page.getByText('Sun', { exact: true })).toHaveCount(0);
  await expect(held).toBeVisible();
});

test('a moved class can’t be dragged, but goes back to its own day', async ({ app, page }) => {
  const moved = String.raw`\[Rescheduled\]高等数学`;
  await app.open('/schedule', LIN);
  await drag(app, moved, 'Thursday', 3);
  await expect(app.dialog).toContainText('already been rescheduled');
  await app.dialog.getByRole('button').click();
  await expect(app.dialog).toBeHidden();

  await classAt(page, moved, 'Thursday').click();
  await page.getByRole('button', { name: 'Adjust', exact: true }).click();
  await page.getByRole('button', { name: 'Delete Adjustment' }).click();
  await expect(app.dialog).toContainText('Adjustment deleted');
  await app.dialog.getByRole('button').click();
  await expect(classAt(page, '高等数学', 'Wednesday 10:00')).toBeVisible();
});

test('one class gets another room, and its own again from the list of what was moved', async ({ app, page }) => {
  await app.open('/schedule', LIN);
  await classAt(page, '程序设计基础', 'Monday 10:00').click();
  await page.getByRole('button', { name: 'Adjust', exact: true }).click();
  await page.getByRole('textbox', { name: 'Classroom' }).fill('Hall 9');
  await page.getByRole('button', { name: 'Save' }).dblclick();
  await expect(app.dialog).toContainText('Adjustment saved');
  await app.dialog.getByRole('button').click();
  const moved = page.getByRole('button', { name: /^\[Rescheduled\]程序设计基础, Monday 10:00.*Hall 9/ });
  await expect(moved).toHaveCount(1);

  await page.getByRole('button', { name: 'Schedule Settings' }).click();
  await page.getByRole('dialog').getByRole('button', { name: 'Adjust Whole Day' }).click();
  await page.getByRole('button', { name: /^程序设计基础, .* → / }).click();
  await page.getByRole('button', { name: 'Delete Adjustment' }).click();
  await expect(app.dialog).toContainText('Adjustment deleted');
  await app.dialog.getByRole('button').click();
  await expect(moved).toHaveCount(0);
  await expect(classAt(page, '程序设计基础', 'Monday 10:00')).toBeVisible();
});

test('a class isn’t moved out of the semester unnoticed, nor by a form in which nothing was changed', async ({ app, page }) => {
  await app.open('/schedule', LIN);
  const openForm = async () => {
    await classAt(page, '程序设计基础', 'Monday 10:00').click();
    await page.getByRole('button', { name: 'Adjust', exact: true }).click();
  };
  await openForm();
  await page.getByRole('button', { name: 'Save' }).click();
  await expect(page.getByRole('button', { name: 'Save' })).toBeHidden();
  await openForm();
  await page.getByRole('button', { name: /^Move To/ }).click();
  await page.getByRole('spinbutton', { name: 'Year' }).focus();
  await page.keyboard.press('ArrowUp');
  await page.getByRole('button', { name: 'Confirm' }).click();
  await page.getByRole('button', { name: 'Save' }).click();
  await expect(app.dialog).toContainText('outside the semester');
  await app.dialog.getByRole('button', { name: 'Cancel' }).click();
  await expect(page.getByRole('button', { name: 'Save' })).toBeEnabled();
  expect(app.server.data.adjustments).toHaveLength(2);
});

test.describe('on a day with classes', () => {
  test.use({ now: '2026-10-27T10:20+08:00' });
  test('the form for a whole day leads to its first class, which isn’t moved either when nothing was changed', async ({ app, page }) => {
    await app.open('/schedule', LIN);
    const openForm = async () => {
      await page.getByRole('button', { name: 'Schedule Settings' }).click();
      await page.getByRole('dialog').getByRole('button', { name: 'Adjust Whole Day' }).click();
      await page.getByRole('radio', { name: 'Adjust', exact: true }).click();
    };
    const save = page.getByRole('button', { name: 'Save' });
    await openForm();
    await save.click();
    await expect(save).toBeHidden();
    expect(app.server.data.adjustments).toHaveLength(2);
    await openForm();
    await page.getByRole('textbox', { name: 'Classroom' }).fill('Hall 9');
    await save.click();
    await expect(app.dialog).toContainText('Adjustment saved');
    expect(app.server.data.adjustments).toHaveLength(3);
  });
});

test('a share phrase that the browser doesn’t copy any more, as Safari after a wait, can be copied by hand', async ({ app, page }) => {
  await page.addInitScript(() => (navigator.clipboard.writeText = () => Promise.reject(new DOMException('', 'NotAllowedError'))));
  await app.open('/schedule', LIN);
  await page.getByRole('button', { name: 'Share Schedule' }).click();
  await page.getByRole('dialog').getByRole('button', { name: 'Share This Schedule' }).click();
  await expect(app.dialog).toContainText('【课表分享】');
});

test('a shared table reaches another student through the clipboard', async ({ app, page, context }) => {
  await context.grantPermissions(['clipboard-read', 'clipboard-write']);
  await app.open('/schedule', LIN);
  await page.getByRole('button', { name: 'Share Schedule' }).click();
  await page.getByRole('dialog').getByRole('button', { name: 'Share This Schedule' }).click();
  await expect(app.dialog).toContainText('Share phrase copied');

  await page.evaluate(() => localStorage.clear());
  await app.open('/schedule', { ...LIN, as: 'emil@example.edu' });
  await page.getByRole('button', { name: 'Import Schedule' }).first().click();
  await page.getByRole('dialog').getByRole('button', { name: /clipboard/ }).click();
  await expect(app.dialog).toContainText('imported successfully');
  await app.dialog.getByRole('button').click();
  await expect(classAt(page, '高等数学', 'Monday 08:00')).toBeVisible();
});

test('a refused note is there for another try; one without a server waits for it, also through a restart', async ({ app, page }) => {
  const note = () => Object.values(app.server.data.configs).some((config) => config.note === 'Bring the lab coat');
  const refusal = { status: 200, body: { success: false, message: '备注违规' } };
  await app.open('/schedule', LIN);
  app.server.faults.add({ path: '/api/schedule/config', method: 'PUT', times: 1, ...refusal });
  app.server.faults.add({ path: '/api/schedule/config', method: 'PUT', status: 503 });
  await page.locator('[aria-label^="Note"]:not([inert] *)').first().click();
  const text = page.getByRole('textbox', { name: 'Note' });
  await text.fill(' Bring the lab coat ');
  await page.getByRole('button', { name: 'Save' }).click();
  await expect(app.dialog).toContainText(refusal.body.message);
  await app.dialog.getByRole('button').click();
  await expect(text).toHaveValue(/Bring the lab coat/);
  await page.getByRole('button', { name: 'Save' }).click();
  await app.dialog.getByRole('button').click();
  expect(note()).toBe(false);

  app.server.faults.clear();
  await page.reload();
  await expect.poll(note).toBe(true);
  await expect(page.getByText('Bring the lab coat').first()).toBeAttached();
});
