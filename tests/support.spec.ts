import { join } from 'node:path';
import settings from '@/profiles/development.json';
import { debugPasswordOf } from '@/utils/support/debug-password';
import { createMoment, expect, test } from './app';

const LIN = 'lin@example.edu';
const PHOTO = join(__dirname, '..', 'assets', 'icons', 'start.png');

test('a problem reaches support with its screenshots; a refusal keeps every word, and the other forms stay', async ({ app, page }) => {
  await app.open('/help-feedback?type=adaptation', { as: LIN });
  await page.getByRole('textbox', { name: 'School', exact: true }).fill('Nordhaven');
  await page.getByRole('tab', { name: 'Feedback' }).click();
  const problem = page.getByLabel('Your Feedback');
  await problem.fill('The bell rings twice');

  const send = page.getByRole('button', { name: 'Send Feedback' });
  app.server.faults.add({ path: '/storage', times: 1, status: 403 });
  const choose = async (...files: string[]) => {
    const picker = page.waitForEvent('filechooser');
    await page.getByRole('button', { name: 'Add Image' }).click();
    await (await picker).setFiles(files);
  };
  // A file that is no picture has nothing to do with permissions.
  await choose(__filename);
  await expect(app.dialog).toContainText('Failed to select image');
  await app.dialog.getByRole('button').click();
  await choose(PHOTO, PHOTO);
  await expect(page.getByText('Upload failed')).toHaveCount(1);
  await expect(send).toBeEnabled();

  app.server.faults.add({ path: '/api/feedback', method: 'POST', times: 1, status: 400, body: { success: false, message: 'Too busy' } });
  await send.click();
  await expect(app.dialog).toContainText('Too busy');
  await app.dialog.getByRole('button').click();
  await expect(problem).toHaveValue('The bell rings twice');

  await send.dblclick();
  await expect(app.dialog).toContainText('Sent');
  await app.dialog.getByRole('button').click();
  await expect(problem).toHaveValue('');
  const sent = page.getByRole('button', { name: 'Pending, The bell rings twice' });
  await expect(sent).toHaveCount(1);
  await sent.click();
  await expect(page.getByRole('img', { name: 'Screenshots 1' })).toBeVisible();
  await expect(page.getByRole('img', { name: 'Screenshots 2' })).toBeHidden();
  await page.getByRole('button', { name: 'Close' }).click();
  await page.getByRole('tab', { name: 'School' }).click();
  await expect(page.getByRole('textbox', { name: 'School', exact: true })).toHaveValue('Nordhaven');
});

test('a school’s system needs an address that can exist; what is typed while the request is sent stays', async ({ app, page }) => {
  await app.open('/help-feedback?type=adaptation', { as: LIN });
  const field = (name: string) => page.getByRole('textbox', { name, exact: true });
  await field('School').fill('Nordhaven');
  await field('School System Address').fill('jw nordhaven.example');
  await field('Username').fill('lin7');
  await field('Password').fill('hunter2');
  const send = page.getByRole('button', { name: 'Request School Support' });
  await send.click();
  await expect(app.dialog).toContainText('valid');
  await app.dialog.getByRole('button').click();

  await field('School System Address').fill('jw.nordhaven.example:8080');
  app.server.faults.add({ path: '/api/feedback', method: 'POST', times: 1, delay: 1000 });
  await send.click();
  await field('Note').fill('Only on campus');
  await expect(app.dialog).toContainText('Sent');
  await app.dialog.getByRole('button').click();
  await expect(field('Password')).toHaveValue('');
  await expect(field('Note')).toHaveValue('Only on campus');
});

