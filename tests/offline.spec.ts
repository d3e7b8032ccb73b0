import { expect, test } from './app';

test('tabs open without a network; another screen says why it can’t, and comes with the network', async ({ app, page, context }) => {
  const lastTab = page.waitForResponse(/\/explore-\w+\.js$/);
  await app.open('/profile');
  await (await lastTab).finished();

  await context.setOffline(true);
  await page.getByRole('tab', { name: 'Efficiency' }).click();
  await expect(page.getByRole('tab', { name: 'Efficiency', selected: true })).toBeVisible();

  await page.getByRole('tab', { name: 'Profile' }).click();
  await page.getByRole('button', { name: /Settings/ }).click();
  await expect(page.getByText('No network connection')).toBeVisible();
  await context.setOffline(false);
  await page.getByRole('button', { name: 'Try Again' }).click();
  await expect(page.getByRole('switch').first()).toBeVisible();
});

test('code that a café’s sign-in page came in place of is fetched again: a screen’s, and a language’s', async ({ app, page }) => {
  await app.open('/profile');
  await expect(page.getByRole('button', { name: /Settings/ })).toBeVisible();
  const café = { path: '/_expo/static/js', status: 200, body: 'Welcome' };

  app.server.faults.add(café);
  await page.getByRole('button', { name: /Settings/ }).click();
  const retry = page.getByRole('button', { name: 'Try Again' });
  await expect(retry).toBeVisible();
  app.server.faults.clear();
  await retry.click();
  await page.getByRole('switch', { name: 'Use System Setting, Uses your phone’s language' }).click();

  app.server.faults.add(café);
  const french = page.getByRole('radio', { name: 'Français' });
  await french.click();
  await expect(app.dialog).toBeVisible();
  await app.dialog.getByRole('button').click();
  app.server.faults.clear();
  await french.click();
  await expect(page.getByRole('heading', { name: 'Paramètres' })).toBeVisible();
});

test('classes stand without their picture where the code that draws it doesn’t come', async ({ app, page }) => {
  for (const config of Object.values(app.server.data.configs)) {
    Object.assign(config, { tableBackgroundType: 'image', tableBackgroundImage: `${app.server.url}/pictures/lake.webp` });
  }
  app.server.faults.add({ path: '/_expo/static/js/web/picture-background', status: 404 });
  const failure = page.waitForEvent('console', (line) => line.text().includes('picture-background'));
  await app.open('/schedule', { as: 'lin@example.edu' });
  await failure;
  await expect(page.getByTestId('course-card').first()).toBeVisible();
});

test('a screen and a language whose code a newer version has taken away come with that version, once nothing is being written', async ({ app, page }) => {
  const publish = (path = '/settings') => {
    app.server.faults.add({ path: '/_expo/static/js', status: 404 });
    return page.route(
      app.server.url + path,
      (route) => {
        app.server.faults.clear();
        return route.fulfill({ body: '<script src="/_expo/static/js/web/entry-newest.js"></script>' });
      },
      { times: 1 },
    );
  };

  await app.open('/schedule-settings', { as: 'lin@example.edu' });
  const name = page.getByRole('textbox', { name: 'Schedule Name' });
  await name.fill('Minor');
  await publish('/skin-store');
  await page.getByRole('button', { name: /^Skin Store/ }).click();
  await expect(page.getByRole('button', { name: 'Try Again' })).toBeVisible();
  await page.goBack();
  await expect(name).toHaveValue('Minor');

  await page.unrouteAll();
  app.server.faults.clear();
  await app.open('/profile');
  const settings = page.getByRole('button', { name: /Settings/ });
  await expect(settings).toBeVisible();
  await publish();
  await settings.click();
  await page.getByRole('switch', { name: 'Use System Setting, Uses your phone’s language' }).click();
  await publish();
  await page.getByRole('radio', { name: 'Français' }).click();
  await expect(page.getByRole('heading', { name: 'Paramètres' })).toBeVisible();
});

test('a newer version that takes the old code away leaves a timetable that was just read, and the way to sign in again', async ({ app, page }) => {
  const lastCode = page.waitForResponse(/\/schedule-import-preview-\w+\.js$/);
  await app.open('/schedule-import-excel', { as: 'lin@example.edu' });
  await (await lastCode).finished();
  app.server.faults.add({ path: '/_expo/static/js', status: 404 });

  const chooser = page.waitForEvent('filechooser');
  await page.getByRole('button', { name: 'Choose Excel File' }).click();
  await (await chooser).setFiles('server/pages/samples/timetable.xlsx');
  await page.getByRole('button', { name: 'Start Import' }).click();
  await expect(page.getByText('操作系统').first()).toBeVisible();

  app.server.faults.add({ path: '/api/parse/save', status: 401, body: { success: false } });
  await page.getByRole('button', { name: 'Save', exact: true }).click();
  await page.getByRole('button', { name: 'Confirm', exact: true }).click();
  await app.dialog.getByRole('button').click();
  await expect(app.agreement).toBeVisible();
});

for (const [script, status] of [['entry', 503], ['__common', 503], ['entry', 200]] as const) {
  test(`an app that gets a ${status} and no code for its ${script} script at the start is fetched again`, async ({ app, page }) => {
    app.server.faults.add({ path: `/_expo/static/js/web/${script}`, times: 1, status, body: 'Welcome' });
    await app.open('/profile');
    await expect(page.getByRole('tab', { name: 'Profile' })).toBeVisible();
  });
}
