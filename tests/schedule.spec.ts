import type { Page } from '@playwright/test';
import { plannedPushes } from '@/server/pages/pushes';
import { getThisWeekMonday, getWeekStartDate, toDateText } from '@/utils/timetable/weeks';
import { createMoment, expect, test } from './app';

const LIN = { as: 'lin@example.edu', store: { 'tour_completed_schedule-first-enter-v2': 'true' } };

/** A course of the week that is seen; the weeks beside it are inert. */
const card = (page: Page, course: string) =>
  page.locator('[data-testid=course-card]:not([inert] *)').filter({ hasText: course }).first();

const weekTitle = (page: Page) => page.getByRole('button', { name: 'Select Week' });

async function shownWeek(page: Page): Promise<number> {
  return Number(/Week (\d+)/.exec((await weekTitle(page).textContent()) ?? '')?.[1]);
}

async function swipe(page: Page) {
  const session = await page.context().newCDPSession(page);
  await session.send('Input.synthesizeScrollGesture', { x: 300, y: 400, xDistance: -250, speed: 1600 });
}

const openTables = (page: Page) => page.getByRole('button', { name: 'Switch Schedule' }).click();
const tableRow = (page: Page, name: string) => page.getByRole('button', { name, exact: true });

test('Lin sees this week, swipes on, returns and picks another week', async ({ app, page }) => {
  await app.open('/schedule', LIN);
  await expect(card(page, '高等数学')).toBeInViewport();
  const thisWeek = await shownWeek(page);
  const back = page.getByRole('button', { name: 'Back to Current Week' });
  await expect(back).toBeHidden();
  // Where it hangs in other weeks there is a free place now.
  const { x, y, width, height } = (await page.getByLabel('Back to Current Week').boundingBox())!;
  await page.mouse.click(x + width - 20, y + height / 2);
  await expect(page.getByRole('button', { name: 'Add Course' })).not.toHaveCount(1);

  await swipe(page);
  await expect(weekTitle(page)).toContainText(`Week ${thisWeek + 1}`);
  await back.click();
  await expect(weekTitle(page)).toContainText(`Week ${thisWeek}`);

  await weekTitle(page).click();
  await page.getByRole('spinbutton').press('ArrowDown');
  await page.getByRole('spinbutton').press('ArrowDown');
  await expect(page.getByRole('spinbutton')).toHaveAttribute('aria-valuenow', String(thisWeek + 2));
  await page.getByRole('button', { name: 'Confirm' }).click();
  await expect(weekTitle(page)).toContainText(`Week ${thisWeek + 2}`);
  await expect(back).toBeVisible();
});

test('a window that gets narrower while another page is open leaves the timetable on its week', async ({ app, page }) => {
  await app.open('/schedule', LIN);
  await expect(card(page, '高等数学')).toBeInViewport();
  const thisWeek = await shownWeek(page);
  await page.getByRole('button', { name: 'Share Schedule' }).click();
  await page.getByRole('button', { name: 'Export to Calendar' }).click();
  await expect(page).toHaveURL(/calendar/);
  await page.setViewportSize({ width: 320, height: 700 });
  await page.goBack();
  await expect(card(page, '高等数学')).toBeInViewport();
  await expect(weekTitle(page)).toContainText(`Week ${thisWeek}`);
});

test('by keyboard a course opens again and again, and arrows turn the week only where nothing else needs them', async ({ app, page }) => {
  await app.open('/schedule', LIN);
  const course = card(page, '高等数学');
  const next = card(page, '程序设计基础');
  await course.focus();
  for (let time = 0; time < 2; time++) {
    await page.keyboard.press('Enter');
    await expect(page.getByRole('heading', { name: 'Course Details' })).toBeVisible();
    await app.escape();
    await expect(course).toBeFocused();
    await page.keyboard.press('Tab');
    await expect(next).toBeFocused();
    await page.keyboard.press('Shift+Tab');
    await expect(course).toBeFocused();
  }

  const thisWeek = await shownWeek(page);
  await page.keyboard.press('ArrowRight');
  await expect(weekTitle(page)).toContainText(`Week ${thisWeek + 1}`);
  await page.getByRole('tab', { name: 'Schedule' }).focus();
  await page.keyboard.press('ArrowRight');
  await expect(page.getByRole('tab', { name: 'Efficiency' })).toBeFocused();
  await expect(weekTitle(page)).toContainText(`Week ${thisWeek + 1}`);
});

test('in a long list of tables, a finger moves the one that it holds', async ({ app, page }) => {
  const { data } = app.server;
  const first = data.tables.find(({ tableName }) => tableName === '我的课表')!;
  data.tables.push(...['3', '4', '5', '6', '7'].map((tableName) => ({ ...first, _id: tableName.repeat(24), tableName })));
  await app.open('/schedule', LIN);
  await openTables(page);
  const row = tableRow(page, '5');
  // Once the sheet has risen.
  await row.hover();
  const { x, y } = (await row.boundingBox())!;
  const before = () => data.tables[data.tables.findIndex(({ tableName }) => tableName === '5') - 1].tableName;
  await app.drag(400, ...[20, 2, -20, -40].map((down) => ({ x: x + 50, y: y + down })));
  await expect.poll(before).toBe('3');
});

