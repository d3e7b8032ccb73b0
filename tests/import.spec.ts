import type { Page } from '@playwright/test';
import { PRACTICE } from '@/server/api/schools';
import { createMoment, expect, test, type App } from './app';

const LIN = {
  as: 'lin@example.edu',
  store: { 'tour_completed_schedule-first-enter-v2': 'true', 'tour_completed_schedule-import-first-enter-v3': 'true' },
};

const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });

const accountOf = ({ server: { data } }: App) => data.accounts.find(({ email }) => email === LIN.as)!;

interface Visit {
  /** Which of the practice schools; its pages are read in a way of their own. */
  school?: keyof typeof PRACTICE;
  /** What is pressed in the school's menu. */
  shows?: RegExp;
}

/** Signs in at the school and opens the timetable there. */
async function openSchool(app: App, page: Page, { school = 'script', shows = /我的课表/ }: Visit = {}) {
  accountOf(app).school_id = PRACTICE[school]._id;
  await app.open('/schedule-import', LIN);
  const site = page.frameLocator('iframe').first();
  await site.locator('[name=account]').fill('2025001');
  await site.locator('[name=password]').fill('practice');
  // The school's notice opens by itself on the first visit.
  if (school !== 'bare') await app.dialog.getByRole('button').click();
  await site.getByRole('button', { name: /登录/ }).click();
  await site.getByRole('button', { name: shows }).click();
  await expect(site.frameLocator('iframe').frameLocator('iframe').locator('body')).toContainText('学年');
  return site;
}

/** Lets the app read the timetable at the school. */
async function readTimetable(app: App, page: Page) {
  await openSchool(app, page);
  await button(page, 'Import Schedule').click();
  await expect(preview(page)).toBeVisible();
}

const preview = (page: Page) => page.getByRole('heading', { name: 'Schedule Preview' });
/** The card that shows the reading while it runs. */
const progress = (page: Page) => page.getByRole('dialog', { name: /pars/i });

const tablesOf = (app: App) =>
  app.server.data.tables.filter(({ accountId }) => accountId === accountOf(app)._id);

const card = (page: Page, course: string) =>
  page.locator('[data-testid=course-card]:not([inert] *)').filter({ hasText: course }).first();

test('a school whose pages the server can read', async ({ app, page }) => {
  await openSchool(app, page, { school: 'html' });
  await button(page, 'Import Schedule').click();
  await expect(preview(page)).toBeVisible();
});

test('a school without a rule is read by the AI, if the student wants it', async ({ app, page }) => {
  await openSchool(app, page, { school: 'bare' });
  await button(page, 'Import Schedule').click();
  await expect(app.dialog).toContainText('Use AI to continue parsing?');
  await app.dialog.getByRole('button', { name: 'Cancel' }).click();
  await expect(app.dialog).toBeHidden();
  await expect(progress(page)).toBeHidden();

  app.server.faults.add({ path: '/api/parse/course-html', times: 1, status: 502, body: '<html>Bad Gateway</html>' });
  await button(page, 'Import Schedule').click();
  await expect(app.dialog).toContainText('Server error');
  await app.dialog.getByRole('button', { name: 'Cancel' }).click();

  await button(page, 'Import Schedule').click();
  await expect(app.dialog).toContainText('Use AI to continue parsing?');
  app.server.faults.add({ path: '/api/parse/course-html', times: 1, status: 200, body: { success: false } });
  await app.dialog.getByRole('button', { name: 'Use AI parsing' }).click();
  await expect(app.dialog).toContainText('You are on the schedule page');
  await app.dialog.getByRole('button', { name: 'Confirm' }).click();

  await button(page, 'Import Schedule').click();
  await app.dialog.getByRole('button', { name: 'Use AI parsing' }).click();
  await expect(preview(page)).toBeVisible();
});

test('a timetable that is found while another page is open is there on the way back', async ({ app, page }) => {
  await openSchool(app, page, { school: 'bare' });
  await button(page, 'Import Schedule').click();
  await app.dialog.getByRole('button', { name: 'Request school support' }).click();
  await expect(page).toHaveURL(/help-feedback/);
  await page.goBack();

  await button(page, 'Import Schedule').click();
  await expect(app.dialog).toContainText('Use AI to continue parsing?');
  app.server.faults.add({ path: '/api/parse/course-html', delay: 1500, times: 1 });
  await app.dialog.getByRole('button', { name: 'Use AI parsing' }).click();
  await expect(progress(page)).toBeVisible();
  const answer = page.waitForResponse(/course-html/);
  await page.goForward();
  await expect(page).toHaveURL(/help-feedback/);
  await expect(progress(page)).toBeHidden({ timeout: 1000 });
  await (await answer).finished();
  await page.goBack();
  await expect(preview(page)).toBeVisible();
});

