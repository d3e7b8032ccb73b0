import { gzipSync } from 'node:zlib';
import { chromium } from '@playwright/test';
import { tsImport } from 'tsx/esm/api';
import { buildWebApp, findBrowser, installPackages, say, webApp } from './setup.mjs';

/**
 * How the timetable, a full inbox, a large library, a long list of grades and the campus plaza feel on a cheap phone: the
 * built app in a phone-sized browser whose processor is slowed down four times. `npm run bench -- timetable home` measures
 * these two alone, `--runs 9` repeats more often, `--app FOLDER` measures another build.
 *
 * A busy machine slows everything down alike. The row "the same as plain HTML" tells by how much: it is the least that
 * a browser needs to show such a week.
 */
const SLOWDOWN = 4;
const WEEKS = 20;
const TERMS = ['30 rules', '120 rules'];
/** For the median and the worst of all turns. */
const EVEN_PACE = '33 ms, worst 50 ms';

const option = (name, usual) => {
  const at = process.argv.indexOf(`--${name}`);
  return at < 0 ? usual : process.argv[at + 1];
};
const runs = Number(option('runs', 5));
const app = option('app', '');
if (!app) {
  installPackages();
  buildWebApp();
}

const { startServer } = await tsImport('../server/start.ts', import.meta.url);
const server = await startServer({ webRoot: app || webApp, seed: 'benchmark' });
const browser = await chromium.launch({ executablePath: findBrowser() || undefined });
const results = {};
const parts = {
  timetable: () => inEachTerm(measureTimetable),
  home: () => inEachTerm(measureHome),
  inbox: () => measureList('Inbox', '/messages', '[aria-label*="1 《"]', '[aria-label*=", 1000 "]'),
  documents: () => measureList('Documents', '/documents', '[aria-label*="导数公式"]', '[aria-label^="1000 "]'),
  skins: measureSkins,
  grades: measureGrades,
  plaza: measurePlaza,
  partner: measurePartner,
  about: measureAbout,
};
const chosen = Object.keys(parts).filter((name) => process.argv.includes(name));
try {
  for (const name of chosen.length ? chosen : Object.keys(parts)) await parts[name]();
} finally {
  await browser.close();
  await server.close();
}
console.log(`\nProcessor slowed down ${SLOWDOWN} times, ${runs} runs`);
console.table(results);

function report(name, values, show, goal = '') {
  const sorted = values.toSorted((a, b) => a - b);
  results[name] = { median: show(sorted[Math.floor(sorted.length / 2)]), worst: show(sorted.at(-1)), goal };
}

function ms(value) {
  return `${value.toFixed(value < 10 ? 1 : 0)} ms`;
}

function mb(bytes) {
  return `${(bytes / 2 ** 20).toFixed(2)} MB`;
}

/** A signed-in student's phone, with a page that isn't measured. */
async function openPhone(stored) {
  const context = await browser.newContext({
    viewport: { width: 390, height: 844 },
    isMobile: true,
    hasTouch: true,
    reducedMotion: 'reduce',
    timezoneId: 'Asia/Shanghai',
  });
  const first = await context.newPage();
  await first.goto(`${server.url}/mailbox`);
  await first.evaluate((items) => Object.entries(items).forEach(([key, value]) => localStorage.setItem(key, value)), {
    '@privacy_consent_accepted_v1': '1',
    'tour_completed_schedule-first-enter-v2': 'true',
    token: server.signIn('bench@example.edu'),
    ...stored,
  });
  return { context, first };
}

async function inEachTerm(measure) {
  for (const term of TERMS) {
    const table = server.data.tables.find(({ tableName }) => tableName === term);
    const { context, first } = await openPhone({ currentTableId: table._id });
    // The first visit fetches the table; the measured ones find its copy on the phone.
    await openTimetable(first);
    await first.waitForFunction((key) => localStorage.getItem(key), `scheduleData_${table._id}`);
    await first.close();
    await measure(context, term, table);
    await context.close();
  }
}