test('tables are switched, put in order, added and deleted', async ({ app, page }) => {
  const names = () =>
    app.server.data.tables.filter(({ accountId }) => accountId === lin._id).map(({ tableName }) => tableName);
  const lin = app.server.data.accounts.find(({ email }) => email === LIN.as)!;
  await app.open('/schedule', LIN);
  await expect(card(page, '高等数学')).toBeInViewport();

  await openTables(page);
  // Once the sheet has risen.
  await tableRow(page, '辅修经济学').hover({ position: { x: 50, y: 20 } });
  const economics = (await tableRow(page, '辅修经济学').boundingBox())!;
  await app.hold();
  await page.mouse.move(economics.x + 50, economics.y - 30, { steps: 5 });
  await page.mouse.up();
  await expect.poll(names).toEqual(['辅修经济学', '我的课表']);
  await expect.poll(() => app.stored('defaultTableId')).toBe(app.server.data.tables.find((table) => table.tableName === '辅修经济学')!._id);

  await tableRow(page, '辅修经济学').press('Alt+ArrowDown');
  await expect.poll(names).toEqual(['我的课表', '辅修经济学']);
  await expect(tableRow(page, '辅修经济学')).toBeFocused();
  await page.keyboard.press('Alt+ArrowUp');
  await expect.poll(names).toEqual(['辅修经济学', '我的课表']);

  await tableRow(page, '辅修经济学').click();
  await expect(card(page, '微观经济学')).toBeInViewport();

  await openTables(page);
  await page.getByRole('button', { name: 'New Schedule' }).click();
  await expect(page.getByText('No courses')).toBeVisible();
  expect(names()).toEqual(['辅修经济学', '我的课表', 'My Schedule']);

  await openTables(page);
  await page.getByRole('button', { name: 'Delete: My Schedule' }).click();
  await expect(app.dialog).toContainText('"My Schedule"');
  await app.dialog.getByRole('button', { name: 'Delete' }).click();
  await expect(card(page, '微观经济学')).toBeInViewport();
  expect(names()).toEqual(['辅修经济学', '我的课表']);
});

test('a new table doesn’t take the place of one that was chosen while it was made', async ({ app, page }) => {
  await app.open('/schedule', LIN);
  await openTables(page);
  const { come: answer, hasCome: answered } = createMoment();
  app.server.faults.add({ path: '/api/schedule/tables', method: 'POST', times: 1, until: answered });
  await page.getByRole('button', { name: 'New Schedule' }).click();
  await tableRow(page, '辅修经济学').click();
  await expect(card(page, '微观经济学')).toBeInViewport();
  answer();
  await openTables(page);
  await expect(tableRow(page, 'My Schedule')).toBeVisible();
  await expect(card(page, '微观经济学')).toBeInViewport();
});

test('without the server the last timetable shows, until the next look at it finds the server again', async ({ app, page }) => {
  await app.open('/schedule', LIN);
  await expect(card(page, '高等数学')).toBeInViewport();
  await expect.poll(async () => app.stored(`scheduleData_${await app.stored('currentTableId')}`)).not.toBeNull();

  app.server.faults.add({ path: '/api', breakOffAfter: 0 });
  await page.reload();
  await expect(card(page, '高等数学')).toBeInViewport();
  await expect(page.getByLabel('No network connection')).toBeVisible();

  // A pull that brings nothing leaves the student in the week they look at.
  const next = `Week ${(await shownWeek(page)) + 1}`;
  await swipe(page);
  await expect(weekTitle(page)).toContainText(next);
  // A lost line isn't worth a message in the app's first seconds.
  await expect(async () => {
    await app.pull();
    await expect(app.dialog).toBeVisible({ timeout: 1000 });
  }).toPass();
  await app.dialog.getByRole('button').click();
  await expect(app.dialog).toBeHidden();
  await expect(weekTitle(page)).toContainText(next);

  app.server.faults.clear();
  await page.getByRole('tab', { name: 'Profile' }).click();
  await page.getByRole('tab', { name: 'Schedule' }).click();
  await expect(weekTitle(page)).toBeVisible();
  await expect(page.getByLabel('No network connection')).toBeHidden();
});

test('a pull leads back to this week, but not whoever has turned to another one by then', async ({ app, page }) => {
  await app.open('/schedule', LIN);
  await expect(card(page, '高等数学')).toBeInViewport();
  const thisWeek = await shownWeek(page);
  for (const turns of [false, true]) {
    await swipe(page);
    await expect(weekTitle(page)).toContainText(`Week ${thisWeek + 1}`);
    const answer = createMoment();
    await page.route(/schedule\/full/, (route) => answer.hasCome.then(() => route.fallback()), { times: 1 });
    const loaded = page.waitForResponse(/schedule\/full/);
    await app.pull();
    if (turns) await swipe(page);
    await expect(weekTitle(page)).toContainText(`Week ${thisWeek + (turns ? 2 : 1)}`);
    answer.come();
    await loaded;
    await expect(page.getByRole('progressbar')).toHaveCount(0);
    await expect(weekTitle(page)).toContainText(`Week ${thisWeek + (turns ? 2 : 0)}`);
  }
});

