import type { Page } from '@playwright/test';
import { partners } from '@/server/api/partner';
import { App, createMoment, expect, test } from './app';

/** The tabs of the app lie beneath this page. */
const tab = (page: Page, name: string) => page.getByRole('tab', { name, exact: true });
const cards = (page: Page) => page.getByTestId('course-card').filter({ visible: true });

test('one student makes a code, the other types it in, and both see when they are free', async ({ app, browser }) => {
  const { page } = app;
  const other = new App(await (await browser.newContext()).newPage(), app.server);
  await app.open('/partner/schedule', { as: 'emil@example.edu' });
  await page.getByRole('button', { name: 'Link Partner' }).last().click();
  await page.getByRole('button', { name: 'Create Code' }).click();
  const code = await page.getByLabel(/^([A-Z2-9] ){5}[A-Z2-9]$/).textContent();

  await other.open('/partner/schedule', { as: 'claire@example.edu' });
  await other.page.getByRole('button', { name: 'Link Partner' }).last().click();
  const field = other.page.getByRole('textbox', { name: 'Enter Invite Code' });
  await field.fill('AAAAAA');
  await field.press('Enter');
  await expect(other.dialog).toBeVisible();
  await other.dialog.getByRole('button').click();
  await expect(other.dialog).toBeHidden();
  await field.fill(code!.toLowerCase());
  await other.page.getByRole('button', { name: 'Link', exact: true }).click();
  await other.dialog.getByRole('button').click();
  await tab(other.page, 'Free').click();
  await expect(cards(other.page).first()).toHaveAccessibleName(/^Free, /);
  // Emil has entered no classes yet: that isn't an offer to meet at any time.
  await expect(other.page.getByText('Emil: No courses')).toBeVisible();
  await expect(other.page.getByText(/^Free slots for both/)).toBeHidden();

  // Whoever made the code finds the link on closing the sheet. Claire's first class takes the hours of two of Emil's.
  await page.keyboard.press('Escape');
  await tab(page, 'Theirs').click();
  await expect(cards(page).filter({ hasText: 'Droit constitutionnel' }).first()).toBeVisible();
  await tab(page, 'Free').click();
  await expect(cards(page).filter({ has: page.getByText('Free') }).first()).toBeVisible();

  const { links } = partners(app.server.data);
  await page.getByRole('button', { name: /Unlink Partner/ }).click();
  await app.dialog.getByRole('button', { name: 'Unlink' }).click();
  await expect(page.getByText('No partner linked yet')).toBeVisible();
  await app.dialog.getByRole('button').click();

  // Linked again while this page is open, the student who wants another code learns of it.
  partners(app.server.data).links = links;
  await page.getByRole('button', { name: 'Link Partner' }).last().click();
  await page.getByRole('button', { name: 'Create Code' }).click();
  await expect(app.dialog).toContainText('already have a linked partner');
  await app.dialog.getByRole('button').click();
  await expect(tab(page, 'Theirs')).toBeVisible();
});

test('whose own code was taken while they typed in another one isn’t told that this one has worked', async ({ app, page }) => {
  const { accounts } = app.server.data;
  const idOf = (name: string) => accounts.find(({ email }) => email === `${name}@example.edu`)!._id;
  await app.open('/partner/schedule', { as: 'emil@example.edu' });
  await page.getByRole('button', { name: 'Link Partner' }).last().click();
  partners(app.server.data).links.push({ accountIds: [idOf('emil'), idOf('claire')], config: {} });
  const field = page.getByRole('textbox', { name: 'Enter Invite Code' });
  await field.fill('HUGO77');
  await field.press('Enter');
  await expect(app.dialog).toContainText('already have a linked partner');
  await app.dialog.getByRole('button').click();
  await expect(page.getByRole('button', { name: /^Claire/ })).toBeVisible();
});

test('no hour counts as free while one of the two timetables is unknown', async ({ app }) => {
  const { page } = app;
  app.server.faults.add({ path: '/api/partner/schedule', breakOffAfter: 0 });
  await app.open('/partner/schedule', { as: 'lin@example.edu' });
  await expect(cards(page).first()).toBeVisible();
  await tab(page, 'Free').click();
  await expect(page.getByRole('button', { name: 'Try Again' })).toBeVisible();
  await expect(cards(page)).toHaveCount(0);

  app.server.faults.clear();
  await page.getByRole('button', { name: 'Try Again' }).click();
  await expect(cards(page).first()).toHaveAccessibleName(/^Free, /);
});