async function measureTimetable(context, term, table) {
  say(`A term of ${WEEKS} weeks with ${term}`);
  const found = [];
  for (let run = 0; run < runs; run++) found.push(await turnAllWeeks(context));
  const all = (name) => found.flatMap((run) => run[name]);
  report(`${term}: first week`, all('firstWeek'), ms, '250 ms');
  report(`${term}: the same as plain HTML`, all('plainWeek'), ms);
  report(`${term}: next week painted`, all('painted'), ms, EVEN_PACE);
  report(`${term}: longest task of a change`, all('longestTask'), ms, '50 ms');
  report(`${term}: longest task while a colour is dragged`, all('colorTask'), ms, '50 ms');
  report(`${term}: next week missing when asked for`, all('missing'), String, '0');
  report(`${term}: cards drawn again for nothing`, all('redrawn'), String, '0');
  report(`${term}: layout index of a week`, await measureLayoutIndex(table), ms, '1 ms');
  report(`${term}: heap after all changes`, all('heap'), mb);
  report(`${term}: heap gained by 38 more`, all('heapGrowth'), mb, 'level');
  report(`${term}: JavaScript, gzipped`, all('script'), mb);
}

async function measureHome(context, term) {
  say(`Home with ${term}`);
  const found = [];
  for (let run = 0; run < runs; run++) found.push(await visitHome(context));
  const all = (name) => found.flatMap((run) => run[name]);
  report(`${term}: Home's classes`, all('classes'), ms, '200 ms');
  report(`${term}: Home's next week`, all('weeks'), ms, EVEN_PACE);
  report(`${term}: Home's month opened`, all('months'), ms, EVEN_PACE);
  report(`${term}: Home's longest task`, all('longestTask'), ms, '50 ms');
}

async function visitHome(context) {
  const page = await context.newPage();
  const session = await context.newCDPSession(page);
  await session.send('Emulation.setCPUThrottlingRate', { rate: SLOWDOWN });
  await page.goto(server.url);
  await page.waitForFunction(() => performance.getEntriesByName('home:shown').length > 0);
  // A student turns the weeks at once, while the app still has other things to do.
  await browser.startTracing(page, { categories: ['toplevel', 'devtools.timeline'] });
  const { weeks, months } = await page.evaluate(useCalendar);
  const trace = JSON.parse(String(await browser.stopTracing()));
  const classes = await page.evaluate(() => {
    const [mount] = performance.getEntriesByName('home:mount');
    const [shown] = performance.getEntriesByName('home:shown');
    return shown.startTime - mount.startTime;
  });
  await page.close();
  return { classes, weeks, months, longestTask: longestTask(trace) };
}

/** Goes from week to week and opens the month a few times. Runs in the page. */
async function useCalendar() {
  const pause = (time) => new Promise((resolve) => setTimeout(resolve, time));
  const painted = async (act) => {
    const start = performance.now();
    act();
    await new Promise((resolve) => requestAnimationFrame(() => scheduler.postTask(resolve, { priority: 'user-blocking' })));
    const time = performance.now() - start;
    await pause(400);
    return time;
  };
  const calendar = document.querySelector('[role=radiogroup]');
  const turn = () => calendar.dispatchEvent(new KeyboardEvent('keydown', { key: 'ArrowDown', bubbles: true }));
  const weeks = [];
  const months = [];
  await pause(400);
  for (let time = 0; time < 8; time++) weeks.push(await painted(turn));
  for (let time = 0; time < 4; time++) {
    const month = document.querySelector('[aria-expanded]');
    months.push(await painted(() => month.click()));
    month.click();
    await pause(400);
  }
  return { weeks, months };
}

async function openTimetable(page) {
  await page.goto(`${server.url}/schedule`);
  await page.waitForFunction(() => performance.getEntriesByName('timetable:shown').length > 0);
}