test('the school’s script asks which term it should read', async ({ app, page }) => {
  const site = await openSchool(app, page, { shows: /All terms/ });
  const question = page.getByRole('dialog', { name: '要导入哪个学期？' });
  // No page may ask in the app's name by itself, for a password for instance.
  await site.locator('body').evaluate(() => {
    const data = { requestId: 'own', kind: 'prompt', options: { title: 'Password' } };
    (window as any).ReactNativeWebView.postMessage(JSON.stringify({ type: 'scriptInteractionRequest', data }));
  });
  await expect(page.getByRole('dialog', { name: 'Password' })).toBeHidden();
  await button(page, 'Import Schedule').click();
  await question.getByRole('button', { name: 'Cancel' }).click();
  await expect(question).toBeHidden();
  await expect(progress(page)).toBeHidden();
  await expect(app.dialog).toBeHidden();

  await button(page, 'Import Schedule').click();
  await question.getByRole('radio').nth(1).click();
  await question.getByRole('button', { name: 'Confirm' }).click();
  await expect(preview(page)).toBeVisible();
  await expect(page.getByText('操作系统').first()).toBeVisible();
  await expect(page.getByText('软件工程')).toBeHidden();
});

test('every way that fails ends in a sentence, on the same page', async ({ app, page }) => {
  const { faults } = app.server;
  await openSchool(app, page, { school: 'html', shows: /Next term/ });
  const failures: [sentence: string, fault?: Parameters<typeof faults.add>[0]][] = [
    ['You are on the schedule page'],
    ['次数已达上限', { path: '/api/parse-rules', status: 429, body: { message: '规则查询次数已达上限' } }],
    ['上限', { path: '/api/parse-rules', status: 200, body: { success: false, message: '今日已达上限' } }],
    ['Too many requests', { path: '/api/parse-rules', status: 200, body: { success: false, message: '请求过于频繁，请稍后再试' } }],
    ['check your network', { path: '/api/parse/course-html', breakOffAfter: 60 }],
  ];
  for (const [sentence, fault] of failures) {
    if (fault) faults.add(fault);
    await button(page, 'Import Schedule').click();
    await expect(app.dialog).toContainText(sentence);
    await expect(progress(page)).toBeHidden();
    await app.dialog.getByRole('button').click();
    await expect(app.dialog).toBeHidden();
    faults.clear();
  }

  // A page of the school that speaks the app's language badly.
  await page.frameLocator('iframe').first().locator('body').evaluate(() => {
    const school = window as any;
    school.extractHTML = (_: unknown, attempt: number) =>
      school.ReactNativeWebView.postMessage(JSON.stringify({ type: 'htmlExtracted', attempt, data: { iframes: 3 } }));
  });
  await button(page, 'Import Schedule').click();
  await expect(app.dialog).toContainText('Failed to parse schedule data');
  await app.dialog.getByRole('button', { name: 'Confirm' }).click();

  faults.add({ path: '/api/parse-rules', status: 426, body: { message: 'This school needs a newer app' } });
  await button(page, 'Import Schedule').click();
  await expect(app.dialog).toContainText('needs a newer app');
  await app.dialog.getByRole('button', { name: 'Cancel' }).click();
  await expect(page).not.toHaveURL(/schedule-import/);
});

test('the school’s notice doesn’t follow a student who has left', async ({ app, page }) => {
  app.server.faults.add({ path: '/api/parse-rules', delay: 1500 });
  const told = page.waitForResponse(/parse-rules/);
  await app.open('/schedule-import', LIN);
  await expect(page.frameLocator('iframe').first().locator('[name=account]')).toBeVisible();
  await button(page, 'Close').click();
  await expect(page).not.toHaveURL(/import/);
  await told;
  await page.waitForTimeout(500);
  await expect(app.dialog).toBeHidden();
});

test('a script’s result that the server refuses makes way for the page itself', async ({ app, page }) => {
  await openSchool(app, page);
  app.server.faults.add({ path: '/api/parse/course-html', times: 1, status: 200, body: { success: false, message: 'Odd' } });
  await button(page, 'Import Schedule').click();
  // This school draws its timetable, so that the page itself says nothing.
  await expect(app.dialog).toContainText('You are on the schedule page');
});

