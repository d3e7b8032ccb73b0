import type { ExternalThemePage, ThemeConfig, ThemeItem } from '@/api/themes';
import { uploadFileDirectly } from '@/api/upload';
import { translate } from '@/i18n/lookup';
import { deleteFile, downloadFile, folderIn } from '@/utils/files/local-files';
import { serviceAddress } from '@/utils/http/config';
import { noReply, RequestError } from '@/utils/http/request-error';

/** A site of phone wallpapers. It knows nothing of our app; its pages are read as they are. */
const PROVIDER = 'bizhihui';
const ID = new RegExp(`^external:${PROVIDER}:(\\d+)$`);
const PATIENCE = 10_000;

export const isExternalThemeId = (id: string): boolean => id.startsWith('external:');

function siteOrigin(): string {
  const origin = serviceAddress('wallpaperUrl');
  if (!origin) throw new Error('This build has no site of wallpapers.');
  return origin;
}

/** Nothing about the student or the app goes along. */
async function fetchBizhihuiHtml(address: string): Promise<string> {
  const abort = new AbortController();
  const timer = setTimeout(() => abort.abort(), PATIENCE);
  try {
    const headers = { 'Accept-Language': 'zh-CN,zh;q=0.9' };
    const reply = await fetch(address, { headers, credentials: 'omit', signal: abort.signal });
    if (reply.ok) return await reply.text();
    throw new RequestError(translate('schedule.skinStore.wallpaperSiteFailed', { status: reply.status }));
  } catch (error) {
    // What the phone says of a broken line is nothing for a student.
    throw error instanceof RequestError ? error : noReply(abort.signal.aborted);
  } finally {
    clearTimeout(timer);
  }
}

const ENTITIES = { '&quot;': '"', '&#39;': "'", '&amp;': '&', '&lt;': '<', '&gt;': '>', '&nbsp;': ' ' };

export const decodeHtml = (text = ''): string =>
  Object.entries(ENTITIES)
    .reduce((decoded, [entity, sign]) => decoded.replaceAll(entity, sign), text)
    .replace(/\s+/g, ' ')
    .trim();

export function ensureBizhihuiAbsoluteUrl(address: string): string {
  if (address.startsWith('//')) return `https:${address}`;
  return address.startsWith('/') ? siteOrigin() + address : address;
}

export const getFileExtensionFromUrl = (address: string): string =>
  /\.([a-z\d]{2,5})$/i.exec(address.split('?')[0])?.[1].toLowerCase() ?? 'jpg';

interface Wallpaper {
  articleId: string;
  detailUrl: string;
  name: string;
  previewImage: string;
}

const buildExternalThemeItem = ({ articleId, detailUrl, name, previewImage }: Wallpaper, page: number): ThemeItem => ({
  _id: `external:${PROVIDER}:${articleId}`,
  name,
  description: `壁纸汇手机壁纸 · 第 ${page} 页`,
  previewImage,
  previewImages: previewImage ? [previewImage] : [],
  isDefault: false,
  isActive: true,
  config: { tableBackgroundType: 'image' },
  author: '壁纸汇',
  tags: ['外部壁纸', '手机壁纸'],
  downloads: 0,
  sourceType: 'external_wallpaper',
  sourceProvider: PROVIDER,
  detailUrl,
  externalPage: page,
  articleId,
  originalImageUrl: '',
  mobileImageUrl: '',
});

/** Finds the start of an entry or a picture. One pass over the page, however it is built. */
const PARTS = /<a class="item-img" href="([^"]*)" title="([^"]*)"|<img src="([^"]+)"/gi;

/** Each entry is a link with the title, and the next picture behind it. */
export function parseBizhihuiListPage(html: string, page: number): ThemeItem[] {
  const found = new Map<string, ThemeItem>();
  let entry: Omit<Wallpaper, 'previewImage'> | undefined;
  for (const [, link, title, picture] of html.matchAll(PARTS)) {
    const articleId = link && /\/p\/(\d+)\.html$/i.exec(link)?.[1];
    if (!entry && articleId) {
      entry = { articleId, detailUrl: ensureBizhihuiAbsoluteUrl(link), name: decodeHtml(title) };
    } else if (entry && picture) {
      const wallpaper = { ...entry, previewImage: ensureBizhihuiAbsoluteUrl(picture) };
      if (!found.has(entry.articleId)) found.set(entry.articleId, buildExternalThemeItem(wallpaper, page));
      entry = undefined;
    }
  }
  return [...found.values()];
}

export async function readWallpaperPage(wanted = 1): Promise<ExternalThemePage> {
  const page = Math.max(1, Math.trunc(wanted) || 1);
  const sourceUrl = `${siteOrigin()}/tags/shouji/${page}/`;
  const list = parseBizhihuiListPage(await fetchBizhihuiHtml(sourceUrl), page);
  return { list, page, hasMore: list.length > 0, sourceProvider: PROVIDER, sourceUrl };
}

/** Nothing for an id of another form, and for a page that has lost its picture. */
export async function readWallpaper(id: string): Promise<ThemeItem | undefined> {
  const articleId = ID.exec(id)?.[1];
  if (!articleId) return undefined;
  const detailUrl = `${siteOrigin()}/p/${articleId}.html`;
  const html = await fetchBizhihuiHtml(detailUrl);
  const picture = /<img class="img-lightbox img-zoom-in" src="([^"]+)"/i.exec(html)?.[1];
  if (!picture) return undefined;
  const title = /<title>([^<]+)/i.exec(html)?.[1] ?? '';
  const end = title.indexOf('_壁纸下载', 1);
  const name = end > 0 ? decodeHtml(title.slice(0, end)) : '';
  const previewImage = ensureBizhihuiAbsoluteUrl(picture);
  return buildExternalThemeItem({ articleId, detailUrl, name: name || `壁纸 ${articleId}`, previewImage }, 1);
}

/** Copies the picture into our own storage: the site may take it away, and a timetable is looked at for a whole term. */
export async function materializeExternalWallpaper({ previewImage, config }: ThemeItem): Promise<ThemeConfig> {
  if (!previewImage) throw new Error('缺少外部壁纸地址');
  const extension = getFileExtensionFromUrl(previewImage);
  const file = await downloadFile(previewImage, folderIn('cache'), `theme_external_${Date.now()}.${extension}`);
  const result = await uploadFileDirectly(file, 'background', extension);
  try {
    deleteFile(file);
  } catch (error) {
    console.warn('A wallpaper’s file is still in the cache:', error);
  }
  if (!result.success) throw new Error(result.message);
  return { ...config, tableBackgroundType: 'image', tableBackgroundImage: result.url, tableBackgroundVideo: '' };
}
