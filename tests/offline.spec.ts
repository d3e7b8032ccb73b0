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
