/** What a colour picker begins with when there is no colour yet. */
const FIRST_COLOR = '#1677FF';

/** The colour as pickers and forms hold it, "#rrggbb". How much shines through it gets lost. */
export function normalizePickerColor(color: string | null | undefined): string {
  if (color?.startsWith('#')) return color.slice(0, 7);
  const parts = color?.match(/rgba?\(\s*(\d+)\s*,\s*(\d+)\s*,\s*(\d+)/);
  if (!parts) return FIRST_COLOR;
  return `#${parts.slice(1).map((part) => Number(part).toString(16).padStart(2, '0')).join('')}`;
}
