import type { Page } from '@playwright/test';
import { App, createMoment, expect, test } from './app';

const LIN = 'lin@example.edu';
const store = { 'tour_completed_schedule-first-enter-v2': 'true' };

/** The server ends all sessions; the next thing that the student does finds out. */
function endSessions({ server }: App) {
  // The app asks for this by itself, and would find out before.
  server.faults.add({ path: '/api/user/notifications/unread-count', status: 503 });
  server.data.sessions = {};
}

/** Reads why the app has led to the sign-in page, and signs in there. */
async function signInAgain(app: App, page: Page, email = LIN) {
  await expect(app.dialog).toContainText('Session expired');
  await app.dialog.getByRole('button').click();
  await expect(app.dialog).toBeHidden();
  await app.signInByMail(email);
  await expect(page.getByLabel('Enter your email')).toBeHidden();
}

/** Signs out in the settings. */
async function signOut(page: Page) {
  await page.getByRole('button', { name: 'Sign Out' }).click();
  await page.getByRole('alertdialog').getByRole('button', { name: 'Sign Out' }).click();
}

test.beforeEach(({ app }) => app.allowNotifications());

test('a session that ends while a course is saved costs a sign-in, and nothing that was typed', async ({ app, page }) => {
  await app.open('/schedule', { as: LIN, store });
  await page.getByRole('button', { name: 'Add Course' }).click();
  await page.getByRole('textbox', { name: 'Course Name' }).fill('Pottery');
  await page.getByRole('button', { name: /more time slots/ }).click();
  endSessions(app);
  await page.getByRole('button', { name: 'Save' }).click();
  await signInAgain(app, page);
  await expect(page.getByRole('textbox', { name: 'Course Name' })).toHaveValue('Pottery');
  await page.getByRole('button', { name: 'Save' }).click();
  await expect(app.dialog).toContainText('Course added');
  expect(app.server.data.courses.filter(({ courseName }) => courseName === 'Pottery')).toHaveLength(1);
});

test('a note that was saved when the session ended arrives after signing in again', async ({ app, page }) => {
  await app.open('/schedule', { as: LIN, store });
  await page.locator('[aria-label^="Note"]:not([inert] *)').first().click();
  await page.getByRole('textbox', { name: 'Note' }).fill('Bring the lab coat');
  endSessions(app);
  await page.getByRole('button', { name: 'Save' }).click();
  await signInAgain(app, page);
  await expect(page.getByText('Bring the lab coat').first()).toBeAttached();
  await expect.poll(() => Object.values(app.server.data.configs).some(({ note }) => note === 'Bring the lab coat')).toBe(true);
});

test('another student who signs in then finds nothing of it', async ({ app, page }) => {
  await app.open('/schedule', { as: LIN, store });
  await page.getByRole('button', { name: 'Add Course', exact: true }).click();
  await page.getByRole('textbox', { name: 'Course Name' }).fill('Pottery');
  await page.getByRole('button', { name: /more time slots/ }).click();
  endSessions(app);
  await page.getByRole('button', { name: 'Save' }).click();
  await signInAgain(app, page, 'claire@example.edu');
  await page.getByRole('tab', { name: 'Schedule' }).click();
  await expect(page.getByRole('button', { name: /^Droit constitutionnel/ }).first()).toBeAttached();
  await expect(page.getByRole('textbox', { name: 'Course Name' })).toHaveCount(0);
});

test('a list that only finds out when it is opened says so, too', async ({ app, page }) => {
  await app.open('/schedule', { as: LIN, store });
  await expect(page.getByRole('button', { name: /^高等数学/ }).first()).toBeAttached();
  endSessions(app);
  await page.getByRole('button', { name: 'Switch Schedule' }).click();
  await expect(app.dialog).toContainText('Session expired');
});

test('a document and a post outlive the end of a session, too', async ({ app, page }) => {
  await app.open('/document-upload', { as: LIN });
  const chooser = page.waitForEvent('filechooser');
  await page.getByRole('button', { name: 'Tap to select a file' }).click();
  await (await chooser).setFiles({ name: 'Notes.pdf', mimeType: 'application/pdf', buffer: Buffer.from('%PDF notes') });
  await page.getByRole('textbox', { name: 'Description' }).fill('Two pages for the exam');
  await page.getByRole('textbox', { name: 'Category' }).fill('notes');
  endSessions(app);
  await page.getByRole('button', { name: 'Submit for Review' }).click();
  await signInAgain(app, page);
  await expect(page.getByRole('textbox', { name: 'Description' })).toHaveValue('Two pages for the exam');
  await page.getByRole('button', { name: 'Submit for Review' }).click();
  await expect(app.dialog).toContainText('published after review');

  await app.open('/community-compose');
  const text = page.getByRole('textbox', { name: 'What would you like to share?' });
  await text.fill('Who joins me for a ride?');
  endSessions(app);
  await page.getByRole('button', { name: 'Publish' }).click();
  await signInAgain(app, page);
  await expect(text).toHaveValue('Who joins me for a ride?');
  await page.getByRole('button', { name: 'Publish' }).click();
  await expect(page).not.toHaveURL(/compose/);
});

