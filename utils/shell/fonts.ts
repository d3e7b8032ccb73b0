import type { TextStyle } from 'react-native';
import { serviceAddress } from '@/utils/http/config';
import { buildSettings } from './build-settings';
import { deleteFontFiles, registerFont } from './font-files';

/** The fonts that students can download. */
const runtimeFonts = {
  HarmonyOSRegular: { fileName: 'HarmonyOSRegular.ttf', address: 'harmonyFontUrl' },
  Xiaolai: { fileName: 'Xiaolai-Regular.ttf', address: 'xiaolaiFontUrl' },
} as const;

export type RuntimeFontFamily = keyof typeof runtimeFonts;

/** A build may know no place to fetch a font from. */
export const hasRuntimeFont = (family: RuntimeFontFamily) => serviceAddress(runtimeFonts[family].address) !== '';

/** Registered since the app started. */
const loaded = new Set<RuntimeFontFamily>();
const loading = new Map<RuntimeFontFamily, Promise<boolean>>();
/** One font is fetched at a time. */
let turn: Promise<unknown> = Promise.resolve();

export const getLoadedRuntimeCustomFonts = (): RuntimeFontFamily[] => [...loaded];

/** Fetches a font unless the phone has it, and makes it known to the texts. False when that failed. */
export function loadSingleCustomFont(family: RuntimeFontFamily): Promise<boolean> {
  if (loaded.has(family)) return Promise.resolve(true);
  const known = loading.get(family);
  if (known) return known;

  const { fileName, address } = runtimeFonts[family];
  const load = turn
    .then(() => registerFont(family, fileName, sourcesOf(serviceAddress(address))))
    .then(() => {
      loaded.add(family);
      return true;
    })
    .catch((error) => {
      console.warn(`The font ${family} could not be loaded:`, error);
      return false;
    })
    .finally(() => loading.delete(family));
  loading.set(family, load);
  turn = load;
  return load;
}

/** Those of the named fonts that are ready afterwards. */
export async function loadRuntimeCustomFonts(
  families = Object.keys(runtimeFonts) as RuntimeFontFamily[],
): Promise<RuntimeFontFamily[]> {
  await Promise.all(families.map(loadSingleCustomFont));
  return families.filter((family) => loaded.has(family));
}

/** The font's own address comes last: the mirrors, whose prefixes are set in front of it, are nearer to most students. */
function sourcesOf(own: string): string[] {
  if (!own) return [];
  const mirrors = buildSettings.fontMirrors.split(/\s+/).filter(Boolean);
  return [...new Set([...mirrors.map((prefix) => prefix + own), own])];
}

/** Deletes the downloaded files. Choosing such a font again fetches it anew. */
export async function clearRuntimeCustomFonts() {
  await deleteFontFiles();
  loaded.clear();
}

/** A style that sets the font family; nothing while the system's own font is in use. */
export const getFontFamilyStyle = (fontFamily?: string): TextStyle | undefined =>
  fontFamily ? { fontFamily } : undefined;
