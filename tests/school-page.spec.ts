import { expect, test, type Page } from '@playwright/test';
import { answerBridge } from '@/utils/import/page/bridge';
import { BLOB_SAVE_ON_HOLD_JS } from '@/utils/browser/blobs';
import { buildDisplayScript } from '@/utils/browser/display';
import { awaitPage, PAGE_RUNTIME, requestHtml } from '@/utils/import/page/runtime';
import { wrapRule } from '@/utils/import/page/rule';
import { FORCE_SAME_WINDOW_LINKS_JS } from '@/utils/browser/same-window';
import { createMoment } from './app';

const FRAMES: Record<string, string> = {
  '/': '<iframe src="/menu"></iframe><iframe id="rightFrame" src="/1"></iframe><iframe src="http://other.test/"></iframe>',
  '/menu': '<title>menu</title>',
  '/1': '<title>first</title><iframe src="/2"></iframe>',
  '/2': '<iframe src="/3"></iframe>',
  '/3': '<p>third</p><iframe src="/4"></iframe>',
  '/4': '<p>fourth</p>',
  '/beside': `<a href="/1" target="content">Timetable</a><a href="/menu" target="news">News</a>
    <iframe name="content" src="/3"></iframe>`,
};

/** A school's page that keeps what it tells the app. */
async function openSchool(page: Page) {
  await page.addInitScript(() => {
    const messages: unknown[] = [];
    const ReactNativeWebView = { postMessage: (text: string) => messages.push(JSON.parse(text)) };
    if (window === window.top) Object.assign(window, { messages, ReactNativeWebView });
  });
  await page.route('**/*', (route) => {
    const body = FRAMES[new URL(route.request().url()).pathname];
    return route.fulfill({ contentType: 'text/html', body });
  });
  await page.goto('http://school.test/');
  const heard = (type: string) =>
    page.evaluate((name) => (window as any).messages.filter((one: any) => one.type === name), type);
  return { heard, run: (script: string) => page.evaluate(script) };
}

test('the page gives its frames, three levels deep, and installs its runtime once', async ({ page }) => {
  const { heard, run } = await openSchool(page);
  expect(await run(PAGE_RUNTIME)).toBe(true);
  await run(PAGE_RUNTIME);
  expect(await heard('scriptInjected')).toHaveLength(1);

  await run(requestHtml(7));
  const [{ attempt, data }] = await heard('htmlExtracted');
  expect(attempt).toBe(7);
  expect(data.iframes.map((frame: any) => [frame.index, frame.src])).toEqual([[0, '/menu'], [1, '/1'], [2, '/2'], [3, '/3']]);
  expect(data.iframes[3].html).toContain('third');
  expect(data.iframeUrls[2]).toEqual({ index: 2, src: 'http://other.test/', location: null });
});

test('a page is awaited to its end, in its frames, too', async ({ page }) => {
  const { heard, run } = await openSchool(page);
  await run("frames[1].document.open(); frames[1].document.write('<p>first half'); 0");
  await run(awaitPage(1));
  expect(await heard('scriptStatus')).toEqual([]);
  // Where a form's answer would go, or a window that is still closed.
  await run("document.body.insertAdjacentHTML('beforeend', '<iframe src=\"\"></iframe>')");
  const { come, hasCome } = createMoment();
  await page.route('**/late', (route) => hasCome.then(() => route.fulfill({ contentType: 'text/html', body: 'rest' })));
  await run("document.body.insertAdjacentHTML('beforeend', '<iframe src=\"/late\"></iframe>')");
  await run('frames[1].document.close()');
  // Longer than the page pauses between two looks.
  await page.waitForTimeout(500);
  expect(await heard('scriptStatus')).toEqual([]);
  come();
  await expect.poll(() => heard('scriptStatus'), { timeout: 5_000 }).toMatchObject([{ attempt: 1 }]);
});

test('a rule runs in the frame that shows the timetable', async ({ page }) => {
  const { heard, run } = await openSchool(page);
  const title = '</script>\u2028"';
  await run(wrapRule(1, `({ at: document.title, title: ${JSON.stringify(title)} }) // no more`));
  await run(wrapRule(2, 'return new Promise((done) => done({ courses: [1, 2] }))'));
  await run(wrapRule(3, 'return Promise.reject(Object.assign(new Error("later"), { isUserCancelled: true }))'));
  await run(wrapRule(4, 'nothing here'));
  await expect.poll(() => heard('injectionError')).toHaveLength(2);

  expect(await heard('injectionResult')).toEqual([
    { type: 'injectionResult', attempt: 1, data: { at: 'first', title } },
    { type: 'injectionResult', attempt: 2, data: { courses: [1, 2] } },
  ]);
  const errors = await heard('injectionError');
  expect(errors.map(({ attempt, data }: any) => [attempt, data.cancelled])).toEqual([[3, true], [4, false]]);
});

