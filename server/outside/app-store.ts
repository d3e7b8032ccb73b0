import { Hono } from 'hono';
import type { World } from '../app';
import type { Env } from '../reply';

interface Release {
  version: string;
  /** How long ago it came out. */
  daysAgo: number;
  notes: { zh: string; en: string };
}

/** The newest first. Notes may hold anything that a page's script has to keep apart. */
const RELEASES: Release[] = [
  {
    version: '1.0.0',
    daysAgo: 4,
    notes: {
      zh: '成绩有了走势图，一眼看出每个学期的变化。\n课程可以按住拖动，只改这一周，或者每周都改。\n没有网络时，课表照样能看。',
      en: 'Your grades now show how they change from term to term.\nTouch and hold a class to move it for this week or for every week.\nYour schedule is there even when you’re offline.',
    },
  },
  {
    version: '0.9.2',
    daysAgo: 30,
    notes: {
      zh: '课程名里的引号和括号现在照原样显示，例如 "C++ {进阶}"。\n重启手机后，上课提醒不再丢失。',
      en: 'Names with quotes and braces are shown as they are: "C++ {Advanced}".\nReminders outlive a restart of the phone.',
    },
  },
  {
    version: '0.9.1',
    daysAgo: 51,
    notes: { zh: '导入会记住你的学校。\n小组件跟随所选字体。', en: 'The import remembers your school.\nWidgets follow the chosen font.' },
  },
  { version: '0.9.0', daysAgo: 80, notes: { zh: '支持从图片导入课表。', en: 'Import a timetable from a picture.' } },
  { version: '0.8.0', daysAgo: 122, notes: { zh: '', en: '' } },
];

/** Two countries know the app, each in its language. One has nothing to say, and the others don't exist. */
const COUNTRIES: Record<string, 'zh' | 'en' | undefined> = { cn: 'zh', us: 'en', jp: undefined, tw: undefined };

/** The store of another maker's phones, where the notes of all versions stand. */
export const appStore = ({ now }: World) => {
  const dayOf = ({ daysAgo }: Release) => new Date(now().getTime() - daysAgo * 86_400_000).toISOString();

  return new Hono<Env>()
    .get('/lookup', (c) => {
      const { country = '', bundleId } = c.req.query();
      if (!Object.hasOwn(COUNTRIES, country)) return c.notFound();
      const language = COUNTRIES[country];
      if (!language || bundleId !== 'com.brelmot.vuq') return c.json({ resultCount: 0, results: [] });
      const [newest] = RELEASES;
      const found = {
        version: newest.version,
        releaseNotes: newest.notes[language],
        currentVersionReleaseDate: dayOf(newest),
        trackViewUrl: new URL(`/outside/app-store/${country}/app`, c.req.url).href,
      };
      return c.json({ resultCount: 1, results: [found] });
    })
    .get('/:country{cn|us}/app', (c) => {
      const language = COUNTRIES[c.req.param('country')] ?? 'en';
      const items = RELEASES.map((release) => ({
        $kind: 'TitledParagraph',
        text: release.notes[language],
        style: 'detail',
        primarySubtitle: language === 'zh' ? `版本 ${release.version}` : release.version,
        secondarySubtitle: dayOf(release).slice(0, 10),
      }));
      return c.html(productPage(items));
    });
};

/** Scripts and pictures that the page brings along for itself; a real one is as long. */
const BALLAST = JSON.stringify(
  Array.from({ length: 7000 }, (_, place) => ({
    $kind: 'Artwork',
    template: `/image/thumb/Purple${place}/{w}x{h}{c}.{f}`,
    backgroundColor: { red: place / 7000, green: 0.46, blue: 1 },
  })),
);

function productPage(items: object[]): string {
  const shelves = {
    artwork: '$BALLAST',
    mostRecentVersion: {
      title: 'What’s New',
      items: items.slice(0, 1),
      seeAllAction: { title: 'Version History', pageData: { shelves: [{ title: null }, { items }] } },
    },
    privacyHeader: { title: 'App Privacy' },
  };
  // A "<" could end the script that holds the data.
  const data = JSON.stringify(shelves).replaceAll('<', '\\u003c').replace('"$BALLAST"', () => BALLAST);
  return `<!doctype html><html lang="en"><meta charset="utf-8"><title>Morvik</title><h1>Morvik</h1>
<script type="application/json" id="serialized-server-data">${data}</script></html>`;
}
