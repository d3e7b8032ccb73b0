/**
 * `npx tsx scripts/make-documents.ts` makes the files of the local server's library, and pictures of their first pages. It
 * needs Chromium and a Chinese font on this machine.
 */
import { mkdirSync, rmSync, writeFileSync } from 'node:fs';
import { chromium } from '@playwright/test';
import sharp from 'sharp';
import { makeOfficeFiles } from './documents/office';
import { PRINTED, STYLE } from './documents/pages';
import { findBrowser } from './setup.mjs';

const FOLDER = 'server/documents';
const WIDTH = 720;

async function main() {
  rmSync(FOLDER, { recursive: true, force: true });
  mkdirSync(FOLDER, { recursive: true });
  for (const [name, bytes] of Object.entries(await makeOfficeFiles())) writeFileSync(`${FOLDER}/${name}`, bytes);

  const browser = await chromium.launch({ executablePath: findBrowser() || undefined });
  const page = await browser.newPage({ viewport: { width: 794, height: 1123 }, deviceScaleFactor: 2 });
  for (const { name, language, pages, previews } of PRINTED) {
    const sections = pages.map((content) => `<section>${content}</section>`).join('');
    await page.setContent(`<!doctype html><html lang="${language}"><style>${STYLE}</style><body>${sections}</body></html>`);
    writeFileSync(`${FOLDER}/${name}.pdf`, await page.pdf({ preferCSSPageSize: true, printBackground: true }));
    const shown = await page.locator('section').all();
    for (const [place, section] of shown.slice(0, previews).entries()) {
      const picture = sharp(await section.screenshot()).resize(WIDTH).webp({ quality: 60, effort: 6 });
      await picture.toFile(`${FOLDER}/${name}-${place + 1}.webp`);
    }
  }
  await browser.close();
}

void main();