async function turnAllWeeks(context) {
  const page = await context.newPage();
  const scripts = [];
  page.on('response', (response) => {
    if (response.request().resourceType() === 'script') scripts.push(response.body().then((body) => gzipSync(body).length));
  });
  const session = await context.newCDPSession(page);
  await session.send('Emulation.setCPUThrottlingRate', { rate: SLOWDOWN });
  await openTimetable(page);
  const needed = [...scripts];
  await page.evaluate(preparePage);
  const turn = (control, times, pause) =>
    page.evaluate(([name, count, rest]) => window.turnWeeks(name, count, rest), [control, times, pause]);

  // A student turns the weeks at once, while the app still has other things to do.
  await browser.startTracing(page, { categories: ['toplevel', 'devtools.timeline'] });
  const changes = [...(await turn('next-week', WEEKS, 400)), ...(await turn('previous-week', WEEKS, 400))];
  const trace = JSON.parse(String(await browser.stopTracing()));
  const heap = await usedHeap(session);
  await turn('next-week', WEEKS, 50);
  await turn('previous-week', WEEKS, 50);
  await page.waitForTimeout(1000);
  const heapGrowth = (await usedHeap(session)) - heap;
  const firstWeek = await page.evaluate(() => {
    const [mount] = performance.getEntriesByName('mount');
    const [shown] = performance.getEntriesByName('timetable:shown');
    return shown.startTime - mount.startTime;
  });
  const plainWeek = await measurePlainWeek(context, await page.evaluate(copyWeek));
  const colorTask = await measureColors(page);
  await page.close();
  return {
    firstWeek,
    plainWeek,
    painted: changes.map((change) => change.painted),
    missing: changes.filter((change) => !change.wasReady).length,
    redrawn: changes.reduce((sum, change) => sum + change.redrawn, 0),
    longestTask: longestTask(trace),
    colorTask,
    heap,
    heapGrowth,
    script: (await Promise.all(needed)).reduce((sum, size) => sum + size, 0),
  };
}

/** Scrolls through 1,000 records, whose pages load on the way, from the newest to the oldest. */
async function measureList(name, path, newest, oldest) {
  say(`${name}: 1,000 records`);
  const { context, first: page } = await openPhone({});
  const session = await context.newCDPSession(page);
  await session.send('Emulation.setCPUThrottlingRate', { rate: SLOWDOWN });
  await page.goto(server.url + path);
  // Looking for a text would be work for the measured page.
  const isAtOldest = () => page.evaluate((row) => document.querySelector(row) !== null, oldest);
  await page.locator(newest).first().waitFor();
  await page.waitForTimeout(1500);

  const swipe = async (by) => {
    await page.mouse.move(200, 500);
    await page.mouse.wheel(0, by);
    await page.waitForTimeout(60);
  };
  await browser.startTracing(page, { categories: ['toplevel', 'devtools.timeline'] });
  while (!(await isAtOldest())) await swipe(400);
  const trace = JSON.parse(String(await browser.stopTracing()));
  const heap = await usedHeap(session);
  for (let turn = 0; turn < 100; turn++) await swipe(turn < 50 ? -1500 : 1500);
  await page.waitForTimeout(1000);
  const growth = (await usedHeap(session)) - heap;
  await context.close();

  report(`${name}: longest task while scrolling`, [longestTask(trace)], ms, '50 ms');
  report(`${name}: heap at the oldest record`, [heap], mb);
  report(`${name}: heap gained by going up and down`, [growth], mb, 'level');
}

async function measureSkins() {
  say('A store of 300 skins');
  const { context, first: page } = await openPhone({});
  const session = await context.newCDPSession(page);
  await session.send('Emulation.setCPUThrottlingRate', { rate: SLOWDOWN });
  await page.goto(`${server.url}/skin-store`);
  await page.getByRole('textbox').waitFor();
  await page.waitForTimeout(3000);
  await browser.startTracing(page, { categories: ['toplevel', 'devtools.timeline'] });
  await page.mouse.move(200, 500);
  for (let swipe = 0; swipe < 120; swipe++) {
    await page.mouse.wheel(0, 400);
    await page.waitForTimeout(60);
  }
  const trace = JSON.parse(String(await browser.stopTracing()));
  await context.close();
  report('Skin store: longest task while scrolling', [longestTask(trace)], ms, '50 ms');
}

