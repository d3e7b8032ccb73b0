import { expect, test } from './app';

test('a post is found by its kind and answered once; a refused answer keeps its words', async ({ app, page }) => {
  await app.open('/social-list?kind=need', { as: 'lin@example.edu' });
  await page.getByRole('button', { name: 'Qui a les diapositives du cours 6 ?' }).click();
  const field = page.getByRole('textbox', { name: 'Say something' });
  const send = page.getByRole('button', { name: 'Submit' });

  const body = { success: false, message: '回复太快了' };
  app.server.faults.add({ path: '/api/community', method: 'POST', times: 1, status: 200, body });
  await field.fill('Moi, je les envoie ce soir.');
  await send.click();
  await expect(app.dialog).toContainText('回复太快了');
  await app.dialog.getByRole('button').click();
  await expect(field).toHaveValue('Moi, je les envoie ce soir.');

  // Somebody else has answered, too, while this page was open.
  const { posts } = app.server.data.areas.community as { posts: { content: string; replies: object[] }[] };
  const post = posts.find(({ content }) => content.includes('cours de mardi'))!;
  post.replies.unshift({ ...post.replies[0], id: 'newer', body: 'Moi aussi.' });
  await send.dblclick();
  await expect(field).toHaveValue('');
  const answers = page.getByRole('button', { name: '林晓: Moi, je les envoie ce soir.' });
  await expect(answers).toHaveCount(1);
  await expect(page.getByText('Moi aussi.')).toBeVisible();
  await expect(page.getByText('3 comments')).toBeVisible();
  await page.reload();
  await expect(answers).toHaveCount(1);

  await page.getByRole('button', { name: 'Open original post' }).click();
  await page.getByRole('checkbox', { name: '4 likes' }).click();
  await expect(page.getByRole('checkbox', { name: '5 likes' })).toBeChecked();
  await page.goBack();
  await expect(page.getByText('5 likes')).toBeVisible();

  // Its author takes it away while the student, who has begun another answer, looks elsewhere.
  await field.fill('Merci !');
  await page.getByRole('button', { name: 'Open original post' }).click();
  posts.splice(posts.indexOf(post), 1);
  await page.goBack();
  await expect(page.getByText('Content not found').filter({ visible: true })).toBeVisible();
  await expect(page.getByText('Moi aussi.').filter({ visible: true })).toHaveCount(0);
  await send.click();
  await expect(app.dialog).toContainText('Post not found');
  await expect(field).toHaveValue('Merci !');
});

test('a namesake has a page of her own, with her names to the letter', async ({ app, page }) => {
  const xiao = app.server.data.accounts.find(({ email }) => email === 'xiao@example.edu')!;
  await app.open(`/social-user-profile?userId=${xiao._id}&author=林晓&handle=%40xiao%2520100%25`, { as: 'lin@example.edu' });
  await expect(page.getByText('@xiao%20100%')).toBeVisible();
  await expect(page.getByRole('button', { name: '秋天的法学院' })).toBeVisible();
  await expect(page.getByRole('button', { name: '雨天的图书馆' })).toBeHidden();
  await expect(page.getByText('计算机大一')).toBeHidden();
});

test('a guest reads what others look for, and signs in to see posts of their own', async ({ app, page }) => {
  app.server.faults.add({ path: '/api/community/posts', times: 1, status: 503 });
  await app.open('/social-mine');
  await expect(page.getByRole('button', { name: 'Sign In' })).toBeVisible();
  await page.getByRole('tab', { name: 'Joinable' }).click();
  await page.getByRole('button', { name: 'Try Again' }).click();
  await page.getByRole('button', { name: '台灯 20 元，今晚可取' }).click();
  await page.getByRole('textbox', { name: 'Say something' }).fill('我要');
  await page.getByRole('button', { name: 'Submit' }).click();
  await expect(page).toHaveURL(/login/);
});

for (const { path, last } of [
  { path: '/social-list?kind=need', last: /community\/posts/ },
  { path: '/social-mine', last: /user\/profile/ },
  { path: '/social-user-profile?author=林晓', last: /user\/profile/ },
  { path: '/social-need-detail?id=', last: /comments/ },
]) {
  test(`${path}: posts that can’t be loaded anew stay, and one line says so`, async ({ app, page }) => {
    const { posts } = app.server.data.areas.community as { posts: { id: string; content: string }[] };
    const { id } = posts.find(({ content }) => content.includes('cours de mardi'))!;
    await app.open(path.replace(/=$/, `=${id}`), { as: 'lin@example.edu' });
    const post = page.getByText(/cours|图书馆/).first();
    await expect(post).toBeVisible();
    app.server.faults.add({ path: '/api', status: 503, body: { success: false, message: '稍后再试' } });
    const answer = page.waitForResponse(last);
    await app.pull();
    await answer;
    const note = page.getByRole('button', { name: '稍后再试' });
    await expect(note).toBeVisible();
    await expect(app.dialog).toBeHidden();
    await expect(post).toBeVisible();
  });
}