test('what a student types as an address may be none; the school’s page waits when a session ends', async ({ app, page }) => {
  await openSchool(app, page, { school: 'html' });
  await button(page, 'Enter URL').click();
  await app.dialog.getByRole('textbox').fill('202.115.1.256');
  await app.dialog.getByRole('button', { name: 'Confirm' }).click();
  await expect(page.getByRole('heading', { name: 'Page Load Failed' })).toBeVisible();

  await page.reload();
  const site = page.frameLocator('iframe').first();
  await expect(site.locator('h1')).toBeVisible();
  app.server.faults.add({ path: '/api/parse', status: 401, body: { success: false } });
  await button(page, 'Import Schedule').click();
  await expect(app.dialog).toContainText(/expired/i);
  await app.dialog.getByRole('button').click();
  await expect(page).toHaveURL(/login/);
  await expect(progress(page)).toBeHidden();
  await page.goBack();
  await expect(site.locator('h1')).toBeVisible();
});

for (const [student, path, question] of [
  ['lin', '/api/schools'],
  ['mumu', '/api/user/profile', 'select a school'],
]) {
  test(`an address that ${student} types while the school is looked up stays open`, async ({ app, page }) => {
    accountOf(app).school_id = PRACTICE.script._id;
    app.server.faults.add({ path, delay: 1500 });
    const told = page.waitForResponse((response) => response.url().includes(path));
    await app.open('/schedule-import', { ...LIN, as: `${student}@example.edu` });
    const address = `${app.server.url}/practice-school/html/login`;
    await button(page, 'Enter URL').click();
    await app.dialog.getByRole('textbox').fill(address);
    await app.dialog.getByRole('button', { name: 'Confirm' }).click();
    await told;
    if (question) {
      await expect(app.dialog).toContainText(question);
      await app.dialog.getByRole('button', { name: 'Cancel' }).click();
    }
    await page.waitForTimeout(300);
    await expect(page.locator('iframe')).toHaveAttribute('src', address);
  });
}

test.describe('a slow server', () => {
  test.use({ pace: 800 });

  test('two taps read the school once; a cancelled reading leaves nothing behind', async ({ app, page }) => {
    await openSchool(app, page);
    const readings: string[] = [];
    page.on('request', (request) => request.url().includes('/api/parse/') && readings.push(request.url()));
    const ended = page.waitForEvent('requestfinished', (request) => request.url().includes('/api/parse/'));
    await button(page, 'Import Schedule').dblclick();
    await expect(progress(page)).toContainText('操作系统');
    await progress(page).getByRole('button', { name: 'Cancel' }).click();
    await ended;
    // The preview would follow a moment later.
    await page.waitForTimeout(300);
    await expect(progress(page)).toBeHidden();
    await expect(app.dialog).toBeHidden();
    await expect(button(page, 'Import Schedule')).toBeEnabled();
    expect(new URL(page.url()).pathname).toBe('/schedule-import');
    expect(readings).toHaveLength(1);
  });
});

test('grades are confirmed before they are saved', async ({ app, page }) => {
  const grades = { courses: [{ courseName: 'Algebra', term: { name: 'Spring' } }], warnings: ['One'] };
  const { faults } = app.server;
  faults.add({ path: '/api/parse/grade-html', times: 1, status: 200, body: { success: false, message: 'No grades' } });
  faults.add({ path: '/api/parse/grade-html', status: 200, body: { success: true, data: grades } });
  faults.add({ path: '/api/grades/import', status: 200, body: { success: true, data: { records: [{ _id: 'g1' }] } } });
  await openSchool(app, page, { school: 'html' });
  await page.goto(`${app.server.url}/schedule-import?mode=grade`);
  await expect(page.frameLocator('iframe').first().locator('h1')).toBeVisible();
  await app.dialog.getByRole('button').click();

  await button(page, 'Parse Grades').click();
  await expect(app.dialog).toContainText('No grades');
  await app.dialog.getByRole('button', { name: 'Confirm' }).click();
  await button(page, 'Parse Grades').click();
  await expect(app.dialog).toContainText('Term: Spring');
  await app.dialog.getByRole('button', { name: 'Save and View' }).click();
  await expect(page).toHaveURL(/\/grades\?recordId=g1/);
});

