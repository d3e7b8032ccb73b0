import { availableParallelism } from 'node:os';
import { defineConfig } from '@playwright/test';

// The local server runs in here. Its term must begin on the same Monday as the phone's, wherever this machine stands.
process.env.TZ = 'Asia/Shanghai';

/** Journeys through the built app in a phone-sized browser; `npm test` builds it and finds the browser. */
export default defineConfig({
  testDir: 'tests',
  testMatch: '*.spec.ts',
  outputDir: '.local/journeys',
  fullyParallel: true,
  // A journey waits half of its time.
  workers: Math.max(2, Math.floor(availableParallelism() * 0.75)),
  // A busy machine can upset a journey; the report names every one that needed its second try.
  retries: 1,
  timeout: 60_000,
  expect: { timeout: 10_000 },
  reporter: [['list']],
  use: {
    viewport: { width: 390, height: 844 },
    isMobile: true,
    hasTouch: true,
    locale: 'en-US',
    timezoneId: process.env.TZ,
    launchOptions: { executablePath: process.env.MORVIK_BROWSER || undefined },
    // Half the work of a journey, so only where the first try has failed.
    trace: 'on-first-retry',
  },
});
