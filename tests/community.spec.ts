import sharp from 'sharp';
import { createMoment, expect, test } from './app';

test('a post with a picture survives a refusal, and two taps publish it once', async ({ app, page }) => {
  await app.open('/community', { as: 'lin@example.edu' });
  await page.getByRole('tab', { name: 'Market' }).click();
  await page.getByRole('button', { name: 'Publish' }).click();
  await expect(page.getByRole('checkbox', { name: '#Market' })).toBeChecked();
  const text = page.getByRole('textbox', { name: 'What would you like to share?' });
  await text.fill('骑行头盔，只用过一次');
  const choosing = page.waitForEvent('filechooser');
  await page.getByRole('button', { name: 'Choose from Photos' }).last().click();
  await (await choosing).setFiles(['server/pictures/bicycle.webp', 'server/pictures/lake.webp']);
  await page.getByRole('button', { name: 'Delete 2' }).click();

  const body = { success: false, message: '今天的帖子太多了' };
  app.server.faults.add({ path: '/api/community/posts', method: 'POST', times: 1, status: 200, body });
  const publish = page.getByRole('button', { name: 'Publish' }).last();
  await publish.click();
  await expect(app.dialog).toContainText('今天的帖子太多了');
  await app.dialog.getByRole('button').click();
  await expect(text).toHaveValue('骑行头盔，只用过一次');

  await publish.dblclick();
  await expect(page).toHaveURL(/\/community$/);
  await page.reload();
  const card = page.getByRole('button', { name: '骑行头盔，只用过一次' });
  await expect(card).toHaveCount(1);
  await expect(card.locator('img')).toHaveAttribute('src', /storage\/community/);
});

test('a photo in a post doesn’t tell where it was taken', async ({ app, page }) => {
  const place = { GPSLatitudeRef: 'N', GPSLatitude: '31/1 12/1 30/1' };
  const buffer = await sharp('server/pictures/lake.webp').withExif({ IFD3: place }).jpeg().toBuffer();
  await app.open('/community-compose', { as: 'lin@example.edu' });
  const choosing = page.waitForEvent('filechooser');
  await page.getByRole('button', { name: 'Choose from Photos' }).last().click();
  const signing = page.waitForResponse(/put-sign/);
  const uploading = page.waitForResponse((response) => response.request().method() === 'PUT');
  await (await choosing).setFiles({ name: 'photo.jpg', mimeType: 'image/jpeg', buffer });
  const { data } = await (await signing).json();
  await uploading;
  const stored = await (await page.request.get(data.fileUrl)).body();
  expect((await sharp(stored).metadata()).exif).toBeUndefined();
});

test('quick taps on the heart are one like, seen at once, and a refused one goes back', async ({ app, page }) => {
  const { posts } = app.server.data.areas.community as { posts: { id: string; topics: string[] }[] };
  const { id } = posts.find(({ topics }) => topics.includes('周五桌游夜'))!;
  await app.open(`/community-post-detail?id=${id}`, { as: 'lin@example.edu' });
  const heart = page.getByRole('checkbox', { name: /^\d+ likes$/ });
  await expect(heart).toHaveAccessibleName('38 likes');

  const { come: answer, hasCome: tapped } = createMoment();
  await page.route(/\/like\b/, (route) => tapped.then(() => route.continue()), { times: 1 });
  const answered = page.waitForResponse(/\/like\b/);
  await heart.click({ clickCount: 3 });
  await expect(heart).toHaveAccessibleName('39 likes');
  answer();
  await answered;
  await page.reload();
  await expect(heart).toHaveAccessibleName('39 likes');
  await expect(heart).toBeChecked();

  const body = { success: false, message: '点赞太频繁' };
  app.server.faults.add({ path: `/api/community/posts/${id}/like`, times: 1, status: 200, body });
  await heart.click();
  await expect(app.dialog).toContainText('点赞太频繁');
  await expect(heart).toHaveAccessibleName('39 likes');
});

test('a post is sent with another app, and what was copied before stays on the clipboard', async ({ app, page, context }) => {
  await context.grantPermissions(['clipboard-read', 'clipboard-write']);
  await page.addInitScript(() => {
    Object.assign(navigator, { share: async ({ text }: ShareData) => Object.assign(globalThis, { sent: text }) });
  });
  const { posts } = app.server.data.areas.community as { posts: { id: string; topics: string[] }[] };
  const { id } = posts.find(({ topics }) => topics.includes('Sunday ride'))!;
  await app.open(`/community-post-detail?id=${id}`);
  await page.evaluate(() => navigator.clipboard.writeText('mine'));
  await page.getByRole('button', { name: 'Share' }).click();
  await expect.poll(() => page.evaluate(() => (globalThis as { sent?: string }).sent)).toContain('Around the lake on Sunday');
  expect(await page.evaluate(() => navigator.clipboard.readText())).toBe('mine');
});

test('a guest reads a post whose replies come on a second try, and signs in to like it', async ({ app, page }) => {
  const { posts } = app.server.data.areas.community as { posts: { id: string; topics: string[] }[] };
  const { id } = posts.find(({ topics }) => topics.includes('Sunday ride'))!;
  app.server.faults.add({ path: `/api/community/posts/${id}/comments`, times: 1, status: 503 });
  await app.open(`/community-post-detail?id=${id}`);
  await expect(page.getByText('Around the lake on Sunday')).toBeVisible();
  await page.getByRole('button', { name: /Try Again/ }).click();
  await expect(page.getByText('In, if someone lends me a pump.')).toBeVisible();
  await page.getByRole('checkbox', { name: '86 likes' }).click();
  await expect(page).toHaveURL(/login/);
});

test('whoever comes back to the community hours later reads how old its posts are by then', async ({ app, page }) => {
  await page.clock.install();
  await app.open('/community', { as: 'lin@example.edu' });
  const minutes = page.getByText(/\d+m ago/);
  await expect(minutes.first()).toBeVisible();
  await page.clock.fastForward('05:00:00');
  await expect(minutes).toHaveCount(0);
});
