import { expect, test } from './app';

test('before consent nothing but the agreements is fetched, and nobody gets past the notice', async ({ app, page }) => {
  const asked: { path: string; token?: string }[] = [];
  page.on('request', (request) => {
    const { pathname } = new URL(request.url());
    if (pathname.startsWith('/api/')) asked.push({ path: pathname, token: request.headers().authorization });
  });
  // Even the token of an earlier use stays on the phone.
  await app.open('/profile', { as: 'lin@example.edu', consent: false });
  const notice = page.getByRole('dialog', { name: 'Privacy Notice' });

  await notice.getByRole('link', { name: 'View Privacy Policy' }).click();
  await expect(page.frameLocator('iframe').getByText('What we collect')).toBeVisible();
  await expect(notice).toBeHidden();
  await page.getByRole('button', { name: 'Back' }).click();

  await notice.getByRole('button', { name: 'Disagree and Exit' }).click();
  await expect(app.dialog).toContainText('You need to agree');
  await page.keyboard.press('Escape');
  await expect(notice).toBeVisible();
  expect(asked).toEqual([{ path: '/api/agreements/type/privacy' }]);

  await notice.getByRole('button', { name: 'Agree and Continue' }).click();
  await expect(page.getByText('林晓')).toBeVisible();
  await page.reload();
  await expect(page.getByText('林晓')).toBeVisible();
  await expect(notice).toBeHidden();
});

test('who disagrees is left with an empty page', async ({ app, page }) => {
  await app.open('/', { consent: false });
  await page.getByRole('button', { name: 'Disagree and Exit' }).click();
  await app.dialog.getByRole('button', { name: 'Confirm' }).click();
  await expect(page).toHaveURL('about:blank');
});

test.describe('west of Greenwich', () => {
  test.use({ timezoneId: 'America/New_York' });

  test('an agreement comes after a refusal, keeps its day and runs no script', async ({ app, page }) => {
    const reply = (body: object) => ({ json: { success: true, ...body } });
    await page.route(/\/api\/agreements/, (route) => route.fulfill(reply({ data: null, message: 'Not published yet' })));
    await app.open('/agreement?type=privacy');
    await expect(page.getByText('Not published yet')).toBeVisible();

    const content = `<p>We keep little.</p><script>document.body.textContent = 'run'</script>
      <img src="/missing.png" onerror="document.body.textContent = 'run'">`;
    await page.unroute(/\/api\/agreements/);
    await page.route(/\/api\/agreements/, (route) =>
      route.fulfill(reply({ data: { title: 'Your data', version: '<b>2</b>', effective_date: '2025-03-01', content } })),
    );
    await page.getByRole('button', { name: 'Try Again' }).click();
    await expect(page.getByRole('heading', { name: 'Your data' })).toBeVisible();
    const document = page.frameLocator('iframe').locator('body');
    await expect(document).toContainText('Version：<b>2</b> | Effective Date：2025/3/1');
    await expect(document).toContainText('We keep little.');
  });
});