test('a new student who signs in after another one’s session has ended finds nothing of it', async ({ app, page }) => {
  await app.open('/help-feedback', { as: LIN });
  await page.getByRole('textbox').first().fill('My secret');
  endSessions(app);
  await page.getByRole('button', { name: 'Send Feedback' }).click();
  await signInAgain(app, page, 'fresh@example.edu');
  await expect(page).toHaveURL(/profile-complete/);
  // Not below the questions for a new account, either.
  await expect(page.getByRole('textbox', { includeHidden: true })).toHaveCount(0);
});

test('nor does one who signs in by the link of a document', async ({ app, page }) => {
  await app.open('/help-feedback', { as: LIN });
  await page.getByRole('textbox').first().fill('My secret');
  endSessions(app);
  await page.getByRole('button', { name: 'Send Feedback' }).click();
  await app.dialog.getByRole('button').click();
  const { documents } = app.server.data.areas.documents as { documents: { _id: string; schoolId: string }[] };
  const link = `vuq://document-detail?id=${documents.find(({ schoolId }) => !schoolId)!._id}&token=${app.server.signIn('claire@example.edu')}`;
  await page.evaluate((hash) => void (location.hash = hash), encodeURIComponent(link));
  await app.dialog.getByRole('button', { name: 'Sign In' }).click();
  await expect(page).toHaveURL(/document-detail/);
  expect(await page.getByRole('textbox', { includeHidden: true }).evaluateAll((all) => all.map((one) => (one as HTMLInputElement).value))).not.toContain('My secret');
});

test('a document that arrives after its student has signed out is theirs, and the next one hears nothing of it', async ({ app, page }) => {
  const { documents } = app.server.data.areas.documents as { documents: { _id: string; title: string }[] };
  const { _id: id } = documents.find(({ title }) => title.startsWith('宏观经济学'))!;
  const { come: send, hasCome: isSent } = createMoment();
  await page.route(/document-files/, (route) => isSent.then(() => route.continue()));
  await app.open(`/document-detail?id=${id}`, { as: LIN });
  await page.getByRole('button', { name: 'Download', exact: true }).click();
  await app.dialog.getByRole('button', { name: 'Confirm' }).click();
  await expect(page.getByRole('button', { name: 'Downloading...' })).toBeDisabled();
  await page.getByRole('button', { name: 'Back' }).click();
  await page.getByRole('tab', { name: 'Profile' }).click();
  await page.getByRole('button', { name: /^Settings/ }).click();
  await signOut(page);
  await app.signInByMail('claire@example.edu');
  await expect(page.getByLabel('Enter your email')).toBeHidden();
  send();
  const lin = app.server.data.accounts.find(({ email }) => email === LIN)!;
  await expect.poll(() => app.stored('@download_records')).toContain(`"student":"${lin._id}"`);
  await page.getByRole('tab', { name: 'Schedule' }).click();
  await expect(page.getByRole('button', { name: /^Droit constitutionnel/ }).first()).toBeAttached();
  await expect(app.dialog).toHaveCount(0);
});

test('what is refused after its student has signed out is told to nobody else', async ({ app, page }) => {
  const { come: refuse, hasCome: isRefused } = createMoment();
  await page.route(/api\/feedback/, async (route) => {
    if (route.request().method() !== 'POST') return route.fallback();
    await isRefused;
    await route.fulfill({ json: { success: false, message: 'Too busy' } });
  });
  await app.open('/help-feedback', { as: LIN, store });
  await page.getByRole('textbox', { name: 'Your Feedback', exact: true }).fill('My secret');
  await page.getByRole('button', { name: 'Send Feedback', exact: true }).click();
  await page.getByRole('button', { name: 'Back' }).first().click();
  await page.getByRole('tab', { name: 'Profile' }).click();
  await page.getByRole('button', { name: /^Settings/ }).click();
  await signOut(page);
  await app.signInByMail('claire@example.edu');
  await expect(page.getByLabel('Enter your email')).toBeHidden();
  const answer = page.waitForResponse((response) => /api\/feedback/.test(response.url()) && response.request().method() === 'POST');
  refuse();
  await answer;
  await page.getByRole('tab', { name: 'Schedule' }).click();
  await expect(page.getByRole('button', { name: /^Droit constitutionnel/ }).first()).toBeAttached();
  await expect(app.dialog).toHaveCount(0);
});

