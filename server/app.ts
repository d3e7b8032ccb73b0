import { BlockList, isIPv4 } from 'node:net';
import { Hono } from 'hono';
import { cors } from 'hono/cors';
import { agreements } from './api/agreements';
import { appConfig } from './api/app-config';
import { bindings } from './api/bindings';
import { community, ownPosts } from './api/community';
import { documentSharePage, documentShares } from './api/document-shares';
import { documentFiles, documents } from './api/documents';
import { exploreConfig } from './api/explore';
import { exploreSubmissions } from './api/explore-submissions';
import { feedback } from './api/feedback';
import { grades } from './api/grades';
import { login } from './api/login';
import { notifications, pushEndpoints } from './api/notifications';
import { parse } from './api/parse';
import { parseRules } from './api/parse-rules';
import { partner } from './api/partner';
import { schedule } from './api/schedule';
import { schools } from './api/schools';
import { themePictures, themes } from './api/themes';
import { timeNodes } from './api/time-nodes';
import { updates } from './api/updates';
import { storage, upload } from './api/upload';
import { user } from './api/user';
import { closeReviewedAccounts } from './closed-accounts';
import { control } from './control';
import { envelope } from './envelope';
import type { Faults } from './faults';
import { appStore } from './outside/app-store';
import { fonts } from './outside/fonts';
import { guides } from './outside/guides';
import { holidays } from './outside/holidays';
import type { OtherApps } from './outside/other-apps';
import { practiceSchool } from './outside/practice-school/site';
import { sites } from './outside/sites';
import { wallpaperSite } from './outside/wallpaper-site';
import { ipPlace, places, weather } from './outside/weather';
import { campus } from './pages/campus/site';
import { helpArticle } from './pages/help-article';
import { mailboxPage, type Mailbox } from './pages/mailbox';
import { phone } from './pages/phone/site';
import { pictures } from './pages/pictures';
import { pushesPage } from './pages/pushes';
import { shares } from './pages/samples/shares';
import { samples } from './pages/samples/site';
import { faces } from './people';
import { refused, Refusal, type Env } from './reply';
import { needsSession } from './sessions';
import type { Store } from './store';

/** What all resource groups share. */
export interface World {
  store: Store;
  mailbox: Mailbox;
  faults: Faults;
  otherApps: OtherApps;
  now(): Date;
  say(line: string): void;
  /** Milliseconds between the steps of work that takes its time in production. */
  pace: number;
}

export function createApp(world: World, { controlled = false } = {}) {
  const { store, mailbox, faults, say } = world;
  const app = new Hono<Env>();

  app.use(async (c, next) => {
    // Pages of the internet that are open in the same browser must not reach the mailbox or the data.
    const { host, origin } = c.req.header();
    if (!isAtHome(`http://${host}`) || (origin && origin !== 'null' && !isAtHome(origin))) {
      return c.text('This server answers its own machine only.', 403);
    }
    await next();
  });
  app.use(cors({ origin: (origin) => (isAtHome(origin) ? origin : null), maxAge: 600 }));
  app.use(faults.strike);

  app.use('/api/*', async (c, next) => {
    const start = performance.now();
    await next();
    if (c.req.method !== 'GET') store.save();
    // The path alone: queries may hold codes and enciphered texts.
    say(`${c.req.method} ${c.req.path} ${c.res.status} ${Math.round(performance.now() - start)} ms`);
  });
  app.use('/api/*', envelope);
  app.use('/api/*', closeReviewedAccounts(world));

  // These never ask who it is. The groups stand in the order of their paths, here and below.
  app.route('/api', updates());
  app.route('/api/agreements', agreements());
  app.route('/api/app-config', appConfig());
  app.route('/api/app-config', exploreConfig());
  app.route('/api/document-shares', documentShares(world));
  app.route('/api/login', login(world));

  // These belong to a signed-in student, except for the reads marked `guestsToo`.
  app.use('/api/*', needsSession(store.data));
  app.route('/api/community/posts', community(world));
  app.route('/api/documents', documents(world));
  app.route('/api/explore-submissions', exploreSubmissions(world));
  app.route('/api/feedback', feedback(world));
  app.route('/api/grades', grades(world));
  app.route('/api/parse', parse(world));
  app.route('/api/parse-rules', parseRules());
  app.route('/api/partner', partner(world));
  app.route('/api/schedule', schedule(world));
  app.route('/api/schools', schools());
  app.route('/api/themes', themes(world));
  app.route('/api/time-nodes', timeNodes(world));
  app.route('/api/upload', upload(world));
  app.route('/api/user', user(world));
  app.route('/api/user', bindings(world));
  app.route('/api/user/notifications', notifications(world));
  app.route('/api/user/posts', ownPosts(world));
  app.route('/api/user/push-endpoint', pushEndpoints(world));
  app.all('/api/*', () => {
    throw new Refusal(404, '接口不存在');
  });

  // Services of others, which know nothing of our students. The build settings lead to them.
  app.route('/outside/app-store', appStore(world));
  app.route('/outside/fonts', fonts());
  app.route('/outside/guides', guides());
  app.route('/outside/holidays', holidays(world));
  app.route('/outside/ip-place', ipPlace());
  app.route('/outside/places', places());
  app.get('/outside/reachable', (c) => c.body(null, 204));
  app.route('/outside/sites', sites());
  app.route('/outside/wallpapers', wallpaperSite());
  app.route('/outside/weather', weather(world));
  app.all('/outside/*', (c) => c.notFound());

  app.route('/campus', campus());
  app.route('/blog', helpArticle());
  app.route('/document-files', documentFiles(world));
  app.route('/document-share', documentSharePage(world));
  app.route('/faces', faces());
  app.route('/mailbox', mailboxPage(mailbox));
  app.route('/pictures', pictures());
  app.route('/pictures/skins', themePictures());
  app.route('/phone', phone(world));
  app.route('/practice-school', practiceSchool(world));
  app.route('/pushes', pushesPage(world));
  app.route('/samples', samples());
  app.route('/share_schedule', shares(world));
  app.route('/storage', storage(world));
  if (controlled) app.route('/control', control(world));

  app.onError((error, c) => {
    if (error instanceof Refusal) return refused(c, error);
    console.error(error);
    return refused(c, new Refusal(500, 'Internal server error'));
  });

  return app;
}

const homeAddresses = new BlockList();
homeAddresses.addSubnet('127.0.0.0', 8);
homeAddresses.addSubnet('10.0.0.0', 8);
homeAddresses.addSubnet('172.16.0.0', 12);
homeAddresses.addSubnet('192.168.0.0', 16);

/**
 * This machine by its own addresses and by those of the network at home. Names can be made to lead here from
 * outside, so only "localhost" and what stands before it count: browsers lead those here without asking anybody.
 */
function isAtHome(origin: string): boolean {
  if (!URL.canParse(origin)) return false;
  const { hostname } = new URL(origin);
  return /^(.+\.)?localhost$/.test(hostname) || (isIPv4(hostname) && homeAddresses.check(hostname));
}
