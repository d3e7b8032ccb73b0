import { join } from 'node:path';
import { expect, test as base, type Page } from '@playwright/test';
import { startServer, type LocalServer } from '@/server/start';
import { profileOf } from '@/server/api/user';

interface Opening {
  /** Signs this student of the seed in beforehand, without a code. */
  as?: string;
  /** False shows the privacy notice, as on a first start. */
  consent?: boolean;
  /** Anything else the phone's store already holds, by key. */
  store?: Record<string, string>;
}

/** The app in a phone-sized browser with a local server of its own. */
export class App {
  constructor(
    readonly page: Page,
    readonly server: LocalServer,
  ) {}

  /** Starts the app at an address. */
  async open(path: string, { as, consent = true, store = {} }: Opening = {}) {
    const before = {
      ...(consent && { '@privacy_consent_accepted_v1': '1' }),
      ...(as && this.signIn(as)),
      ...store,
    };
    // Once only: what the app stores or removes later must survive a reload.
    await this.page.goto(`${this.server.url}/mailbox`);
    await this.page.evaluate((items) => {
      for (const [key, value] of Object.entries(items)) localStorage.setItem(key, value);
    }, before);
    await this.page.goto(this.server.url + path);
  }

  /** For the pages that are opened from now on. */
  async allowNotifications() {
    await this.page.context().grantPermissions(['notifications']);
    // A browser without a window asks, and is granted it, but never remembers.
    await this.page.addInitScript(() => Object.defineProperty(Notification, 'permission', { get: () => 'granted' }));
  }

  /** What signing in leaves on the phone. */
  private signIn(email: string) {
    const account = this.server.data.accounts.find((one) => one.email === email)!;
    return { token: this.server.signIn(email), userInfo: JSON.stringify(profileOf(this.server.data, account, new Date(), this.server.url)) };
  }

  /** The tick that signing in asks for. While the sign-in page opens, the page before it still has boxes of its own. */
  get agreement() {
    return this.page.getByRole('checkbox', { name: /Terms of Service/ });
  }

  /** Signs in on the sign-in page, by the code that comes by mail. */
  async signInByMail(email: string) {
    const { page } = this;
    await this.agreement.click();
    await page.getByLabel('Enter your email').fill(email);
    await page.getByLabel('Enter your email').press('Enter');
    const code = page.getByLabel('Verification Code');
    await expect(code).toBeFocused();
    await code.fill(this.server.mailbox.codeFor(email)!);
  }

  /** The message box on screen. */
  get dialog() {
    return this.page.getByRole('alertdialog');
  }

  /** Closes the layer on screen. It hears the keys once the focus is in it, a moment after it is seen. */
  async escape() {
    await expect(this.page.locator('[aria-modal] :focus')).toHaveCount(1);
    await this.page.keyboard.press('Escape');
  }

  /** Keeps a finger where it is, by the page's own clock: the page of a busy machine hears late of a touch. */
  async hold(milliseconds = 400) {
    await this.page.mouse.down();
    await this.rest(milliseconds);
  }

  private rest(milliseconds: number) {
    return this.page.evaluate((time) => new Promise((rested) => setTimeout(rested, time)), milliseconds);
  }

  /** A finger that comes down at the first place and goes through the others. */
  swipe(...places: { x: number; y: number }[]) {
    return this.drag(0, ...places);
  }

  /** The same, but it first holds what it has touched. */
  async drag(milliseconds: number, ...places: { x: number; y: number }[]) {
    const session = await this.page.context().newCDPSession(this.page);
    const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', ...touchPoints: { x: number; y: number }[]) =>
      session.send('Input.dispatchTouchEvent', { type, touchPoints });
    await touch('touchStart', places[0]);
    if (milliseconds) await this.rest(milliseconds);
    for (const place of places.slice(1)) await touch('touchMove', place);
    await touch('touchEnd');
  }

  /** Pulls the page down to load it anew. */
  pull() {
    return this.swipe(...[300, 330, 360, 400].map((y) => ({ x: 200, y })));
  }

  /** "hidden" as soon as another app lies before this one. */
  turn(seen: 'hidden' | 'visible') {
    return this.page.evaluate((value) => {
      Object.defineProperty(Document.prototype, 'visibilityState', { configurable: true, get: () => value });
      document.dispatchEvent(new Event('visibilitychange'));
    }, seen);
  }

  stored(key: string) {
    return this.page.evaluate((name) => localStorage.getItem(name), key);
  }
}

/** Something that happens when the test says so, however long the machine takes for what comes before. */
export function createMoment() {
  let come = () => {};
  const hasCome = new Promise<void>((resolve) => (come = resolve));
  return { come, hasCome };
}

interface Options {
  /** Milliseconds between the steps of slow work, for a test that must act in between. */
  pace: number | undefined;
  /** The time at which the test begins, on the phone and on the server: "2026-10-27T10:20+08:00". */
  now: string | undefined;
}

export const test = base.extend<{ app: App } & Options>({
  pace: [undefined, { option: true }],
  now: [undefined, { option: true }],
  app: async ({ page, pace, now }, provide) => {
    const time = now ? new Date(now) : undefined;
    if (time) await page.clock.install({ time });
    const server = await startServer({ webRoot: join(__dirname, '..', 'dist', 'web'), pace, now: time && (() => time) });
    await provide(new App(page, server));
    await server.close();
  },
});

export { expect };