test('a rule that asks the student hears the answer in its frame', async ({ page }) => {
  const { heard, run } = await openSchool(page);
  const ask = 'return ScheduleImportUI.select({ title: "Term" }).then((term) => ({ term }))';
  await run(wrapRule(1, ask));
  await run(wrapRule(2, ask));
  const [first, second] = await heard('scriptInteractionRequest');
  expect(first.data).toMatchObject({ kind: 'select', options: { title: 'Term' } });
  await run(answerBridge(first.data.requestId, 'spring'));
  await run(answerBridge(second.data.requestId, 'autumn', 'Closed'));
  await expect.poll(() => heard('injectionResult')).toMatchObject([{ attempt: 1, data: { term: 'spring' } }]);
  expect(await heard('injectionError')).toMatchObject([{ attempt: 2, data: { message: 'Closed', cancelled: false } }]);
});

test('lists arrive as lists from a page whose old library makes texts of them', async ({ page }) => {
  const { heard, run } = await openSchool(page);
  const spoil = 'Array.prototype.toJSON = function () { return "[" + this.join() + "]"; }';
  await run(`${spoil}; frames[1].eval(${JSON.stringify(spoil)}); 0`);
  await run(PAGE_RUNTIME);
  await run(requestHtml(1));
  await run(wrapRule(2, 'ScheduleImportUI.select({ options: ["spring"] }), { courses: [{ weeks: [1, 2] }] }'));
  expect((await heard('htmlExtracted'))[0].data.iframes).toHaveLength(4);
  expect((await heard('scriptInteractionRequest'))[0].data.options).toEqual({ options: ['spring'] });
  expect((await heard('injectionResult'))[0].data).toEqual({ courses: [{ weeks: [1, 2] }] });
});

test('a page keeps the chosen width and zoom, also when it writes its own', async ({ page }) => {
  const { run } = await openSchool(page);
  await run(buildDisplayScript('schedule_import', true, 150, 390));
  const viewport = page.locator('meta[name=viewport]');
  const wanted = 'width=1280, initial-scale=0.3046875, minimum-scale=0.1, maximum-scale=5, user-scalable=yes';
  await expect(viewport).toHaveAttribute('content', wanted);
  await viewport.evaluate((tag) => tag.setAttribute('content', 'width=320'));
  await expect(viewport).toHaveAttribute('content', wanted);
  await expect(page.locator('html')).toHaveCSS('min-width', '1280px');

  await run(buildDisplayScript('schedule_import', false, 100, 390));
  await expect(viewport).toHaveAttribute('content', /^width=device-width, initial-scale=1, /);
  await expect(page.locator('html')).not.toHaveCSS('min-width', '1280px');
});

test('a link opens in the frame that it names, and any other in the page’s own window', async ({ page, context }) => {
  const { run } = await openSchool(page);
  await page.goto('http://school.test/beside');
  await run(FORCE_SAME_WINDOW_LINKS_JS);
  const content = page.frame('content')!;
  await page.getByText('Timetable').click();
  await expect.poll(() => content.url()).toBe('http://school.test/1');
  await run('void open("/2", "content")');
  await expect.poll(() => content.url()).toBe('http://school.test/2');
  expect(page.url()).toBe('http://school.test/beside');

  await page.getByText('News').click();
  await expect(page).toHaveURL('http://school.test/menu');
  expect(context.pages()).toHaveLength(1);
});

test('a file that a page made is handed over once, however the page presses its link', async ({ page }) => {
  const { heard, run } = await openSchool(page);
  await run(BLOB_SAVE_ON_HOLD_JS);
  const ways = {
    shown: 'link.href = file; document.body.append(link); link.click()',
    'filled as it is pressed': 'link.onclick = () => (link.href = file); document.body.append(link); link.click()',
    'never shown': 'link.href = file; link.click()',
    'never shown, by an event': 'link.href = file; link.dispatchEvent(new MouseEvent("click"))',
  };
  for (const [download, press] of Object.entries(ways)) {
    await run(`{ const file = 'data:text/csv;base64,YQ=='; const link = document.createElement('a'); link.download = '${download}'; ${press}; }`);
  }
  const names = async () => (await heard('SAVE_BLOB_FILE')).map(({ filename }: any) => filename).sort();
  await expect.poll(names).toEqual(Object.keys(ways).sort());
});