test('an answer goes to the ticket that is on the screen, however slow the others are', async ({ app, page }) => {
  await app.open('/help-feedback', { as: LIN });
  const closed = page.getByRole('button', { name: /^Completed/ });
  const { come: letThrough, hasCome: held } = createMoment();
  const detail = /\/api\/feedback\/\w{24}/;
  await page.route(detail, (route) => held.then(() => route.continue()), { times: 1 });
  await closed.click();
  await page.getByRole('button', { name: 'Close' }).click();
  await page.getByRole('button', { name: /^In Progress/ }).click();
  await expect(page.getByText('明白了！')).toBeInViewport();
  const late = page.waitForResponse(detail);
  letThrough();
  await late;

  const reply = page.getByLabel('Reply', { exact: true });
  app.server.faults.add({ path: '/api/feedback/', method: 'POST', times: 1, status: 503 });
  await reply.fill('It works now');
  // Closing the ticket keeps what is typed, and going back asks about it.
  await page.getByRole('button', { name: 'Close' }).click();
  await page.getByRole('button', { name: 'Back', exact: true }).click();
  await app.dialog.getByRole('button', { name: 'Keep Editing' }).click();
  await page.getByRole('button', { name: /^In Progress/ }).click();
  await page.getByRole('button', { name: 'Send Reply' }).click();
  await app.dialog.getByRole('button').click();
  await expect(reply).toHaveValue('It works now');
  await page.getByRole('button', { name: 'Send Reply' }).click();
  await expect(app.dialog).toContainText('Reply sent');
  await app.dialog.getByRole('button').click();
  await expect(page.getByText('It works now')).toBeInViewport();
  await expect(page.getByText('明白了！')).toBeVisible();

  // Support closes it while the student goes on writing.
  await reply.fill('One more thing');
  const { tickets } = app.server.data.areas.feedback as { tickets: { status: string }[] };
  tickets.forEach((ticket) => (ticket.status = 'closed'));
  await page.getByRole('button', { name: 'Send Reply' }).click();
  await app.dialog.getByRole('button').click();
  await expect(page.getByRole('button', { name: 'Ticket closed' })).toBeDisabled();
  // The words can be taken along into another one.
  await expect(reply).toHaveValue('One more thing');
  await expect(reply).toBeEditable();
});

test('leaving while one form is sent asks about the others', async ({ app, page }) => {
  await app.open('/profile', { as: LIN });
  await page.getByRole('button', { name: /^Settings/ }).click();
  await page.getByRole('button', { name: /^Submit a Tool/ }).click();
  await page.getByRole('textbox').first().fill('Clock');
  await page.getByRole('tab', { name: 'Feedback' }).click();
  await page.getByRole('textbox', { name: 'Your Feedback' }).fill('It crashes');
  const { come: answer, hasCome: answered } = createMoment();
  app.server.faults.add({ path: '/api/feedback', method: 'POST', until: answered });
  await page.getByRole('button', { name: 'Send Feedback' }).click();
  await page.getByRole('button', { name: 'Back', exact: true }).click();
  await app.dialog.getByRole('button', { name: 'Keep Editing' }).click();
  await expect(app.dialog).toBeHidden();
  answer();
  await app.dialog.getByRole('button').click();
  await page.getByRole('tab', { name: /Tool/ }).click();
  await expect(page.getByRole('textbox').first()).toHaveValue('Clock');
});

test('a ticket that is closed before it has come stays closed', async ({ app, page }) => {
  await app.open('/help-feedback', { as: LIN });
  const { come: letThrough, hasCome: held } = createMoment();
  const detail = /\/api\/feedback\/\w{24}/;
  await page.route(detail, (route) => held.then(() => route.continue()));
  await page.getByRole('button', { name: /^In Progress/ }).click();
  await page.getByRole('button', { name: 'Close' }).click();
  await expect(page.getByRole('dialog')).toBeHidden();
  const late = page.waitForResponse(detail);
  letThrough();
  await late;
  await page.waitForTimeout(300);
  await expect(page.getByRole('dialog')).toBeHidden();
});