test('a table that was deleted elsewhere gives way to the default one', async ({ app, page }) => {
  await app.open('/schedule', { ...LIN, store: { ...LIN.store, currentTableId: 'gone', defaultTableId: 'gone' } });
  await expect(card(page, '高等数学')).toBeInViewport();
  await expect(app.dialog).toBeHidden();
});

test('the late answer for one table never replaces the table chosen since', async ({ app, page }) => {
  const { come: answer, hasCome: held } = createMoment();
  await page.route(/schedule\/full/, (route) => held.then(() => route.fallback()), { times: 1 });
  const late = page.waitForResponse(/schedule\/full/);
  await app.open('/schedule', LIN);
  await openTables(page);
  await tableRow(page, '辅修经济学').click();
  await expect(card(page, '微观经济学')).toBeInViewport();
  const tableId = await app.stored('defaultTableId');

  answer();
  await (await late).finished();
  await page.waitForTimeout(500);
  await expect(card(page, '微观经济学')).toBeInViewport();
  expect(await app.stored(`scheduleData_${tableId}`)).toBeNull();
});

test('a guest is led to sign in, a student without a school to choose one', async ({ app, page }) => {
  await app.open('/schedule', { store: LIN.store });
  await page.getByRole('button', { name: 'Add Course' }).click();
  await expect(app.dialog).toContainText('Please login first');
  await expect(page).toHaveURL(/login/);

  await app.open('/schedule', { ...LIN, as: 'noor@example.edu' });
  await app.dialog.getByRole('button', { name: 'Cancel' }).click();
  await openTables(page);
  await expect(app.dialog).toContainText('Please select a school first');
  await app.dialog.getByRole('button', { name: 'Select School' }).click();
  await expect(page).toHaveURL(/school-info/);
});

test('what was changed on another device shows in an app that stays open', async ({ app, page }) => {
  await page.clock.install();
  await app.open('/schedule', LIN);
  const physics = page.getByRole('button', { name: /^大学物理, Saturday 08:00/ });
  await expect(card(page, '大学物理')).toBeAttached();
  await expect(physics).toHaveCount(0);
  app.server.data.rules.find(({ room, day }) => room === '理科楼 A201' && day === 3)!.day = 6;
  await page.clock.fastForward('11:00');
  await expect(physics.first()).toBeAttached();
});

test('an app that stays open shows each new week, also after a look at another one', async ({ app, page }) => {
  const DAY = 86_400_000;
  await page.clock.install();
  await app.open('/schedule', LIN);
  await expect(card(page, '高等数学')).toBeInViewport();
  const thisWeek = await shownWeek(page);
  await swipe(page);
  await page.getByRole('button', { name: 'Back to Current Week' }).click();
  await weekTitle(page).click();
  await page.getByRole('button', { name: 'Confirm' }).click();
  await page.clock.fastForward(7 * DAY);
  await expect(weekTitle(page)).toContainText(`Week ${thisWeek + 1}`);

  // Who has looked ahead on Sunday.
  await swipe(page);
  await expect(weekTitle(page)).toContainText(`Week ${thisWeek + 2}`);
  await page.clock.fastForward(7 * DAY);
  await expect(page.getByRole('button', { name: 'Back to Current Week' })).toBeHidden();
  await page.clock.fastForward(7 * DAY);
  await expect(weekTitle(page)).toContainText(`Week ${thisWeek + 3}`);
});

test('a term that is added while the last one runs reminds from its first day, and others see it then, too', async ({ app, page }) => {
  const { data } = app.server;
  const lin = data.accounts.find(({ email }) => email === LIN.as)!;
  const own = () => data.tables.filter(({ accountId }) => accountId === lin._id);
  await page.clock.install();
  await app.open('/schedule', LIN);
  await openTables(page);
  await page.getByRole('button', { name: 'New Schedule' }).click();
  await expect(page.getByText('No courses')).toBeVisible();

  // Today lies in the ninth of eighteen weeks; a minor's began a week later.
  const next = own().at(-1)!;
  const monday = getWeekStartDate(12, getThisWeekMonday());
  Object.assign(next, { startDate: toDateText(monday), maxWeek: 18 });
  const { _id: courseId } = data.courses.find(({ courseName }) => courseName === '大学物理')!;
  data.courses.push({ ...data.courses[0], _id: 'botany', tableId: next._id, courseName: '植物学' });
  data.rules.push({ ...data.rules.find((one) => one.courseId === courseId)!, _id: 'rule', courseId: 'botany', tableId: next._id, day: 1 });
  await page.clock.fastForward(monday.getTime() - Date.now());
  await expect(card(page, '植物学')).toBeInViewport();
  await expect.poll(() => own()[0].tableName).toBe(next.tableName);
  expect(plannedPushes(data, lin, monday).map(({ title }) => title)).toContainEqual(expect.stringContaining('植物学'));
});
