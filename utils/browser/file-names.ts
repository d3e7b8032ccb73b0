import type { TextKey } from '@/i18n/texts';
import { fitName } from '@/utils/files/file-name';

/** The name that a server gives a file, empty when it gives none. */
export function getFilenameFromContentDisposition(value?: string | null): string {
  const header = value ?? '';
  const extended = /filename\*\s*=\s*UTF-8''([^;]+)/i.exec(header)?.[1];
  if (extended) return decoded(extended) ?? extended;
  return /filename\s*=\s*("?)([^";]+)\1/i.exec(header)?.[2] ?? '';
}

/** A name that a file can have, and that stays in its folder; empty when nothing is left of it. */
export function sanitizeFilename(name: string): string {
  const safe = name.trim().replace(/[/\\\u0000-\u001f\u007f]/g, '_');
  return /^\.{1,2}$/.test(safe) ? '' : fitName(safe);
}

export function guessFilenameFromUrl(url: string): string {
  if (URL.canParse(url)) {
    const segment = new URL(url).pathname.split('/').filter(Boolean).at(-1) ?? '';
    const name = decoded(segment);
    if (name !== undefined) return name;
  }
  const rest = url.split('?')[0].split('#')[0].split('/').at(-1) ?? '';
  return decoded(rest) ?? rest;
}

function decoded(text: string): string | undefined {
  try {
    return decodeURIComponent(text);
  } catch {
    return undefined;
  }
}

/** What a page is called until it says so itself. */
export const guessTitleFromUrl = (url: string, t: (key: TextKey) => string): string =>
  (URL.canParse(url) && new URL(url).hostname) || t('explore.webviewDefaultTitle');

const MIME_EXTENSIONS: Record<string, string> = {
  'application/zip': 'zip',
  'application/x-zip-compressed': 'zip',
  'application/x-zip': 'zip',
  'application/zip-compressed': 'zip',
  'application/x-rar-compressed': 'rar',
  'application/x-rar': 'rar',
  'application/vnd.rar': 'rar',
  'application/x-7z-compressed': '7z',
  'application/x-7z': '7z',
  'application/pdf': 'pdf',
  'application/x-pdf': 'pdf',
  'application/msword': 'doc',
  'application/vnd.ms-word': 'doc',
  'application/vnd.openxmlformats-officedocument.wordprocessingml.document': 'docx',
  'application/vnd.ms-excel': 'xls',
  'application/vnd.openxmlformats-officedocument.spreadsheetml.sheet': 'xlsx',
  'application/vnd.ms-powerpoint': 'ppt',
  'application/vnd.openxmlformats-officedocument.presentationml.presentation': 'pptx',
  'text/plain': 'txt',
  'text/csv': 'csv',
  'application/octet-stream': 'bin',
};

/** For types that are written in other ways; the first that fits counts. */
const MIME_PATTERNS: [words: RegExp, ending: string, withXml?: string][] = [
  [/pdf/, 'pdf'],
  [/zip|compressed/, 'zip'],
  [/rar/, 'rar'],
  [/7z|7-zip/, '7z'],
  [/word|document/, 'doc', 'docx'],
  [/excel|spreadsheet/, 'xls', 'xlsx'],
  [/powerpoint|presentation/, 'ppt', 'pptx'],
  [/text\/plain/, 'txt'],
  [/text\/csv/, 'csv'],
  [/image\/png/, 'png'],
  [/image\/jpe?g/, 'jpg'],
  [/image\/gif/, 'gif'],
  [/image\/webp/, 'webp'],
];

export function extFromMime(mime: unknown): string | undefined {
  if (typeof mime !== 'string' || !mime) return undefined;
  const type = mime.toLowerCase().split(';')[0].trim();
  if (Object.hasOwn(MIME_EXTENSIONS, type)) return MIME_EXTENSIONS[type];
  const [, ending, withXml] = MIME_PATTERNS.find(([words]) => words.test(type)) ?? [];
  return withXml && type.includes('xml') ? withXml : ending;
}

/** How files begin, in Base64. */
const SIGNATURES = {
  JVBERi0: 'pdf',
  UEs: 'zip',
  UmFy: 'rar',
  N3q8rycc: '7z',
  iVBORw0KGgo: 'png',
  '/9j/': 'jpg',
  R0lGOD: 'gif',
};

export function extFromBase64Magic(base64: unknown): string | undefined {
  if (typeof base64 !== 'string' || base64.length < 8) return undefined;
  return Object.entries(SIGNATURES).find(([begin]) => base64.startsWith(begin))?.[1];
}

/** Name and ending of a file that a page made. */
export function nameOfBlob(filename: string | undefined, mime: string, base64: string, now: number): string {
  const given = sanitizeFilename(filename ?? '');
  if (given.includes('.')) return given;
  const ending = sanitizeFilename(extFromMime(mime.trim()) ?? extFromBase64Magic(base64) ?? '').slice(0, 8);
  return `${given || `blob_${now}`}.${ending || 'bin'}`;
}

/** A picture as a page hands it over: "data:image/svg+xml;base64,…". Nothing when it is anything else. */
export function readImageDataUrl(dataUrl: string): { mimeType: string; ending: string; base64: string } | undefined {
  const [, type, base64] = /^data:image\/([a-z0-9.+-]+)(?:;[^,]*)?;base64,(.+)$/is.exec(dataUrl) ?? [];
  if (!base64) return undefined;
  const kind = type.toLowerCase();
  const ending = kind.split('+')[0];
  return { mimeType: `image/${kind}`, ending: ending === 'jpeg' ? 'jpg' : ending, base64 };
}

const DOWNLOAD_URL_EXTENSIONS =
  /\.(pdf|zip|rar|7z|docx?|xlsx?|pptx?|csv|txt|mp4|mov|mp3|wav|png|jpe?g|gif|webp)|content-disposition=attachment|download=(1|true)/;

/** Whether an address looks like that of a file. Its host says nothing of it: "www.docs.example" is a site. */
export const isDownloadLikeUrl = (url: string): boolean =>
  DOWNLOAD_URL_EXTENSIONS.test(url.toLowerCase().replace(/^[a-z][a-z0-9+.-]*:\/\/[^/?#]*/, ''));