async function measureGrades() {
  say('The grades of 300 courses');
  const { context, first: page } = await openPhone({});
  const session = await context.newCDPSession(page);
  await session.send('Emulation.setCPUThrottlingRate', { rate: SLOWDOWN });
  await page.goto(`${server.url}/grades`);
  await page.getByRole('textbox').waitFor();
  await page.waitForTimeout(1500);
  const letters = await page.evaluate(typeLetters);
  await context.close();
  report('Grades: a letter typed in the search', letters, ms, '50 ms');
}

async function measurePartner() {
  say('A week of two, with 30 rules on each side');
  const { context, first: page } = await openPhone({});
  const session = await context.newCDPSession(page);
  await session.send('Emulation.setCPUThrottlingRate', { rate: SLOWDOWN });
  await page.goto(`${server.url}/partner/schedule`);
  await page.waitForFunction(() => performance.getEntriesByName('timetable:shown').length > 0);
  await page.waitForTimeout(3000);
  await browser.startTracing(page, { categories: ['toplevel', 'devtools.timeline'] });
  const views = await page.evaluate(changeViews);
  const trace = JSON.parse(String(await browser.stopTracing()));
  await context.close();

  report('Week of two: the tab is marked', views.flatMap(({ marked }) => marked), ms, '33 ms');
  for (const name of new Set(views.map((view) => view.name))) {
    report(`Week of two: ${name}`, views.filter((view) => view.name === name).map(({ shown }) => shown), ms, '250 ms');
  }
  report('Week of two: longest task', [longestTask(trace)], ms, '50 ms');
}

/** Goes through the four views three times. Runs in the page. */
async function changeViews() {
  const pause = (time) => new Promise((resolve) => setTimeout(resolve, time));
  const shownWeeks = () => performance.getEntriesByName('timetable:shown');
  const tabs = [...[...document.querySelectorAll('[role=tablist]')].at(-1).querySelectorAll('[role=tab]')];
  const views = [];
  for (const tab of [1, 2, 3, 0, 1, 2, 3, 0, 1, 2, 3, 0].map((place) => tabs[place])) {
    const before = shownWeeks().length;
    const start = performance.now();
    tab.click();
    await new Promise((resolve) => requestAnimationFrame(() => scheduler.postTask(resolve, { priority: 'user-blocking' })));
    const marked = tab.ariaSelected === 'true' ? performance.now() - start : Infinity;
    while (shownWeeks().length === before) await pause(5);
    views.push({ name: tab.ariaLabel, marked, shown: shownWeeks().at(-1).startTime - start });
    await pause(1200);
  }
  return views;
}

/** The notes of all versions come out of a page of a megabyte, while the student scrolls. */
async function measureAbout() {
  say('What is new in each version');
  const { context, first: page } = await openPhone({});
  const session = await context.newCDPSession(page);
  await session.send('Emulation.setCPUThrottlingRate', { rate: SLOWDOWN });
  // By then the app has started and is at rest.
  server.faults.add({ path: '/outside/app-store', times: 1, delay: 5000 });
  await page.goto(`${server.url}/about`);
  await page.getByText('Morvik', { exact: true }).first().waitFor();
  await page.waitForTimeout(2500);

  await browser.startTracing(page, { categories: ['toplevel', 'devtools.timeline'] });
  await page.mouse.move(200, 500);
  while (!(await page.evaluate(() => document.querySelector('[aria-label^="Show version history"]') !== null))) {
    await page.mouse.wheel(0, 100);
    await page.waitForTimeout(60);
  }
  const trace = JSON.parse(String(await browser.stopTracing()));
  await context.close();
  report('About: longest task while the notes are read', [longestTask(trace)], ms, '50 ms');
}

