import { expect, test } from './app';

test('the keyboard goes along with the tabs, screens and steps, and the page bears their names', async ({ app, page }) => {
  await app.open('/profile', { as: 'lin@example.edu' });
  await expect(page).toHaveTitle('Profile – Morvik');
  await page.getByRole('tab', { name: 'Efficiency' }).press('Enter');
  await expect(page).toHaveTitle('Efficiency – Morvik');
  await expect(page.getByRole('heading', { name: 'Efficiency' })).toBeFocused();

  await app.open('/profile-complete?from=login');
  const next = page.getByRole('button', { name: 'Next' });
  const before = await page.getByRole('heading').innerText();
  await next.press('Enter');
  await expect(page.getByRole('heading')).toBeFocused();
  await expect(page.getByRole('heading')).not.toHaveText(before);
});

test('pages without the usual header bear their names, too', async ({ app, page }) => {
  for (const [path, name] of [
    ['/community', 'Campus Plaza'],
    ['/community-compose', 'Create Post'],
    ['/partner/schedule', 'Partner Schedule'],
  ]) {
    await app.open(path, { as: 'lin@example.edu' });
    await expect(page).toHaveTitle(new RegExp(`^${name}`));
    await expect(page.getByRole('heading', { name, level: 1 })).toBeFocused();
  }
});

test('an iPhone that gets no newer Safari than 15 shows the tour, the classes and the pages inside the app', async ({ app, page }) => {
  await page.addInitScript(() => {
    Reflect.deleteProperty(URL, 'canParse');
    Reflect.deleteProperty(Element.prototype, 'checkVisibility');
    Reflect.deleteProperty(globalThis, 'requestIdleCallback');
    globalThis.RegExp = new Proxy(RegExp, {
      construct(known, [source, ...flags]: [string, string?]) {
        if (/\(\?<[=!]/.test(source)) throw new SyntaxError('Invalid group specifier name');
        return new known(source, ...flags);
      },
    });
  });
  await app.open('/schedule', { as: 'lin@example.edu' });
  await page.getByRole('dialog', { name: 'Change Week' }).getByRole('button', { name: 'Next' }).click();
  await page.getByRole('dialog', { name: 'Class Times' }).getByRole('button', { name: 'Skip' }).click();
  await expect(page.getByRole('button', { name: /^高等数学/ }).first()).toBeVisible();
  await app.open(`/explore-webview?url=${encodeURIComponent(`${app.server.url}/campus/hours`)}`);
  await expect(page.frameLocator('iframe').getByText('closed at weekends')).toBeVisible();
});

test('an error is read out whole: what it is about and what happened', async ({ app, page }) => {
  await app.open('/login');
  await page.getByRole('button', { name: 'Get Code' }).click();
  await expect(app.dialog).toHaveAccessibleName('Error');
  await expect(app.dialog).toHaveAccessibleDescription('Please enter email address');
});

test.describe('a small phone', () => {
  test.use({ viewport: { width: 320, height: 640 } });

  test('nothing stands outside the e-mail field', async ({ app, page }) => {
    await app.open('/login');
    await page.getByLabel('Enter your email').fill('someone.with.a.long.name@students.example.edu');
    const clear = (await page.getByRole('button', { name: 'Delete' }).boundingBox())!;
    const send = (await page.getByRole('button', { name: 'Get Code' }).boundingBox())!;
    expect(clear.x + clear.width).toBeLessThanOrEqual(send.x + send.width);
  });

  test('a word isn’t torn apart for the sake of a long answer beside it', async ({ app, page }) => {
    await app.open('/school-info', { as: 'claire@example.edu', store: { '@language_mode': 'fr-FR' } });
    await expect(page.getByText('Établissement', { exact: true })).toHaveCSS('height', '22px');
    // Where both don't fit in a line, the answer goes below.
    await app.open('/schedule-settings');
    await expect(page.getByText('Dégradé prédéfini')).toHaveCSS('height', '22px');
  });
});