test('signing out in one window leaves nothing of the student open in another', async ({ app, page }) => {
  await app.open('/community-compose', { as: LIN, store });
  await page.getByRole('textbox', { name: 'What would you like to share?' }).fill('My secret');
  const second = await page.context().newPage();
  await second.goto(`${app.server.url}/settings`);
  await signOut(second);
  await expect(page.getByRole('tab', { name: 'Home' })).toBeVisible();
  await expect(page.getByRole('textbox', { includeHidden: true })).toHaveCount(0);
});

test('nor does a timetable stay that comes to the other one later, before a slow line has let it begin anew', async ({ app, page }) => {
  await app.open('/schedule', { as: LIN, store });
  const card = page.getByRole('button', { name: /^高等数学/ }).first();
  await expect(card).toBeAttached();
  const { come: ask, hasCome: isAsked } = createMoment();
  const { come: answer, hasCome: isAnswered } = createMoment();
  await page.route(/schedule\/full/, async (route) => {
    ask();
    await isAnswered;
    await route.continue();
  });
  await page.route(`${app.server.url}/`, () => {});
  await page.reload();
  await isAsked;
  await expect(card).toBeAttached();
  // Asked for now: a page that is about to be another one answers nothing more.
  const isGone = card.evaluate((seen) => new Promise<void>((gone) => setInterval(() => seen.isConnected || gone(), 100)));
  const second = await page.context().newPage();
  await second.goto(`${app.server.url}/settings`);
  await signOut(second);
  await expect(second).toHaveURL(/login/);
  await isGone;
  const timetable = page.waitForEvent('requestfinished', (request) => request.url().includes('schedule/full'));
  answer();
  await timetable;
  await second.reload();
  await expect(second.getByRole('checkbox')).toBeVisible();
  expect(await second.evaluate(() => Object.keys(localStorage).join())).not.toContain('scheduleData_');
});

test('a page that the browser brings back whole, as its Back button does, keeps what was typed, but not for who has signed out', async ({ app, page }) => {
  await app.open('/community-compose', { as: LIN, store });
  const text = page.getByRole('textbox', { name: 'What would you like to share?' });
  await text.fill('My secret');
  const comeBack = (meanwhile?: 'signed out') =>
    page.evaluate((isOver) => {
      dispatchEvent(new PageTransitionEvent('pagehide', { persisted: true }));
      if (isOver) localStorage.clear();
      dispatchEvent(new PageTransitionEvent('pageshow', { persisted: true }));
    }, meanwhile);
  await comeBack();
  // Long enough for the page to load anew.
  await page.evaluate(() => new Promise((rested) => setTimeout(rested, 500)));
  await expect(text).toHaveValue('My secret');
  await comeBack('signed out');
  await expect(text).toHaveCount(0);
});

test('what a student had typed when their session ran out isn’t there for another one who signs in in a new window', async ({ app, page }) => {
  await app.open('/community-compose', { as: LIN, store });
  await page.getByRole('textbox', { name: 'What would you like to share?' }).fill('My secret');
  endSessions(app);
  await page.getByRole('button', { name: 'Publish' }).click();
  await expect(app.dialog).toContainText('Session expired');
  const second = await page.context().newPage();
  await second.goto(`${app.server.url}/login`);
  await new App(second, app.server).signInByMail('claire@example.edu');
  await expect(page.getByRole('tab', { name: 'Home' })).toBeVisible();
  await expect(page.getByRole('textbox', { includeHidden: true })).toHaveCount(0);
});

test('a guest who signs in in one window finds their timetable and profile in the others', async ({ app, page }) => {
  await app.open('/schedule', { store });
  await expect(page.getByRole('button', { name: 'Sign In' })).toBeVisible();
  const third = await page.context().newPage();
  await third.goto(`${app.server.url}/profile`);
  await expect(third.getByText('Please login first')).toBeVisible();
  const second = await page.context().newPage();
  await new App(second, app.server).open('/login');
  await new App(second, app.server).signInByMail(LIN);
  await expect(page.getByRole('button', { name: /^高等数学/ }).first()).toBeAttached();
  await expect(third.getByText('林晓')).toBeVisible();
});
