import type { Page } from '@playwright/test';
import { createMoment, expect, test, type App } from './app';

const LIN = { as: 'lin@example.edu', store: { 'tour_completed_schedule-first-enter-v2': 'true' } };

const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name, exact: true });

async function settings(page: Page, entry: string | RegExp) {
  await button(page, 'Schedule Settings').click();
  await page.getByRole('dialog').getByRole('button', { name: entry }).first().click();
}

/** Every kind of form around a timetable: how it is opened, changed, saved and left, and the call that saves it. */
const FORMS = [
  {
    form: 'a course',
    open: (page: Page) => button(page, 'Add Course').click(),
    async change(page: Page) {
      await page.getByRole('textbox', { name: 'Course Name' }).fill('Pottery');
      await button(page, /more time slots/).click();
    },
    changed: (page: Page) => expect(page.getByRole('textbox', { name: 'Course Name' })).toHaveValue('Pottery'),
    save: 'Save',
    leave: 'Close',
    path: '/api/schedule/courses',
  },
  {
    form: 'table settings',
    open: (page: Page) => settings(page, 'Settings'),
    change: (page: Page) => page.getByRole('textbox', { name: 'Schedule Name' }).fill('Second year'),
    changed: (page: Page) => expect(page.getByRole('textbox', { name: 'Schedule Name' })).toHaveValue('Second year'),
    save: 'Save',
    leave: 'Back',
    path: '/api/schedule/tables',
  },
  {
    form: 'period times',
    async open(page: Page) {
      await page.locator('[aria-label="Class time settings"]:not([inert] *)').first().click();
      await button(page, 'Confirm').click();
    },
    change: (page: Page) => button(page, 'Morning Periods −').click(),
    changed: (page: Page) => expect(page.getByRole('heading', { name: 'Morning Periods' }).locator('..')).toContainText('3'),
    save: 'Save and Use',
    leave: 'Back',
    path: '/api/schedule/config',
  },
  {
    form: 'a note',
    open: (page: Page) => page.locator('[aria-label^="Note"]:not([inert] *)').first().click(),
    change: (page: Page) => page.getByRole('textbox', { name: 'Note' }).fill('Bring the atlas'),
    changed: (page: Page) => expect(page.getByRole('textbox', { name: 'Note' })).toHaveValue('Bring the atlas'),
    save: 'Save',
    leave: 'Cancel',
    path: '/api/schedule/config',
  },
];

const BUSY = { success: false, message: '服务器正忙，请稍后再试' };

async function read(app: App, text: string | RegExp, answer: string) {
  await expect(app.dialog).toContainText(text);
  await app.dialog.getByRole('button', { name: answer, exact: true }).click();
  await expect(app.dialog.filter({ hasText: text })).toBeHidden();
}

for (const { form, open, change, changed, save, leave, path } of FORMS) {
  test(`${form}: left while it saves and then refused, it opens again as it was typed`, async ({ app, page }) => {
    await app.open('/schedule', LIN);
    await open(page);
    await change(page);
    const left = createMoment();
    app.server.faults.add({ path, times: 1, until: left.hasCome, status: 200, body: BUSY });
    await button(page, save).click();
    await button(page, leave).click();
    // The note stays until it is saved, and nothing more can be written that would be lost.
    if (leave === 'Cancel') await expect(page.getByRole('textbox', { name: 'Note' })).not.toBeEditable();
    else await expect(button(page, save)).toBeHidden();
    left.come();
    await read(app, BUSY.message, 'Confirm');
    await changed(page);
    await button(page, save).click();
    await expect(button(page, save)).toBeHidden();
  });

  test(`${form}: leaving asks about changes, and about nothing else`, async ({ app, page }) => {
    // As a phone's keyboard leaves it.
    app.server.data.configs[app.server.data.tables[0]._id].note += ' ';
    await app.open('/schedule', LIN);
    await open(page);
    await button(page, leave).click();
    await expect(button(page, save)).toBeHidden();

    await open(page);
    await change(page);
    if (leave === 'Back') await page.goBack();
    else await page.keyboard.press('Escape');
    await read(app, 'save your changes', 'Keep Editing');
    await changed(page);
    await button(page, leave).click();
    await read(app, 'save your changes', 'Discard');
    await expect(button(page, save)).toBeHidden();
    await expect(page).toHaveURL(/schedule$/);
    await open(page);
    await change(page);
    await button(page, leave).click();
    await read(app, 'save your changes', 'Save');
    await expect(button(page, save)).toBeHidden();
  });
}

test('a page that is saved on the way back takes nothing more that is typed', async ({ app, page }) => {
  await app.open('/schedule', LIN);
  await FORMS[1].open(page);
  await FORMS[1].change(page);
  const held = createMoment();
  app.server.faults.add({ path: FORMS[1].path, method: 'PUT', until: held.hasCome });
  await page.goBack();
  await read(app, 'save your changes', 'Save');
  // The field has the focus again once the question is gone.
  await expect(page.getByRole('textbox', { name: 'Schedule Name' })).not.toBeEditable();
  held.come();
  await read(app, 'Saved successfully', 'Confirm');
});

