import type { LanguageCode } from '@/i18n/languages';
import { formatDate } from '@/i18n/writing';
import { serviceAddress } from '@/utils/http/config';
import { buildSettings } from '@/utils/shell/build-settings';
import { fetchPart } from './fetch-part';

/*
 * The notes of the app's versions stand in the App Store: its lookup service knows the newest version, and the page of
 * the product all others. Both are asked plainly, without a word about the student.
 */

export interface VersionHistoryEntry {
  version: string;
  /** As the store writes it. */
  date?: string;
  notes: string;
}

export interface ReleaseNotes {
  version: string;
  releaseNotes: string;
  releaseDate?: string;
  /** The newest first. */
  versionHistory: VersionHistoryEntry[];
}

export interface ReleaseInfo extends ReleaseNotes {
  trackViewUrl?: string;
  storefront: string;
}

const STOREFRONTS: Record<string, string[]> = {
  zh: ['cn', 'tw', 'us'],
  ja: ['jp', 'us', 'cn'],
  ko: ['kr', 'us', 'cn'],
  fr: ['fr', 'us'],
  es: ['es', 'us'],
};

/** The countries whose stores are asked, in this order. */
export const getPreferredStorefronts = (language: string): string[] =>
  STOREFRONTS[language.split('-')[0]] ?? ['us', 'cn', 'tw'];

/** Nothing when no store can tell. */
export async function loadReleaseInfo(language: string): Promise<ReleaseInfo | null> {
  try {
    for (const storefront of getPreferredStorefronts(language)) {
      const found = await lookUp(storefront);
      if (found) return { ...found, ...(await readProductPage(found)) };
    }
  } catch (error) {
    console.warn('The release notes could not be loaded:', error);
  }
  return null;
}

const textOr = <Other>(value: unknown, other: Other) => (typeof value === 'string' ? value : other);

async function lookUp(storefront: string): Promise<ReleaseInfo | null> {
  const query = `bundleId=${encodeURIComponent(buildSettings.packageName)}&country=${storefront}&entity=software`;
  const reply = await fetch(`${serviceAddress('appStoreUrl')}/lookup?${query}`);
  if (!reply.ok) return null;
  const { results } = (await reply.json()) as { results?: Record<string, unknown>[] };
  const [found] = results ?? [];
  return found
    ? {
        version: textOr(found.version, ''),
        releaseNotes: textOr(found.releaseNotes, '').trim(),
        releaseDate: textOr(found.currentVersionReleaseDate, textOr(found.releaseDate, undefined)),
        trackViewUrl: textOr(found.trackViewUrl, undefined),
        storefront,
        versionHistory: [],
      }
    : null;
}

/** Where the versions stand in a product's page, which may name them before that; the rest of it is a megabyte. */
const VERSIONS = /"mostRecentVersion"\s*:[^]*?(?="privacyHeader"|$)/;

/** What the product's page knows better; nothing when it can't be had, since the lookup alone will do. */
async function readProductPage({ trackViewUrl }: ReleaseInfo): Promise<Partial<ReleaseNotes>> {
  if (!trackViewUrl) return {};
  try {
    const known = extractReleaseInfoFromAppStorePage((await fetchPart(trackViewUrl, VERSIONS)) ?? '');
    return Object.fromEntries(Object.entries(known ?? {}).filter(([, value]) => value));
  } catch (error) {
    console.warn('The page of the store could not be read:', error);
    return {};
  }
}

export function extractReleaseInfoFromAppStorePage(html: string): ReleaseNotes | null {
  return readVersions(extractJsonObjectAfterProperty(html, 'mostRecentVersion')) ?? scanPage(html);
}

interface VersionShelf {
  items?: unknown;
}

interface RecentVersions extends VersionShelf {
  seeAllAction?: { pageData?: { shelves?: VersionShelf[] } };
}

function readVersions(json: string | null): ReleaseNotes | null {
  try {
    const recent = JSON.parse(json ?? '{}') as RecentVersions;
    const entriesOf = ({ items }: VersionShelf) =>
      Array.isArray(items) ? items.map(parseVersionHistoryEntry).filter((entry) => entry !== null) : [];
    const history = dedupeVersionHistory((recent.seeAllAction?.pageData?.shelves ?? []).flatMap(entriesOf));
    return toNotes(entriesOf(recent)[0], history);
  } catch {
    return null;
  }
}

function toNotes(latest: VersionHistoryEntry | undefined, versionHistory: VersionHistoryEntry[]): ReleaseNotes | null {
  const [first] = versionHistory;
  if (!latest && !first) return null;
  return {
    version: latest?.version || first?.version || '',
    releaseNotes: latest?.notes || first?.notes || '',
    releaseDate: latest?.date ?? first?.date,
    versionHistory,
  };
}