test('a guest is led to sign in, and stays on the page until then', async ({ app, page }) => {
  await app.open('/feature-submit');
  await expect(page.getByRole('tab', { name: 'Tool', selected: true })).toBeVisible();
  await expect(page.getByText('Please login first')).toBeVisible();
  await expect(page.getByRole('button', { name: 'Submit Tool' })).toBeHidden();
  await page.getByRole('button', { name: 'Sign In' }).click();
  await expect(page).toHaveURL(/\/login/);
});

test('the about page tells what is new; without the store it says so', async ({ app, page }) => {
  await app.open('/about');
  await page.getByRole('button', { name: 'Show version history (4)' }).click();
  await expect(page.getByText('"C++ {Advanced}"')).toBeVisible();
  await page.route(/[?&]lang=en/, (route) => route.abort(), { times: 1 });
  await page.getByRole('button', { name: /^FAQ & Help/ }).click();
  await page.getByRole('button', { name: 'Try Again' }).click();
  await expect(page.frameLocator('iframe').getByText('My school isn’t there')).toBeVisible();

  app.server.faults.add({ path: '/outside/app-store', breakOffAfter: 0 });
  await app.open('/about');
  await expect(page.getByText('Unable to load release notes right now.')).toBeVisible();
});

test('a page that can’t be reached says so, also in browsers that tell nothing of it', async ({ app, page }) => {
  const { come: connect, hasCome: isConnected } = createMoment();
  await page.route(/[?&]lang=en/, (route) =>
    route.request().method() === 'HEAD' ? route.abort() : isConnected.then(() => route.continue()),
  );
  await app.open('/help');
  await expect(page.getByRole('button', { name: 'Try Again' })).toBeVisible();
  connect();
  await expect(page.frameLocator('iframe').getByText('My school isn’t there')).toBeVisible();
});

test('the day’s password opens the debug page once', async ({ app, page }) => {
  await app.open('/settings');
  const ask = async (password: string) => {
    await page.getByText('把时间留给喜欢的事').hover();
    await app.hold(900);
    await page.mouse.up();
    await app.dialog.getByLabel('Enter the debug password').fill(password);
    await app.dialog.getByRole('button', { name: 'Confirm' }).click();
  };
  await ask('');
  await expect(app.dialog).toContainText('Incorrect password');
  await app.dialog.getByRole('button').click();
  await expect(app.dialog).toBeHidden();
  // The phone's day may be another than this machine's.
  const [year, month, day] = await page.evaluate(() => {
    const today = new Date();
    return [today.getFullYear(), today.getMonth(), today.getDate()];
  });
  await ask(` ${debugPasswordOf(new Date(year, month, day), settings.debugKey)} `);
  await page.getByRole('button', { name: 'Crash Report Test, Send' }).click();
  await app.dialog.getByRole('button', { name: 'Confirm' }).click();
  await expect(app.dialog).toContainText('not available');
  await app.dialog.getByRole('button').click();
  await page.getByRole('button', { name: 'Back' }).click();
  await expect(page.getByText('把时间留给喜欢的事')).toBeVisible();
  await page.goForward();
  await expect(page).toHaveURL(/\/settings$/);
});

test('the API demo tries out the client; its last button ends on the sign-in page', async ({ app, page }) => {
  await app.open('/api-demo', { as: LIN });
  for (const [button, answer] of [
    ['1. Test GET Request', /GET request succeeded.*"success": true/s],
    ['2. Test POST Request', /POST request succeeded.*"maxWeek": 20/s],
    ['3. Use API Service', /Success: true.*"maxWeek": 20/s],
    ['4. Test Encrypted Request', /"username": "testuser"/],
  ] as const) {
    await page.getByRole('button', { name: button }).click();
    await expect(page.getByText(answer)).toBeVisible();
  }
  await page.getByRole('button', { name: '7. Test 401 Error' }).click();
  await app.dialog.getByRole('button', { name: 'Confirm' }).click();
  await expect(page).toHaveURL(/\/login/);
});
