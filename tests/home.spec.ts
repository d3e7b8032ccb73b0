import type { Page } from '@playwright/test';
import { expect, test, type App } from './app';

/** A Tuesday in the ninth week, between the first and the second class. */
test.use({ now: '2026-10-27T09:50+08:00' });

const LIN = { as: 'lin@example.edu', store: { 'tour_completed_schedule-first-enter-v2': 'true' } };

const layout = (...shown: string[]) => ({
  '@home_module_layout_renewed_v1': '1',
  '@home_module_layout_v1': JSON.stringify(
    [...new Set([...shown, 'weather', 'progress', 'shortcuts', 'timeline', 'todaySchedule'])].map((id) => ({
      id,
      enabled: shown.includes(id),
    })),
  ),
});

const day = (page: Page, date: string) => page.getByRole('radio', { name: date });
const classes = (page: Page) => page.getByRole('button', { name: /\d\d:\d\d - \d\d:\d\d/ });
const table = (app: App, name: string) => app.server.data.tables.find(({ tableName }) => tableName === name)!._id;

test('the day’s classes stand there without a network; another day is a tap, a swipe or a key away', async ({ app, page }) => {
  await app.open('/', LIN);
  await expect(classes(page)).toHaveCount(4);
  await expect(page.getByText('4 days to holiday')).toBeVisible();
  await expect(page.getByText('Chengdu')).toBeVisible();

  await expect.poll(async () => app.stored(`scheduleData_${table(app, '我的课表')}`)).not.toBeNull();
  app.server.faults.add({ path: '/api', breakOffAfter: 0 });
  app.server.faults.add({ path: '/outside', breakOffAfter: 0 });
  await page.reload();
  await expect(classes(page)).toHaveCount(4);
  await expect(page.getByText('Week 9')).toBeVisible();
  await expect(app.dialog).toBeHidden();

  await day(page, 'Thursday, October 29').click();
  await expect(classes(page)).toHaveText([/大学英语/, /高等数学/, /音乐鉴赏/]);
  const { y } = (await day(page, 'Thursday, October 29').boundingBox())!;
  const session = await page.context().newCDPSession(page);
  // A swipe that the phone breaks off, to go back for instance, turns no week.
  const touch = (type: 'touchStart' | 'touchMove' | 'touchCancel', ...x: number[]) =>
    session.send('Input.dispatchTouchEvent', { type, touchPoints: x.map((left) => ({ x: left, y: y + 20 })) });
  await touch('touchStart', 350);
  for (const x of [250, 50]) await touch('touchMove', x);
  await touch('touchCancel');
  for (const next of ['Thursday, November 5', 'Thursday, November 12']) {
    await session.send('Input.synthesizeScrollGesture', { x: 330, y: y + 20, xDistance: -250, speed: 1600, gestureSourceType: 'touch' });
    await expect(day(page, next)).toBeChecked();
  }

  await day(page, 'Thursday, November 12').press('ArrowUp');
  await day(page, 'Thursday, November 5').press('ArrowUp');
  await day(page, 'Thursday, October 29').press('ArrowRight');
  await expect(day(page, 'Friday, October 30')).toBeFocused();
  await page.getByRole('button', { name: 'October 2026' }).click();
  await expect(page.getByRole('radio')).toHaveCount(35);
  await page.getByRole('button', { name: 'November 2026' }).click();
  await expect(day(page, 'Monday, November 30')).toBeChecked();
  // Only November has a sixth row.
  await day(page, 'Monday, November 30').press('ArrowRight');
  await day(page, 'Tuesday, December 1,').press('ArrowLeft');
  await expect(day(page, 'Monday, November 30')).toBeFocused();
});

test('an app left open overnight greets with the new day, and with what another device has changed', async ({ app, page }) => {
  const sources = JSON.stringify({ timelineTableIds: ['__current__', table(app, '辅修经济学')] });
  const store = { ...LIN.store, ...layout('weather', 'todaySchedule', 'timeline'), '@home_module_source_settings_v1': sources };
  await app.open('/', { ...LIN, store });
  await expect(page.getByText('Next', { exact: true })).toBeVisible();
  await page.clock.fastForward('10:00');
  await expect(page.getByText('Now', { exact: true })).toBeVisible();
  app.server.data.courses.find(({ courseName }) => courseName === '微观经济学')!.courseName = 'Microeconomics';
  await page.clock.fastForward('15:00:00');
  await expect(day(page, 'Wednesday, October 28')).toBeChecked();
  await expect(classes(page).first()).toContainText('大学物理');

  // Who comes back to the app later finds the weather of now. A busy machine still waits for that of the new day.
  await expect(async () => {
    await page.clock.fastForward('16:00');
    const weather = page.waitForRequest(/v1\/forecast/, { timeout: 2000 });
    await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')));
    await weather;
  }).toPass();

  // Whatever was looked at the evening before.
  await day(page, 'Saturday, October 31').click();
  await expect(page.getByRole('button', { name: /Microeconomics · 辅修经济学/ })).toBeVisible();
  await page.clock.fastForward('24:00:00');
  await expect(day(page, 'Thursday, October 29')).toBeChecked();
});

test('Home stands whatever the outside services answer, and names the city in the app’s language', async ({ app, page }) => {
  const nonsense = { loc: '30.57,104.07', city: { name: 'Chengdu' }, results: 'none', code: 0, holiday: { rest: 'soon' } };
  const body = { ...nonsense, current: { temperature_2m: 20.4, weather_code: 2 } };
  app.server.faults.add({ path: '/outside', status: 200, body });
  await app.open('/', LIN);
  await expect(page.getByText('20°')).toBeVisible();
  await expect(classes(page)).toHaveCount(4);

  // The browser speaks English, and so does the service.
  app.server.faults.clear();
  await page.evaluate(() => localStorage.setItem('@language_mode', 'zh-CN'));
  await page.reload();
  await expect(page.getByText('成都')).toBeVisible();
});