test('a refused import comes back to a student who has left; saved at last, it is one new table with this week’s classes', async ({
  app,
  page,
}) => {
  await readTimetable(app, page);
  await page.getByRole('textbox', { name: 'Schedule Name' }).fill('From school');

  const refusal = { status: 200, body: { success: false, message: 'Full' } };
  const left = createMoment();
  app.server.faults.add({ path: '/api/parse/save', times: 1, until: left.hasCome, ...refusal });
  await button(page, 'Save').click();
  await expect(button(page, 'Saving...')).toBeVisible();
  await page.goBack();
  await expect(preview(page)).toBeHidden();
  left.come();
  await expect(app.dialog).toContainText('Full');
  await app.dialog.getByRole('button').click();
  await expect(app.dialog).toBeHidden();

  app.server.faults.add({ path: '/api/parse/save', delay: 500 });
  await button(page, 'Save').dblclick();
  await expect(app.dialog).toContainText('Schedule imported successfully');
  await app.dialog.getByRole('button').click();
  await expect(card(page, '操作系统')).toBeInViewport();
  expect(new URL(page.url()).pathname).toBe('/schedule');
  expect(tablesOf(app).map(({ tableName }) => tableName)).toEqual(['我的课表', '辅修经济学', 'From school']);
});

for (const place of ['at the timetable', 'at a page above the preview']) {
  test(`an import that is saved while its student is ${place} is told, and there once`, async ({ app, page }) => {
    await readTimetable(app, page);
    const left = createMoment();
    app.server.faults.add({ path: '/api/parse/save', until: left.hasCome });
    await button(page, 'Save').click();
    await expect(button(page, 'Saving...')).toBeVisible();
    if (place === 'at the timetable') {
      await page.goBack();
      await button(page, 'Close').click();
      await page.getByRole('tab', { name: 'Schedule' }).click();
      await expect(card(page, '高等数学')).toBeVisible();
      left.come();
    } else {
      await page.evaluate(() => void (location.hash = encodeURIComponent('vuq://schedule-settings')));
      // It has looked for the table that was shown until now.
      await expect.poll(() => app.stored('currentTableId')).toBeTruthy();
      const saved = page.waitForResponse(/parse\/save/);
      left.come();
      await (await saved).finished();
      await button(page, 'Back').click();
    }
    await expect(app.dialog).toContainText('imported 9 courses');
    await app.dialog.getByRole('button').click();
    await expect(card(page, '操作系统')).toBeInViewport();
    expect(tablesOf(app)).toHaveLength(3);
  });
}

test('a term whose start nobody knows is asked for by its week', async ({
  app,
  page,
}) => {
  const site = await openSchool(app, page, { school: 'html' });
  const timetable = site.frameLocator('iframe').frameLocator('iframe');
  await timetable.getByText('开学日期').evaluate((line) => line.remove());

  await button(page, 'Import Schedule').click();
  await button(page, 'Save').dblclick();
  await button(page, 'Cancel').click();
  await expect(page.getByRole('spinbutton')).toBeHidden();
  await button(page, 'Save').click();
  await page.getByRole('spinbutton').press('ArrowDown');
  await button(page, 'Confirm').click();
  await expect(app.dialog).toContainText('Schedule imported successfully');
  // As the phone's back button does: the preview would offer to save the same timetable once more.
  await page.keyboard.press('Escape');
  await expect(page.getByRole('button', { name: 'Week 2, Select Week' })).toBeVisible();
  expect(tablesOf(app)).toHaveLength(3);
});

test('an import takes the place of an older timetable', async ({ app, page }) => {
  await readTimetable(app, page);
  await page.getByRole('radio', { name: 'Overwrite Schedule' }).click();
  await page.getByRole('button', { name: /^Target Schedule/ }).click();
  await page.getByRole('radio', { name: '辅修经济学' }).click();
  await button(page, 'Confirm').click();
  await expect(page.getByRole('textbox', { name: 'Schedule Name' })).toHaveValue('辅修经济学');

  await button(page, 'Save').click();
  await expect(app.dialog).toContainText('“辅修经济学”');
  await app.dialog.getByRole('button', { name: 'Overwrite' }).click();
  await expect(app.dialog).toContainText('Schedule imported successfully');
  // The line breaks while the student still reads that.
  const { _id } = tablesOf(app).find(({ tableName }) => tableName === '辅修经济学')!;
  await expect.poll(() => app.stored(`scheduleData_${_id}`)).toContain('操作系统');
  app.server.faults.add({ path: '/api', breakOffAfter: 0 });
  await app.dialog.getByRole('button', { name: 'Confirm' }).click();
  await expect(card(page, '操作系统')).toBeInViewport();
  await expect(card(page, '微观经济学')).toHaveCount(0);
  expect(tablesOf(app)).toHaveLength(2);
});