/** Searches for three letters and takes them back, a few times. Runs in the page. */
async function typeLetters() {
  const field = document.querySelector('input');
  const write = Object.getOwnPropertyDescriptor(HTMLInputElement.prototype, 'value').set;
  const times = [];
  for (const text of ['1', '12', '123', '12', '1', '', '计', '计算', '计', '']) {
    const start = performance.now();
    write.call(field, text);
    field.dispatchEvent(new Event('input', { bubbles: true }));
    await new Promise((resolve) => requestAnimationFrame(() => scheduler.postTask(resolve, { priority: 'user-blocking' })));
    times.push(performance.now() - start);
    await new Promise((resolve) => setTimeout(resolve, 400));
  }
  return times;
}

/** Down the plaza to its last post, then through the kinds and orders of its 60 posts with pictures. */
async function measurePlaza() {
  say('A plaza of 60 posts with pictures');
  const { context, first: page } = await openPhone({});
  const session = await context.newCDPSession(page);
  await session.send('Emulation.setCPUThrottlingRate', { rate: SLOWDOWN });
  await page.goto(`${server.url}/community`);
  await page.getByText(/^1 /).first().waitFor();
  await page.waitForTimeout(1500);

  const swipe = async (by) => {
    await page.mouse.move(200, 500);
    await page.mouse.wheel(0, by);
    await page.waitForTimeout(60);
  };
  const isAtLast = () => page.evaluate(() => document.querySelector('[aria-label^="60 "]') !== null);
  await browser.startTracing(page, { categories: ['toplevel', 'devtools.timeline'] });
  while (!(await isAtLast())) await swipe(400);
  const trace = JSON.parse(String(await browser.stopTracing()));
  for (let turn = 0; turn < 30; turn++) await swipe(-2000);
  await page.waitForTimeout(1000);
  const choices = await page.evaluate(chooseOnPlaza);
  await context.close();
  report('Plaza: longest task while scrolling', [longestTask(trace)], ms, '50 ms');
  report('Plaza: another kind or order painted', choices, ms, '100 ms');
}

/** Every order and kind, twice. Runs in the page. */
async function chooseOnPlaza() {
  const times = [];
  const choose = async (name) => {
    const start = performance.now();
    document.querySelector(`[role=tab][aria-label="${name}"], [role=radio][aria-label="${name}"]`).click();
    await new Promise((resolve) => requestAnimationFrame(() => scheduler.postTask(resolve, { priority: 'user-blocking' })));
    times.push(performance.now() - start);
    await new Promise((resolve) => setTimeout(resolve, 600));
  };
  for (let turn = 0; turn < 2; turn++) {
    for (const name of ['Needs', 'Market', 'Topics', 'Same School First', 'Recommended', 'Latest']) await choose(name);
  }
  return times;
}

/** A finger goes through the colours of the display settings, and the timetable above follows. */
async function measureColors(page) {
  await page.getByRole('button', { name: 'Schedule Settings' }).click();
  await page.getByRole('button', { name: 'Display Settings' }).click();
  await page.getByRole('button', { name: /^Course Text Color/ }).click();
  await page.waitForTimeout(1000);
  const swatches = await page.getByRole('button', { name: '#ffffff', exact: true }).boundingBox();
  await browser.startTracing(page, { categories: ['toplevel', 'devtools.timeline'] });
  await page.mouse.move(60, swatches.y - 240);
  await page.mouse.down();
  for (let step = 0; step < 60; step++) {
    await page.mouse.move(60 + step * 4.5, swatches.y - 240 + step * 2);
    await page.waitForTimeout(16);
  }
  await page.mouse.up();
  return longestTask(JSON.parse(String(await browser.stopTracing())));
}

