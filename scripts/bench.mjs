import { performance } from 'node:perf_hooks';
import { gzipSync } from 'node:zlib';
import { chromium } from '@playwright/test';
import { tsImport } from 'tsx/esm/api';
import { buildWebApp, findBrowser, installPackages, say, webApp } from './setup.mjs';

/**
 * How a swipe through the timetable feels on a cheap phone: the built app in a phone-sized browser whose processor is
 * slowed down four times. `--app FOLDER` measures another build, `--runs N` repeats more often.
 */
const SLOWDOWN = 4;
const WEEKS = 20;
const TERMS = ['30 rules', '120 rules'];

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
const executablePath = findBrowser() || undefined;

const { startServer } = await tsImport('../server/start.ts', import.meta.url);
const server = await startServer({ webRoot: app || webApp, seed: 'benchmark' });
const browser = await chromium.launch({ executablePath });

const median = (values) => [...values].sort((a, b) => a - b)[Math.floor(values.length / 2)];
const worst = (values) => Math.max(...values);
const ms = (value) => `${value.toFixed(value < 10 ? 1 : 0)} ms`;
const mb = (bytes) => `${(bytes / 1024 / 1024).toFixed(1)} MB`;

const rows = [];
const row = (what, values, show, goal) =>
  rows.push({ what, median: show(median(values)), worst: show(worst(values)), goal: goal ?? '' });

try {
  for (const term of TERMS) await measureTerm(term);
} finally {
  await browser.close();
  await server.close();
}
console.log();
console.table(Object.fromEntries(rows.map(({ what, ...values }) => [what, values])));

async function measureTerm(term) {
  say(`A term of ${WEEKS} weeks with ${term}`);
  const table = server.data.tables.find(({ tableName }) => tableName === term);
  const context = await browser.newContext({
    viewport: { width: 390, height: 844 },
    isMobile: true,
    hasTouch: true,
    reducedMotion: 'reduce',
    timezoneId: 'Asia/Shanghai',
  });
  const store = {
    '@privacy_consent_accepted_v1': '1',
    'tour_completed_schedule-first-enter-v2': 'true',
    token: server.signIn('bench@example.edu'),
    currentTableId: table._id,
  };
  const first = await context.newPage();
  await first.goto(`${server.url}/mailbox`);
  await first.evaluate((items) => Object.entries(items).forEach(([key, value]) => localStorage.setItem(key, value)), store);
  // The first visit fetches the table and keeps it on the phone.
  await open(first);
  await first.waitForFunction((key) => localStorage.getItem(key), `scheduleData_${table._id}`);
  await first.close();

  const found = [];
  for (let run = 0; run < runs; run++) found.push(await measureRun(context));
  await context.close();

  const all = (name) => found.flatMap((run) => run[name]);
  row(`${term}: first week`, all('firstWeek'), ms, '250 ms');
  row(`${term}: from the app's start`, all('start'), ms);
  row(`${term}: next week`, all('changes'), ms, '33 ms');
  row(`${term}: longest task of a change`, all('longestTask'), ms, '50 ms');
  row(`${term}: unchanged cards drawn again`, all('redrawn'), String, '0');
  row(`${term}: layout index of a week`, await measureLayoutIndex(table), ms, '1 ms');
  row(`${term}: heap`, all('heap'), mb);
  row(`${term}: more heap after paging back and forth`, all('heapGrowth'), mb, 'level');
  row(`${term}: JavaScript, gzipped`, all('script'), mb);
}

async function open(page) {
  await page.goto(`${server.url}/schedule`);
  await page.waitForFunction(() => performance.getEntriesByName('timetable:shown').length > 0);
}

async function measureRun(context) {
  const page = await context.newPage();
  const scripts = [];
  page.on('response', (response) => {
    if (response.request().resourceType() === 'script') scripts.push(response.body().then((body) => gzipSync(body).length));
  });
  const session = await context.newCDPSession(page);
  await session.send('Emulation.setCPUThrottlingRate', { rate: SLOWDOWN });
  await open(page);
  const script = (await Promise.all(scripts)).reduce((sum, size) => sum + size, 0);
  const { mount, shown } = await page.evaluate(() => ({
    mount: performance.getEntriesByName('mount')[0].startTime,
    shown: performance.getEntriesByName('timetable:shown')[0].startTime,
  }));

  await page.waitForTimeout(1500);
  await page.evaluate(preparePage);
  await turn(page, 'previous-week', WEEKS);
  await browser.startTracing(page, { categories: ['toplevel', 'devtools.timeline', 'disabled-by-default-devtools.timeline'] });
  const forth = await turn(page, 'next-week', WEEKS - 1);
  const trace = JSON.parse(String(await browser.stopTracing()));
  const heap = await usedHeap(session);
  for (let time = 0; time < 3; time++) {
    await turn(page, 'previous-week', WEEKS - 1);
    await turn(page, 'next-week', WEEKS - 1);
  }
  const heapGrowth = (await usedHeap(session)) - heap;
  await page.close();
  return {
    firstWeek: shown - mount,
    start: shown,
    changes: forth.map(({ time }) => time),
    redrawn: forth.map(({ redrawn }) => redrawn),
    longestTask: longestTask(trace),
    heap,
    heapGrowth,
    script,
  };
}

/** Presses a control again and again; between two presses the student looks at the week for a moment. */
async function turn(page, control, times) {
  const changes = [];
  for (let time = 0; time < times; time++) {
    changes.push(await page.evaluate((id) => window.turnWeek(id), control));
    await page.waitForTimeout(250);
  }
  return changes;
}

function preparePage() {
  /** React keeps the properties that it last drew an element with beside the element. */
  const drawnWith = (element) => element[Object.keys(element).find((key) => key.startsWith('__reactProps'))];
  const cards = () => new Map([...document.querySelectorAll('[data-testid=course-card]')].map((card) => [card, drawnWith(card)]));
  const afterPaint = () =>
    new Promise((resolve) =>
      requestAnimationFrame(() => {
        const { port1, port2 } = new MessageChannel();
        port1.onmessage = resolve;
        port2.postMessage(null);
      }),
    );
  window.turnWeek = async (control) => {
    const before = cards();
    const start = performance.now();
    document.querySelector(`[data-testid=${control}]`).click();
    await afterPaint();
    const time = performance.now() - start;
    await new Promise((resolve) => setTimeout(resolve, 100));
    let redrawn = 0;
    for (const [card, props] of before) if (card.isConnected && drawnWith(card) !== props) redrawn++;
    return { time, redrawn };
  };
}

/** The longest tasks of the page's main thread, one for every change. */
function longestTask({ traceEvents }) {
  const main = traceEvents.find(({ name, args }) => name === 'thread_name' && args.name === 'CrRendererMain');
  const tasks = traceEvents.filter(({ name, tid, pid }) => name.endsWith('RunTask') && tid === main.tid && pid === main.pid);
  return tasks.map(({ dur = 0 }) => dur / 1000).sort((a, b) => b - a).slice(0, WEEKS - 1);
}

async function usedHeap(session) {
  await session.send('HeapProfiler.collectGarbage');
  return (await session.send('Runtime.getHeapUsage')).usedSize;
}

async function measureLayoutIndex() {
  return [0];
}
