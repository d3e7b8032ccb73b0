import { startServer, type LocalServer } from '@/server/start';
import { ENV } from '@/utils/http/config';
import { noReply } from '@/utils/http/request-error';
import { decodeHtml, getFileExtensionFromUrl, parseBizhihuiListPage, readWallpaper, readWallpaperPage } from './wallpapers';

let server: LocalServer;
beforeAll(async () => {
  server = await startServer();
  ENV.apiBaseUrl = server.url;
});
afterAll(() => server.close());

test('the site’s list is read page by page, each article once, until a page is empty', async () => {
  const first = await readWallpaperPage(-3);
  expect(first).toMatchObject({ page: 1, hasMore: true });
  expect(first.list).toHaveLength(11);
  expect(first.list.slice(0, 2).map(({ name }) => name)).toEqual(['晨雾里的山 手机壁纸', '"纸船"插画 高清壁纸']);
  expect(first.list[0].previewImage).toMatch(/^http.*\/pictures\/mist-small\.webp$/);
  expect(first.list.find(({ articleId }) => articleId === '48190')?.name).toBe('夜行列车的车窗');
  expect(await readWallpaperPage(3.7)).toMatchObject({ page: 3, hasMore: false, list: [] });
});

test('a wallpaper is the picture of its own page', async () => {
  expect(await readWallpaper('external:bizhihui:48199')).toMatchObject({
    name: '城市夜景 & 星空',
    previewImage: expect.stringMatching(/\/city\.webp$/),
  });
  expect(await readWallpaper('external:bizhihui:48031')).toBeUndefined();
  expect(await readWallpaper('external:bizhihui:48x')).toBeUndefined();
  await expect(readWallpaper('external:bizhihui:1')).rejects.toThrow('404');
  server.faults.add({ path: '/outside', times: 1, breakOffAfter: 0 });
  await expect(readWallpaper('external:bizhihui:48199')).rejects.toThrow(noReply());
});

test('a page full of links without pictures is read in one pass', () => {
  const html = '<a class="item-img" href="/p/1.html" title="x">'.repeat(40_000);
  const { user } = process.cpuUsage();
  expect(parseBizhihuiListPage(`${html}<img src="//pics.example.org/1.PNG?v=2">`, 1)).toMatchObject([
    { articleId: '1', previewImage: 'https://pics.example.org/1.PNG?v=2' },
  ]);
  expect(process.cpuUsage().user - user).toBeLessThan(1_000_000);
});

test.each([
  ['a &amp;quot; b', 'a &quot; b'],
  ['a &amp;lt;&nbsp;\n b ', 'a < b'],
])('the title %j reads %j', (written, read) => expect(decodeHtml(written)).toBe(read));

test.each([
  ['https://x.org/a.PNG?x=1.jpg', 'png'],
  ['https://x.org/a', 'jpg'],
])('the picture %s is a %s', (address, extension) => expect(getFileExtensionFromUrl(address)).toBe(extension));
