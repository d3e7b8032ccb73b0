export interface QuickPalette {
  key: string;
  label: string;
  /** "#1677FF" */
  colors: readonly string[];
}

/** Courses of the same name share a colour; the names take the palette's colours in turn. */
export function assignColors(names: readonly string[], { colors }: QuickPalette): string[] {
  const trimmed = names.map((name) => name.trim());
  const distinct = [...new Set(trimmed)].filter(Boolean).sort((a, b) => a.localeCompare(b, 'zh-Hans-CN'));
  return trimmed.map((name) => colors[Math.max(0, distinct.indexOf(name)) % colors.length]);
}
