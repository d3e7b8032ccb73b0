import type { DocumentTime } from '@/api/documents';
import type { LanguageCode } from '@/i18n/languages';
import type { TextKey } from '@/i18n/texts';
import { formatNumber } from '@/i18n/writing';
import { toDateText } from '@/utils/timetable/weeks';

/** The signs of file kinds, from the Material set. */
export type KindIcon =
  | 'architecture'
  | 'audiotrack'
  | 'code'
  | 'description'
  | 'folder-zip'
  | 'image'
  | 'insert-drive-file'
  | 'menu-book'
  | 'palette'
  | 'picture-as-pdf'
  | 'slideshow'
  | 'table-chart'
  | 'text-snippet'
  | 'videocam';

export interface FileKind {
  name: KindIcon;
  color: string;
  label: string;
}

/** Extensions, sign, colour; the label where it isn't the extension itself. */
const KINDS: [extensions: string, name: KindIcon, color: string, label?: string][] = [
  ['pdf', 'picture-as-pdf', '#E53935'],
  ['doc docx', 'description', '#2B579A', 'Word'],
  ['xls xlsx', 'table-chart', '#217346', 'Excel'],
  ['csv', 'table-chart', '#217346'],
  ['ppt pptx', 'slideshow', '#D24726', 'PPT'],
  ['jpg jpeg png gif heic webp bmp', 'image', '#7B1FA2', 'Image'],
  ['svg', 'image', '#7B1FA2'],
  ['zip rar 7z tar gz', 'folder-zip', '#F9A825'],
  ['txt md rtf', 'text-snippet', '#546E7A'],
  ['js', 'code', '#F7DF1E'],
  ['ts', 'code', '#3178C6'],
  ['py', 'code', '#3776AB', 'Python'],
  ['java', 'code', '#B07219', 'Java'],
  ['c', 'code', '#555555'],
  ['cpp', 'code', '#00599C', 'C++'],
  ['h', 'code', '#555555', 'Header'],
  ['html', 'code', '#E34F26'],
  ['css', 'code', '#1572B6'],
  ['json', 'code', '#292929'],
  ['xml', 'code', '#E44D26'],
  ['sql', 'code', '#336791'],
  ['mp3 wav flac aac ogg', 'audiotrack', '#E91E63'],
  ['mp4 avi mov mkv wmv', 'videocam', '#FF5722'],
  ['epub mobi', 'menu-book', '#795548'],
  ['dwg dxf', 'architecture', '#00BCD4', 'CAD'],
  ['psd', 'palette', '#31A8FF'],
  ['ai', 'palette', '#FF9A00'],
];

const KIND_OF = new Map<string, FileKind>(
  KINDS.flatMap(([extensions, name, color, label]) =>
    extensions.split(' ').map((ext) => [ext, { name, color, label: label ?? ext.toUpperCase() }] as const),
  ),
);

const UNKNOWN: FileKind = { name: 'insert-drive-file', color: '#757575', label: 'File' };

/** How a kind of file looks, by its extension in any case, with or without a dot. */
export const getExtIcon = (ext?: string | null): FileKind =>
  KIND_OF.get((ext ?? '').toLowerCase().replace(/^\./, '')) ?? UNKNOWN;

const KB = 1024;
const MB = 1024 * KB;
const GB = 1024 * MB;

/** Always with its decimals, so that sizes in a list compare well; "--" for one that isn't known. */
export function formatFileSize(bytes: number | null | undefined, language: LanguageCode): string {
  if (bytes == null) return '--';
  if (bytes < KB) return `${bytes} B`;
  if (bytes < MB) return `${formatNumber(bytes / KB, language, 1)} KB`;
  return bytes < GB ? `${formatNumber(bytes / MB, language, 1)} MB` : `${formatNumber(bytes / GB, language, 2)} GB`;
}

type Moment = DocumentTime | Date | null | undefined;

function parseDate(value: Moment): Date | null {
  if (typeof value === 'object' && value !== null && '$date' in value) return parseDate(value.$date);
  const isMoment = typeof value === 'string' || typeof value === 'number' || value instanceof Date;
  const date = isMoment ? new Date(value) : null;
  return date && !Number.isNaN(date.getTime()) ? date : null;
}

type Translate = (key: TextKey, values: Record<string, number>) => string;

const CHINESE: Partial<Record<TextKey, string>> = {
  'time.justNow': '刚刚',
  'time.minutesAgo': '{minutes}分钟前',
  'time.hoursAgo': '{hours}小时前',
  'time.daysAgo': '{days}天前',
};

const inChinese: Translate = (key, values) => CHINESE[key]!.replace(/\{(\w+)\}/, (_, name) => String(values[name]));

/** The age of a document or comment; the date itself from 30 days on. In Chinese, unless `t` says it in another language. */
export function formatRelativeTime(value: Moment, t: Translate = inChinese, now = new Date()): string {
  const date = parseDate(value);
  if (!date) return '--';
  const minutes = Math.floor((now.getTime() - date.getTime()) / 60_000);
  const hours = Math.floor(minutes / 60);
  const days = Math.floor(hours / 24);
  if (minutes < 1) return t('time.justNow', {});
  if (minutes < 60) return t('time.minutesAgo', { minutes });
  if (hours < 24) return t('time.hoursAgo', { hours });
  return days < 30 ? t('time.daysAgo', { days }) : toDateText(date);
}

const twoDigits = (value: number) => String(value).padStart(2, '0');

/** "2025-09-01 08:05", in the phone's own time. */
export function formatDate(value: Moment): string {
  const date = parseDate(value);
  return date ? `${toDateText(date)} ${twoDigits(date.getHours())}:${twoDigits(date.getMinutes())}` : '--';
}

const FILE_NAME_PREFIX = 'MorvikAPP免费分享';

/** The name under which a document leaves the app, so that whoever receives it learns where it is from. */
export function getBrandedDocumentFileName(name?: string | null): string {
  const given = name?.trim() ?? '';
  if (given.startsWith(FILE_NAME_PREFIX)) return given;
  return given ? `${FILE_NAME_PREFIX}_${given}` : FILE_NAME_PREFIX;
}

/** The ending of a file's name in lower case, without the dot. */
export const extensionOf = (name: string): string =>
  name.includes('.') ? name.slice(name.lastIndexOf('.') + 1).toLowerCase() : '';