test('a page above a changed form is left without a question', async ({ app, page }) => {
  await app.open('/schedule', LIN);
  const { open, change, changed } = FORMS[1];
  await open(page);
  await change(page);
  await button(page, 'Class time settings').last().click();
  await expect(button(page, 'Save and Use')).toBeVisible();
  await page.goBack();
  await changed(page);
  await expect(app.dialog).toBeHidden();
  await page.goBack();
  await read(app, 'save your changes', 'Keep Editing');
  await changed(page);
});

test('what waited for the server and is refused at the next start is told, with what was written', async ({ app, page }) => {
  const { faults } = app.server;
  await app.open('/schedule', LIN);
  faults.add({ path: '/api/schedule', method: 'PUT', status: 503 });
  for (const { open, change, save } of [FORMS[3], FORMS[1]]) {
    await open(page);
    await change(page);
    // The second tap of a double tap saves nothing more, and is told nothing more.
    await button(page, save).dblclick();
    await read(app, 'saved locally', 'Confirm');
  }
  faults.clear();
  faults.add({ path: '/api/schedule', method: 'PUT', status: 200, body: BUSY });
  await page.reload();
  // The same again for whoever closes the app before they have read it.
  await expect(app.dialog).toContainText(BUSY.message);
  await page.reload();
  await read(app, 'Second year', 'Confirm');
  await read(app, 'Bring the atlas', 'Confirm');
  await expect(page.getByText('Bring the atlas')).toHaveCount(0);
});

test('a course left while the session ends opens again after signing in', async ({ app, page }) => {
  await app.allowNotifications();
  const [{ open, change, changed }] = FORMS;
  await app.open('/schedule', LIN);
  await open(page);
  await change(page);
  const left = createMoment();
  app.server.faults.add({ path: '/api/schedule/courses', times: 1, until: left.hasCome, status: 401 });
  await button(page, 'Save').click();
  await button(page, 'Close').click();
  left.come();
  await read(app, 'Session expired', 'Confirm');
  await app.signInByMail('lin@example.edu');
  await changed(page);
  await button(page, 'Save').click();
  await read(app, 'Course added', 'Confirm');
  await expect(page).toHaveURL(/schedule$/);
  expect(app.server.data.courses.filter(({ courseName }) => courseName === 'Pottery')).toHaveLength(1);
});

test('a department refused after its page was left is there again, above the page that is read by then', async ({ app, page }) => {
  await app.open('/profile', LIN);
  await page.getByRole('button', { name: /^School Info/ }).click();
  await page.getByRole('button', { name: /^Department/ }).click();
  await page.getByRole('textbox', { name: 'Department' }).fill('Astronomy');
  await page.getByRole('dialog').getByRole('button', { name: 'Confirm' }).click();
  await expect(page.getByRole('dialog')).toBeHidden();
  const left = createMoment();
  app.server.faults.add({ path: '/api/user/profile', method: 'PUT', times: 1, until: left.hasCome, status: 400, body: BUSY });
  await button(page, 'Confirm').click();
  await button(page, 'Back').click();
  await page.getByRole('button', { name: /^Settings/ }).click();
  left.come();
  await read(app, BUSY.message, 'Confirm');
  await expect(button(page, 'Department, Astronomy')).toBeVisible();
  await button(page, 'Back').click();
  await expect(page).toHaveURL(/settings/);
});

test('a form that opens again lies above the one that is filled in by then, and costs nothing of it', async ({ app, page }) => {
  const [course, table] = FORMS;
  await app.open('/schedule', LIN);
  await table.open(page);
  await table.change(page);
  const left = createMoment();
  app.server.faults.add({ path: table.path, method: 'PUT', times: 1, until: left.hasCome, status: 200, body: BUSY });
  await button(page, 'Save').click();
  await button(page, 'Back').click();
  await course.open(page);
  await course.change(page);
  left.come();
  await read(app, BUSY.message, 'Confirm');
  await table.changed(page);
  // The course's sheet takes a moment to make way.
  await expect(button(page, 'Save')).toHaveCount(1);
  await button(page, 'Save').click();
  // The course comes back once this is read, and not above it.
  await read(app, 'Saved successfully', 'Confirm');
  await course.changed(page);
});

test('display settings that the server refuses stay open', async ({ app, page }) => {
  await app.open('/schedule', LIN);
  await settings(page, 'Display Settings');
  const sheet = page.getByRole('dialog', { name: 'Display Settings' });
  await sheet.getByRole('switch', { name: /^Show Sunday/ }).click();
  app.server.faults.add({ path: '/api/schedule/config', times: 1, status: 400, body: BUSY });
  await sheet.getByRole('button', { name: 'Save' }).click();
  await read(app, BUSY.message, 'Confirm');
  await expect(sheet.getByRole('switch', { name: /^Show Sunday/ })).not.toBeChecked();
  await sheet.getByRole('button', { name: 'Save' }).click();
  await expect(sheet).toBeHidden();
});