/** The text of the object that is the property's value: only this piece of a page is parsed. */
export function extractJsonObjectAfterProperty(html: string, property: string): string | null {
  const opening = new RegExp(`"${property}"\\s*:\\s*\\{`).exec(html);
  if (!opening) return null;
  const start = opening.index + opening[0].length - 1;
  const signs = /["\\{}]/g;
  signs.lastIndex = start;
  let depth = 0;
  let inText = false;
  for (let found = signs.exec(html); found; found = signs.exec(html)) {
    const [sign] = found;
    if (sign === '"') inText = !inText;
    else if (!inText && sign !== '\\') depth += sign === '{' ? 1 : -1;
    // Whatever follows the backslash belongs to the text.
    else if (sign === '\\' && inText) signs.lastIndex++;
    if (depth === 0) return html.slice(start, signs.lastIndex);
  }
  return null;
}

const versionOf = (label: string) => label.replace(/^版本\s*/, '').trim();
const notesOf = (text: string) => text.replaceAll('\r\n', '\n').trim();

export function parseVersionHistoryEntry(item: unknown): VersionHistoryEntry | null {
  const { primarySubtitle, secondarySubtitle, text } = (item ?? {}) as Record<string, unknown>;
  const version = versionOf(textOr(primarySubtitle, ''));
  return version ? { version, date: textOr(secondarySubtitle, undefined), notes: notesOf(textOr(text, '')) } : null;
}

/** The first of each version and day stays. */
export function dedupeVersionHistory(entries: VersionHistoryEntry[]): VersionHistoryEntry[] {
  const known = new Set<string>();
  return entries.filter(({ version, date }) => {
    const key = JSON.stringify([version, date]);
    return !known.has(key) && known.add(key);
  });
}

/** For a page whose object can't be parsed as a whole. */
function scanPage(html: string): ReleaseNotes | null {
  const [slice] = VERSIONS.exec(html) ?? [];
  return slice ? extractReleaseInfoFromVersionHistorySlice(slice) : null;
}

const TEXT = '"([^"\\\\]*(?:\\\\[^][^"\\\\]*)*)"';

/** Of each version, in this order; anything may stand between them. */
const PIECES = ['"\\$kind":"TitledParagraph",', `"text":${TEXT},`, `"primarySubtitle":${TEXT},"secondarySubtitle":${TEXT}`];

export function extractReleaseInfoFromVersionHistorySlice(slice: string): ReleaseNotes | null {
  const pieces = PIECES.map((piece) => new RegExp(piece, 'g'));
  const entries: (VersionHistoryEntry & { label: string })[] = [];
  let at = 0;
  while (true) {
    // Each search goes on where the last one ended, so that the page is read once, whatever it holds.
    const texts: string[] = [];
    for (const piece of pieces) {
      piece.lastIndex = at;
      const found = piece.exec(slice);
      if (!found) return summarise(entries);
      at = piece.lastIndex;
      texts.push(...found.slice(1).map(decodeJsonString));
    }
    const [notes, label, date] = texts.map((text) => text.trim());
    const version = versionOf(label);
    if (version) entries.push({ version, date: date || undefined, notes: notesOf(notes), label });
  }
}

function summarise(entries: (VersionHistoryEntry & { label: string })[]): ReleaseNotes | null {
  const latest = entries.find(({ label }) => label.startsWith('版本')) ?? entries[0];
  return toNotes(latest, dedupeVersionHistory(entries.map(({ label, ...entry }) => entry)));
}

/** What stands between the quotes of a JSON text. */
export function decodeJsonString(text: string): string {
  try {
    return JSON.parse(`"${text}"`) as string;
  } catch {
    return text;
  }
}

/** A day in the language's own form; a text that names none is shown as the store writes it. */
export function formatReleaseDate(date: string | undefined, language: LanguageCode): string {
  const written = date?.trim() ?? '';
  // Without a time a day is the same everywhere; without a year it would be one of 2001.
  const moment = /^\d{4}-\d{2}-\d{2}$/.test(written) ? new Date(`${written}T00:00`) : new Date(written);
  return /\d{4}/.test(written) && !Number.isNaN(moment.getTime()) ? formatDate(moment, language, 'day') : written;
}

/** The versions before the newest, which stands above them already. */
export const olderVersions = ({ version, releaseNotes, versionHistory }: ReleaseNotes): VersionHistoryEntry[] => {
  const [first, ...rest] = versionHistory;
  return first?.version === version && first.notes === releaseNotes ? rest : versionHistory;
};
