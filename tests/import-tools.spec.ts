import type { Page } from '@playwright/test';
import { PRACTICE } from '@/server/api/schools';
import { createMoment, expect, test, type App } from './app';

const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });

/** Signs in at the practice school, which has this one rule. */
async function openSchool(app: App, page: Page, path: string, code_body = '') {
  const rule = { success: true, data: { type: 'js_inject', code_body } };
  app.server.faults.add({ path: '/api/parse-rules/by-school', status: 200, body: rule });
  app.server.data.accounts.find(({ email }) => email === 'lin@example.edu')!.school_id = PRACTICE.script._id;
  const store = { 'tour_completed_schedule-import-first-enter-v3': 'true' };
  await app.open(path, { as: 'lin@example.edu', store });
  const site = page.frameLocator('iframe').first();
  await site.locator('[name=account]').fill('2025001');
  await site.locator('[name=password]').fill('practice');
  await site.getByRole('button', { name: /登录/ }).click();
  await expect(site.getByRole('button', { name: /Grades/ })).toBeVisible();
}

test('a rule is tried on the open page, in both ways, and its result used', async ({ app, page }) => {
  await openSchool(app, page, '/schedule-import');
  await button(page, 'Help').hover();
  await app.hold(900);
  await page.mouse.up();
  const code = page.getByRole('textbox', { name: 'Please enter your parse code' });
  await code.fill('throw new Error(document.title)');
  await page.getByRole('radio', { name: 'JS Inject' }).click();
  await button(page, 'Run').click();
  await expect(page.getByText(/Parsing failed: .+练习教务系统/)).toBeVisible();

  await page.getByRole('radio', { name: 'HTML Parse' }).click();
  const name = 'html.includes("练习") && "</script><!--Algebra"';
  await code.fill(`return { scheduleConfig: {}, courses: [{ courseName: ${name}, day: 1 }] }`);
  await button(page, 'Run').click();
  const found = page.getByText('Parsed successfully, 1 course', { exact: true });
  await expect(found).toBeVisible();
  // Another code has to find it by itself.
  await code.press('End');
  await code.pressSequentially(' ');
  await expect(found).toBeHidden();
  await button(page, 'Run').click();
  await button(page, 'Use Result').click();
  await expect(page.getByRole('heading', { name: 'Schedule Preview' })).toBeVisible();
  await expect(page.getByText('</script><!--Algebra', { exact: true })).toBeVisible();
});

test('a grade rule learns what the university’s student service knows, also while another page is open', async ({ app, page }) => {
  const code_body = `ScheduleImportUI.getVadiAcademicOverview().then(({ rankings, studies }) =>
    ScheduleImportUI.alert({ title: rankings.majorRank + ' in ' + studies.major }))`;
  await openSchool(app, page, '/schedule-import?mode=grade', code_body);
  const left = createMoment();
  app.server.faults.add({ path: '/practice-school/xsfw/sys/jbxxapp', until: left.hasCome });
  const asked = page.waitForRequest(/jbxxapp.modules/);
  await button(page, 'Parse Grades').click();
  await asked;
  await page.evaluate(() => void (location.hash = encodeURIComponent('vuq://schedule-settings')));
  await expect(page.getByRole('textbox', { name: 'Schedule Name' })).toHaveValue('我的课表');
  left.come();
  await page.goBack();
  await expect(page.getByRole('dialog', { name: '31 in 计算机科学与技术' })).toBeVisible();
});