test('whoever comes back to the page sees the partner’s classes and picture as they are by now', async ({ app, page }) => {
  const { accounts, rules } = app.server.data;
  const su = accounts.find(({ email }) => email === 'su@example.edu')!;
  const { avatar } = su;
  su.avatar = '/faces/gone.png';
  await app.open('/partner/schedule', { as: 'lin@example.edu' });
  await tab(page, 'Theirs').click();
  await expect(cards(page).filter({ hasText: '心理楼 302' }).first()).toBeVisible();
  const face = page.getByRole('button', { name: /Unlink Partner/ }).locator('img');
  await expect(face).toHaveCount(0);

  await page.getByRole('button', { name: 'Partner Schedule Settings' }).click();
  await expect(page.getByRole('textbox', { name: 'Schedule name' })).toBeVisible();
  rules.find(({ room }) => room === '心理楼 302')!.room = '心理楼 511';
  su.avatar = avatar;
  await page.goBack();
  await expect(cards(page).filter({ hasText: '心理楼 511' }).first()).toBeVisible();
  await expect(face).toHaveCount(1);
});

test('the own week waits for what was changed just before', async ({ app }) => {
  const { configs, tables } = app.server.data;
  const { _id } = tables.find(({ tableName }) => tableName === '我的课表')!;
  const [first, ...others] = configs[_id].timeNodes!;
  const unsent = { student: '', tables: { [_id]: { timeNodes: [{ ...first, startTime: '07:07' }, ...others] } } };
  const hasArrived = createMoment();
  app.server.faults.add({ path: '/api/schedule/config', method: 'PUT', until: hasArrived.hasCome });
  await app.open('/partner/schedule', { as: 'lin@example.edu', store: { scheduleUnsent: JSON.stringify(unsent) } });
  await expect(tab(app.page, 'Mine')).toBeVisible();
  hasArrived.come();
  await expect(app.page.getByText('07:07').filter({ visible: true }).first()).toBeVisible();
});

test('the look that one of the two saves is there for the other, and an unknown one is never overwritten', async ({ app }) => {
  const { page } = app;
  await app.open('/partner/schedule', { as: 'su@example.edu' });
  const settings = page.getByRole('button', { name: 'Partner Schedule Settings' });
  await expect(page.getByText('我们的一周')).toBeVisible();
  app.server.faults.add({ path: '/api/partner/config', status: 503, times: 1 });
  await settings.click();
  await page.getByRole('button', { name: 'Try Again' }).click();
  await page.getByRole('textbox', { name: 'Schedule name' }).fill('Two of us');
  await page.getByRole('button', { name: /^Free time color/ }).click();
  await page.getByRole('button', { name: 'Confirm' }).click();
  await page.getByRole('button', { name: 'Save' }).click();
  await app.dialog.getByRole('button').click();
  await expect(page.getByText('Two of us').filter({ visible: true })).toBeVisible();

  // Whoever leaves before the server has agreed sees the new look once it has.
  await settings.click();
  await page.getByRole('textbox', { name: 'Schedule name' }).fill('Us two');
  // Meanwhile the other one changes something else.
  const look = `${app.server.url}/api/partner/config`;
  const headers = { Authorization: `Bearer ${app.server.signIn('lin@example.edu')}` };
  const { data } = await (await page.request.get(look, { headers })).json();
  await page.request.put(look, { headers, data: { ...data, courseItemAlpha: 0.6 } });
  app.server.faults.add({ path: '/api/partner/config', method: 'PUT', delay: 1000 });
  await page.getByRole('button', { name: 'Save' }).click();
  await page.goBack();
  // What is saved after it doesn't undo it.
  await settings.click();
  await page.getByRole('switch', { name: 'Show Sunday' }).click();
  await page.getByRole('button', { name: 'Save' }).click();
  await app.dialog.getByRole('button').click();
  await expect(page.getByText('Us two').filter({ visible: true })).toBeVisible();

  // What the page doesn't know stays in the record; a colour that was let through is solid once it is confirmed.
  await app.open('/partner/settings', { as: 'lin@example.edu' });
  await expect(page.getByRole('textbox', { name: 'Schedule name' })).toHaveValue('Us two');
  await expect(page.getByRole('button', { name: /^Free time color, #34C759/ })).toBeVisible();
  const reply = await page.request.get(look, { headers });
  expect((await reply.json()).data).toMatchObject({ itemTextSize: 1.1, courseItemAlpha: 0.6, showSun: false });
});
