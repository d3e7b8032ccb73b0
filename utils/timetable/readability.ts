import type { BackgroundType } from './display-settings';

export interface TextShadow {
  textShadowColor: string;
  textShadowOffset: { width: number; height: number };
  textShadowRadius: number;
}

interface TextBackground {
  type: 'color' | 'image' | 'gradient';
  colors: readonly string[];
}

/** Below this contrast a header text gets a shadow. */
const LEAST_CONTRAST = 3;

const DARK_TEXT = '#303133';

/** The red, green and blue of "#1677FF" or "#abc". */
function hexToBytes(color: string): number[] | undefined {
  const digits = color.replace(/^#/, '');
  if (digits.length !== 3 && digits.length !== 6) return undefined;
  const pairs = digits.length === 3 ? digits.replace(/./g, '$&$&') : digits;
  return [0, 2, 4].map((at) => parseInt(pairs.slice(at, at + 2), 16));
}

/** How bright a colour is to the eye, from 0 to 1 (the relative luminance of WCAG 2). */
export function hexToLuminance(hex: string): number {
  const bytes = hexToBytes(hex);
  if (!bytes) return 0.5;
  const [red, green, blue] = bytes
    .map((byte) => byte / 255)
    .map((part) => (part <= 0.04045 ? part / 12.92 : ((part + 0.055) / 1.055) ** 2.4));
  return 0.2126 * red + 0.7152 * green + 0.0722 * blue;
}

/** A colour that isn't written in hexadecimal digits counts as the usual dark one. */
const luminanceOfText = (color: string) => hexToLuminance(color.startsWith('#') ? color : DARK_TEXT);

export const isLightText = (color: string): boolean => luminanceOfText(color) > 0.5;

/** How far a text stands out from the colour behind it that is nearest to its own: from 1 to 21 (WCAG 2). */
export function getLeastContrast(textColor: string, colors: readonly string[]): number {
  const text = luminanceOfText(textColor);
  const contrasts = colors
    .filter((color) => color.startsWith('#'))
    .map((color) => hexToLuminance(color))
    .map((behind) => (Math.max(text, behind) + 0.05) / (Math.min(text, behind) + 0.05));
  return Math.min(21, ...contrasts);
}

/** What lies behind the texts of the grid. */
export function getScheduleTextShadowBackground(
  backgroundType: BackgroundType | undefined,
  backgroundColor: string | undefined,
  gradientColors: readonly string[] | undefined,
): TextBackground {
  if (backgroundType === 'image' || backgroundType === 'video') return { type: 'image', colors: [] };
  if (backgroundType === 'color') return { type: 'color', colors: [backgroundColor || '#ffffff'] };
  return { type: 'gradient', colors: gradientColors?.length ? gradientColors : ['#ffffff'] };
}

/** The soft shadow that keeps a text legible; none where the background does so already. */
export function getTextShadowForReadability(
  type: TextBackground['type'],
  colors: readonly string[],
  textColor: string,
): TextShadow | undefined {
  const isLight = isLightText(textColor);
  if (type === 'image') return shadow(isLight ? 'rgba(0,0,0,0.4)' : 'rgba(255,255,255,0.35)');
  if (getLeastContrast(textColor, colors) >= LEAST_CONTRAST) return undefined;
  return shadow(isLight ? 'rgba(0,0,0,0.45)' : 'rgba(255,255,255,0.4)');
}

const shadow = (textShadowColor: string): TextShadow => ({
  textShadowColor,
  textShadowOffset: { width: 1, height: 2 },
  textShadowRadius: 3,
});

/** A colour with another opacity; a colour that isn't written in numbers stays as it is. */
export function applyAlphaToColor(color: string, alpha: number): string {
  const bytes = /^#([\da-f]{3}){1,2}$/i.test(color)
    ? hexToBytes(color)
    : /rgba?\(\s*(\d+)\s*,\s*(\d+)\s*,\s*(\d+)/i.exec(color)?.slice(1).map(Number);
  return bytes ? `rgba(${[...bytes, Math.min(1, Math.max(0, alpha))].join(', ')})` : color;
}

/** The red, green and blue of a colour, and how opaque it is. */
function readColor(color: string): number[] | undefined {
  if (color.startsWith('#')) return hexToBytes(color)?.concat(1);
  const parts = /rgba?\(\s*(\d+)\s*,\s*(\d+)\s*,\s*(\d+)\s*(?:,\s*([\d.]+)\s*)?\)/i.exec(color);
  return parts?.slice(1).map((part) => Number(part ?? 1));
}

/** A colour that lets more through than it does by itself. */
export const fadeColor = (color: string, opacity: number): string =>
  applyAlphaToColor(color, opacity * (readColor(color)?.[3] ?? 1));

/** What is seen where a colour lies over another one, in hexadecimal digits. */
export function layColor(color: string, behind: string): string {
  const over = readColor(color);
  const under = readColor(behind);
  if (!over || !under) return behind;
  const mix = (part: number) => Math.round(over[part] * over[3] + under[part] * (1 - over[3]));
  return `#${[0, 1, 2].map((part) => mix(part).toString(16).padStart(2, '0')).join('')}`;
}

/** Whatever a server or an older version wrote as "rgb(22, 119, 255)", as "#1677ff"; other colours stay as they are. */
export const toHex = <Color extends string | undefined>(color: Color): Color =>
  (color?.trim().startsWith('rgb') ? layColor(color, '#ffffff') : color?.trim()) as Color;
