import { join } from 'node:path';
import { Hono } from 'hono';
import { z } from 'zod';
import type { ThemeConfig, ThemeItem } from '@/api/themes';
import { DEFAULT_SCHEDULE_DISPLAY_SETTINGS } from '@/utils/timetable/display-settings';
import type { World } from '../app';
import { pictureFiles } from '../pages/picture-files';
import { bodyOf, ok, pictureAddress, Refusal, type Env } from '../reply';
import { onlyOnce } from '../repeats';
import { guestsToo } from '../sessions';
import { areaData, newId, type Data } from '../store';

interface StoredTheme extends ThemeItem {
  config: ThemeConfig;
  downloads: number;
  /** When it was looked at and let into the store, in milliseconds. */
  activeFrom: number;
}

const kept = areaData('themes', { themes: [] as StoredTheme[] });

/** Puts a skin into the store, behind the others. */
export function addTheme(data: Data, theme: Omit<ThemeItem, '_id'> & Pick<StoredTheme, 'config'>, activeFrom = 0): StoredTheme {
  const stored = { isDefault: false, isActive: true, downloads: 0, ...theme, _id: newId(), activeFrom };
  kept(data).themes.push(stored);
  return stored;
}

/** As long as somebody takes to look at a skin. */
const REVIEW = 60_000;

const DISPLAY_KEYS = Object.keys(DEFAULT_SCHEDULE_DISPLAY_SETTINGS);

const submission = z.object({
  name: z.string().trim().min(1).max(30),
  description: z.string().trim().max(200),
  previewImages: z.array(z.url()),
  config: z.record(z.string(), z.union([z.string(), z.number(), z.boolean()])),
  tags: z.array(z.string().trim().min(1)),
});

export function themes(world: World) {
  const { store, now } = world;
  const { data } = store;
  const active = () => kept(data).themes.filter(({ activeFrom }) => activeFrom <= now().getTime());
  const byId = (id: string) => active().find(({ _id }) => _id === id);

  return new Hono<Env>()
    .get('/active', guestsToo, (c) => ok(c, active().map((theme) => recordOf(theme, c.req.url))))
    .get('/:id', guestsToo, (c) => {
      const theme = byId(c.req.param('id'));
      return ok(c, theme && recordOf(theme, c.req.url));
    })
    .post('/:id/downloads', (c) => {
      const theme = byId(c.req.param('id'));
      if (!theme) throw new Refusal(404, '皮肤不存在');
      theme.downloads++;
      return ok(c);
    })
    .post('/submit', onlyOnce(world), async (c) => {
      const given = await bodyOf(c, submission);
      const strange = Object.keys(given.config).find((key) => !DISPLAY_KEYS.includes(key));
      if (strange) throw new Refusal(400, `皮肤只能包含显示设置：${strange}`);
      const own = (address: string) => ownPath(address, c.req.url);
      const { tableBackgroundImage: image, tableBackgroundVideo: video } = given.config;
      const config = {
        ...given.config,
        ...(image && { tableBackgroundImage: own(String(image)) }),
        ...(video && { tableBackgroundVideo: own(String(video)) }),
      };
      const previewImages = given.previewImages.map(own);
      const theme = addTheme(
        data,
        { ...given, previewImages, config, author: c.get('account').nickname },
        now().getTime() + REVIEW,
      );
      return ok(c, recordOf(theme, c.req.url), { message: '提交成功' });
    });
}

/** Only what lies on this server: others could put something else behind their addresses later. */
function ownPath(address: string, asked: string): string {
  const { host } = new URL(asked);
  const { pathname, host: given } = URL.canParse(address) ? new URL(address) : { pathname: '', host: '' };
  if (given !== host) throw new Refusal(400, '图片和视频需要先上传');
  return pathname;
}

/** Pictures of this server get its whole address, by the name under which the phone reaches it. */
function recordOf({ activeFrom, ...theme }: StoredTheme, asked: string): ThemeItem {
  const { tableBackgroundImage: image, tableBackgroundVideo: video } = theme.config;
  return {
    ...theme,
    previewImages: theme.previewImages?.map((picture) => pictureAddress(picture, asked)),
    config: {
      ...theme.config,
      ...(image && { tableBackgroundImage: pictureAddress(image, asked) }),
      ...(video && { tableBackgroundVideo: pictureAddress(video, asked) }),
    },
  };
}

/** Backgrounds and previews, drawn by scripts/draw-skins.ts. */
export const themePictures = () => pictureFiles(join(__dirname, '..', 'pictures', 'skins'), 'webp', 'mp4');
