import { PARSED_SCHEDULE_COURSE_COLORS, PARSED_SCHEDULE_SOFT_COLORS } from './defaults';
import { items } from './palette-items';

export interface QuickPalette {
  key: string;
  label: string;
  /** "#1677FF" */
  colors: readonly string[];
}

/** The first shades of a palette go together; the later ones are too dark for the texts of a card. */
const SHADES = 5;

/** In the order in which they are offered. */
export const QUICK_PALETTES: readonly QuickPalette[] = [
  { key: 'parser-default', label: 'Parser', colors: PARSED_SCHEDULE_COURSE_COLORS },
  { key: 'pastel-notes', label: 'Pastel', colors: PARSED_SCHEDULE_SOFT_COLORS },
  ...items.map(([id, label, colors]) => ({
    key: String(id),
    label,
    colors: colors.toUpperCase().split(' ').slice(0, SHADES),
  })),
];

/** Courses of the same name share a colour; the names take the palette's colours in turn. */
export function assignColors(names: readonly string[], { colors }: QuickPalette): string[] {
  const trimmed = names.map((name) => name.trim());
  const distinct = [...new Set(trimmed)].filter(Boolean).sort((a, b) => a.localeCompare(b, 'zh-Hans-CN'));
  return trimmed.map((name) => colors[Math.max(0, distinct.indexOf(name)) % colors.length]);
}
