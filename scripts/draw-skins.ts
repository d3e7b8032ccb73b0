/**
 * `npx tsx scripts/draw-skins.ts` draws the skins of the local server: wallpapers, photographs of the timetable that wears
 * them, a video. Only some of it: `npx tsx scripts/draw-skins.ts wallpapers|photographs|video`.
 */
import { mkdirSync, writeFileSync } from 'node:fs';
import { chromium, type Browser } from '@playwright/test';
import sharp from 'sharp';
import { SKINS } from '@/server/seeds/themes';
import { startServer } from '@/server/start';
import { svg } from './avatars/pen';
import { buildWebApp, findBrowser } from './setup.mjs';
import { VIEW, WALLPAPERS } from './skins/wallpapers';

const FOLDER = 'server/pictures/skins';

async function drawWallpapers() {
  for (const [name, draw] of Object.entries(WALLPAPERS)) {
    const picture = sharp(Buffer.from(svg(draw(), VIEW)), { density: (72 * 1080) / VIEW[2] });
    await picture.clone().resize(1080, 1920).webp({ quality: 82, effort: 6 }).toFile(`${FOLDER}/${name}.webp`);
    await picture.clone().resize(360, 640).webp({ quality: 80, effort: 6 }).toFile(`${FOLDER}/${name}-small.webp`);
  }
}

/** From the head of the tab down to a little below the sixth period; and the evening, down to the tab bar. */
const SHOWN = [0, 292];
const SIZE = { x: 0, width: 390, height: 476 };

/** Of Lin's many kinds of rows and classes, a small picture shows only the usual ones. */
const PLAIN_WEEK = {
  showSun: false,
  showLunchBreak: false,
  showMorningStudy: false,
  showEveningStudy: false,
  otherWeekCourseDisplayMode: 'hidden' as const,
  showOtherWeekCourse: false,
};

/** The real timetable wears each skin, so that no preview promises what the app doesn't draw. */
async function photograph(browser: Browser) {
  const now = new Date('2026-10-27T07:20+08:00');
  for (const { config, previewImages = [] } of SKINS) {
    if (previewImages.length === 0) continue;
    const server = await startServer({ webRoot: 'dist/web', now: () => now });
    const [table] = server.data.tables;
    const tableBackgroundImage = server.url + config.tableBackgroundImage;
    Object.assign(server.data.configs[table._id], PLAIN_WEEK, config, { tableBackgroundImage });

    const context = await browser.newContext({
      viewport: { width: 390, height: 844 },
      deviceScaleFactor: 2,
      isMobile: true,
      hasTouch: true,
      locale: 'zh-CN',
      timezoneId: 'Asia/Shanghai',
    });
    const page = await context.newPage();
    await page.clock.install({ time: now });
    await page.goto(`${server.url}/mailbox`);
    const stored = {
      '@privacy_consent_accepted_v1': '1',
      'tour_completed_schedule-first-enter-v2': 'true',
      token: server.signIn('lin@example.edu'),
    };
    await page.evaluate((items) => Object.entries(items).forEach(([key, value]) => localStorage.setItem(key, value)), stored);
    await page.goto(`${server.url}/schedule`);
    await page.getByTestId('course-card').first().waitFor();
    await page.waitForLoadState('networkidle');
    // Until nothing fades any more.
    await page.clock.runFor(3500);
    await page.waitForTimeout(500);
    for (const [at, file] of previewImages.entries()) {
      const picture = await page.screenshot({ clip: { ...SIZE, y: SHOWN[at] } });
      await sharp(picture).webp({ quality: 80, effort: 6 }).toFile(`server${file}`);
    }
    await context.close();
    await server.close();
  }
}

async function film(browser: Browser) {
  const page = await browser.newPage();
  await page.addScriptTag({ path: 'scripts/skins/fireflies.js' });
  const video = await page.evaluate<string>('recordFireflies({ width: 540, height: 960, seconds: 6 })');
  writeFileSync(`${FOLDER}/fireflies.mp4`, Buffer.from(video, 'base64'));
}

async function main() {
  const [only] = process.argv.slice(2);
  const isWanted = (part: string) => !only || only === part;
  mkdirSync(FOLDER, { recursive: true });
  if (isWanted('wallpapers')) await drawWallpapers();
  const browser = await chromium.launch({ executablePath: findBrowser() || undefined });
  if (isWanted('photographs')) {
    buildWebApp();
    await photograph(browser);
  }
  if (isWanted('video')) await film(browser);
  await browser.close();
}

void main();