test('modules are shown, hidden and put in order, and fed from other tables; all of it is kept', async ({ app, page }) => {
  await app.open('/', LIN);
  await page.getByRole('button', { name: 'Edit' }).click();
  await page.getByRole('checkbox', { name: 'Today', exact: true }).click();
  await page.getByRole('checkbox', { name: 'Today', exact: true }).press('Alt+ArrowUp');
  await page.getByRole('checkbox', { name: 'Weather' }).hover({ position: { x: 20, y: 20 } });
  const weather = (await page.getByRole('checkbox', { name: 'Weather' }).boundingBox())!;
  await app.hold();
  await page.mouse.move(weather.x + 20, weather.y + 70, { steps: 5 });
  await page.mouse.up();

  // Both tables of the account, in the timeline only.
  await page.getByRole('checkbox', { name: '辅修经济学' }).last().click();

  await page.getByLabel('Search for a city').fill('harbin');
  app.server.faults.add({ path: '/outside', breakOffAfter: 0 });
  await page.getByRole('button', { name: 'Search' }).click();
  await expect(page.getByText('check your network')).toBeVisible();
  app.server.faults.clear();
  await page.getByRole('button', { name: 'Search' }).click();
  await page.getByRole('button', { name: 'Harbin, Heilongjiang · China' }).click();
  await page.getByRole('button', { name: 'Done' }).click();

  await page.reload();
  await expect(page.getByText('Snow')).toBeVisible();
  const heading = (name: string) => page.getByRole('heading', { name, exact: true });
  const [today, timeline] = await Promise.all([heading('Today').boundingBox(), heading('Timeline').boundingBox()]);
  expect(today!.y).toBeLessThan(timeline!.y);
  await day(page, 'Saturday, October 31').click();
  await expect(classes(page).last()).toContainText('程序设计基础 · 我的课表');
  await expect(page.getByRole('button', { name: /微观经济学 · 辅修经济学/ })).toBeVisible();

  // Both stay when the student looks at the other one.
  await page.getByRole('tab', { name: 'Schedule' }).click();
  await page.getByRole('button', { name: 'Switch Schedule' }).click();
  await page.getByRole('button', { name: '辅修经济学', exact: true }).click();
  await page.getByRole('tab', { name: 'Home' }).click();
  await expect(classes(page).last()).toContainText('程序设计基础 · 我的课表');
  await expect(page.getByRole('button', { name: /微观经济学 · 辅修经济学/ })).toBeVisible();

  // One that is deleted leaves Home as well.
  await page.getByRole('tab', { name: 'Schedule' }).click();
  await page.getByRole('button', { name: 'Switch Schedule' }).click();
  await page.getByRole('button', { name: '我的课表', exact: true }).click();
  await page.getByRole('button', { name: 'Switch Schedule' }).click();
  await page.getByRole('button', { name: 'Delete: 辅修经济学' }).click();
  await app.dialog.getByRole('button', { name: 'Delete' }).click();
  await expect(app.dialog).toBeHidden();
  await expect(page.getByRole('button', { name: 'Delete: 辅修经济学' })).toBeHidden();
  // Its button had the focus, and took it along.
  await page.keyboard.press('Escape');
  await page.getByRole('tab', { name: 'Home' }).click();
  await expect(page.getByRole('button', { name: /微观经济学/ })).toHaveCount(0);
});

test('a day whose classes are known in part says so, until the rest is there', async ({ app, page }) => {
  await app.open('/', LIN);
  await expect(classes(page)).toHaveCount(4);
  app.server.faults.add({ path: '/api/schedule/full', breakOffAfter: 0 });
  await page.getByRole('button', { name: 'Edit' }).click();
  await page.getByRole('checkbox', { name: '辅修经济学' }).last().click();
  await day(page, 'Saturday, October 31').click();
  await expect(classes(page)).toHaveCount(2);
  const retry = page.getByRole('button', { name: 'Try Again' });
  await expect(retry).toBeVisible();
  app.server.faults.clear();
  await retry.click();
  await expect(classes(page)).toHaveCount(3);
  await expect(retry).toBeHidden();
});

test('Home follows the current table, drops one that was deleted elsewhere, and forgets all when Lin signs out', async ({ app, page }) => {
  const sources = JSON.stringify({ todayScheduleTableIds: ['gone'], timelineTableIds: ['__current__', 'gone'] });
  await app.open('/', { ...LIN, store: { ...LIN.store, '@home_module_source_settings_v1': sources } });
  await expect.poll(() => app.stored('@home_module_source_settings_v1')).not.toContain('gone');

  await page.getByRole('tab', { name: 'Schedule' }).click();
  await page.getByRole('button', { name: 'Switch Schedule' }).click();
  await page.getByRole('button', { name: '辅修经济学', exact: true }).click();
  await page.getByRole('tab', { name: 'Home' }).click();
  await day(page, 'Saturday, October 31').click();
  await expect(classes(page)).toHaveText([/微观经济学/]);

  await page.evaluate(() => localStorage.setItem('token', 'ended'));
  await page.getByRole('tab', { name: 'Profile' }).click();
  await expect(page).toHaveURL(/login/);
  await app.open('/', { store: layout('todaySchedule', 'timeline') });
  await expect(page.getByRole('button', { name: 'Sign In' })).toHaveCount(1);
  await expect(classes(page)).toHaveCount(0);
});