/** Runs in the page. */
function preparePage() {
  /** React keeps the properties that it last drew an element with beside the element. */
  const drawnWith = (element) => element[Object.keys(element).find((key) => key.startsWith('__reactProps'))];
  const cards = () => [...document.querySelectorAll('[data-testid=course-card]')];
  const pause = (time) => new Promise((resolve) => setTimeout(resolve, time));
  const afterPaint = () =>
    new Promise((resolve) => requestAnimationFrame(() => scheduler.postTask(resolve, { priority: 'user-blocking' })));
  const isSeen = (card) => {
    const { left, right } = card.getBoundingClientRect();
    return left >= 0 && right <= innerWidth;
  };

  /** At most `times`, and not beyond the first or last week. */
  window.turnWeeks = async (control, times, rest) => {
    const changes = [];
    await pause(rest);
    const button = document.querySelector(`[data-testid=${control}]`);
    for (let time = 0; time < times && !button.ariaDisabled; time++) {
      const before = new Map(cards().map((card) => [card, drawnWith(card)]));
      const start = performance.now();
      // What follows once the week is seen, as the title does, isn't waited for.
      const shown = afterPaint();
      button.click();
      await shown;
      const painted = performance.now() - start;
      const seen = cards().filter(isSeen);
      await pause(rest);
      changes.push({
        painted,
        wasReady: seen.length > 0 && seen.every((card) => before.has(card)),
        redrawn: [...before].filter(([card, props]) => card.isConnected && drawnWith(card) !== props).length,
      });
    }
    return changes;
  };
}

/** The shown week as text, with all styles. Runs in the page. */
function copyWeek() {
  const week = document.querySelector('[data-testid=course-card]').closest('[data-testid=week]');
  const styles = [...document.styleSheets].flatMap(({ cssRules }) => [...cssRules].map(({ cssText }) => cssText));
  return { html: week.outerHTML, css: styles.join('\n') };
}

async function measurePlainWeek(context, week) {
  const page = await context.newPage();
  const session = await context.newCDPSession(page);
  await page.setContent(`<style>${week.css}</style>`);
  await session.send('Emulation.setCPUThrottlingRate', { rate: SLOWDOWN });
  const time = await page.evaluate(async (html) => {
    const start = performance.now();
    document.body.innerHTML = `<div style="position: fixed; inset: 0; display: flex; font-family: sans-serif">${html}</div>`;
    await new Promise((resolve) => requestAnimationFrame(() => scheduler.postTask(resolve, { priority: 'user-blocking' })));
    return performance.now() - start;
  }, week.html);
  await page.close();
  return time;
}

/** The longest task of the page's main thread. */
function longestTask({ traceEvents }) {
  const threads = traceEvents.filter(({ name, args }) => name === 'thread_name' && args.name === 'CrRendererMain');
  const tasks = threads.map(({ pid, tid }) =>
    traceEvents.filter((event) => event.pid === pid && event.tid === tid && event.name.endsWith('RunTask')),
  );
  // The page that turned its weeks is the busy one.
  const [busiest] = tasks.toSorted((a, b) => b.length - a.length);
  return Math.max(...busiest.map(({ dur = 0 }) => dur / 1000));
}

async function usedHeap(session) {
  await session.send('HeapProfiler.collectGarbage');
  return (await session.send('Runtime.getHeapUsage')).usedSize;
}

/** Every run lays out all weeks of courses that it never saw before; Node isn't slowed down, so its times count fourfold. */
async function measureLayoutIndex(table) {
  const load = (path) => tsImport(`../utils/timetable/${path}.ts`, import.meta.url);
  const [{ toCourseEntries }, { convertCoursesData }, { buildCourseLayoutIndex }, { DEFAULT_TIME_SLOTS }, weeks] =
    await Promise.all(['rows', 'courses', 'layout-index', 'defaults', 'weeks'].map(load));
  const ofTable = ({ tableId }) => tableId === table._id;
  const { courses, rules } = server.data;
  const records = { courses: courses.filter(ofTable), schedules: rules.filter(ofTable), adjustments: [] };
  const start = weeks.getTableStart(table);
  return Array.from({ length: 50 }, () => {
    const cards = convertCoursesData(toCourseEntries(records, table));
    const began = performance.now();
    for (let week = 1; week <= WEEKS; week++) {
      const days = weeks.getWeekDaysFromStartDate(weeks.getWeekStartDate(week, start));
      buildCourseLayoutIndex(cards, week, days, 'all', DEFAULT_TIME_SLOTS);
    }
    return ((performance.now() - began) / WEEKS) * SLOWDOWN;
  });
}
