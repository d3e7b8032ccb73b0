import type { TimeSlot } from './periods';

export const DEFAULT_COURSE_COLOR = '#1677FF';

/** The colours of imported courses. */
export const PARSED_SCHEDULE_COURSE_COLORS: readonly string[] = [
  '#FA5151', '#FFC300', '#95EC69', '#F05261', '#07C160', '#FF9600', '#1485EE',
  '#B495E1', '#91D300', '#8BC34A', '#F3DB49', '#10AEFF', '#673AB7', '#52DB9A',
  '#FFD061', '#FE9E9F', '#93BAFF', '#D999F9', '#81C784', '#FFCA62', '#FFA477',
];

export const PARSED_SCHEDULE_SOFT_COLORS: readonly string[] = [
  '#FE9E9F', '#93BAFF', '#D999F9', '#81C784', '#FFCA62', '#FFA477',
  '#A8D8FF', '#B8E6B0', '#FFD8A8', '#C7B8FF', '#FFC1D6', '#9EDFD3',
];

/** The class periods of a table that brings none. */
export const DEFAULT_TIME_SLOTS: readonly Readonly<TimeSlot>[] = [
  { start: '08:00', end: '08:45', node: 1 },
  { start: '08:50', end: '09:35', node: 2 },
  { start: '10:00', end: '10:45', node: 3 },
  { start: '10:50', end: '11:35', node: 4 },
  { start: '11:40', end: '12:25', node: 5 },
  { start: '13:25', end: '14:10', node: 6 },
  { start: '14:15', end: '15:00', node: 7 },
  { start: '15:05', end: '15:50', node: 8 },
  { start: '15:55', end: '16:40', node: 9 },
  { start: '16:45', end: '17:30', node: 10 },
];

/** The gradients behind a table, in the order in which they are offered. */
export const GRADIENT_PRESETS = {
  default: ['#e3f2fd', '#f0f4ff', '#fafbff', '#f5f9ff'],
  'purple-dream': ['#A531DC', '#4300B1'],
  'crimson-sunset': ['#FF896D', '#D02020'],
  'deep-blue': ['#3793FF', '#0017E4'],
  'golden-sun': ['#FFD439', '#FF7A00'],
  'sky-ocean': ['#7CF7FF', '#4B73FF'],
  'pink-cherry': ['#FFED46', '#FF7EC7'],
  'fresh-green': ['#8FFF85', '#39A0FF'],
  'violet-night': ['#8A88FB', '#D079EE'],
  'gray-white': ['#EAEAEA', '#8B8B8B'],
} as const satisfies Record<string, readonly [string, string, ...string[]]>;

export type GradientPresetId = keyof typeof GRADIENT_PRESETS;

/** Further gradients, which only skins bring. */
export const SKIN_PALETTES = {
  mint: ['#e8f5e9', '#c8e6c9'],
  purple: ['#f3e5f5', '#e1bee7'],
  orange: ['#fff3e0', '#ffe0b2'],
  blue: ['#e3f2fd', '#bbdefb'],
  pink: ['#fce4ec', '#f8bbd9'],
  cyan: ['#e0f7fa', '#b2ebf2'],
  red: ['#ffebee', '#ffcdd2'],
} as const satisfies Record<string, readonly [string, string]>;

export type SkinPaletteId = keyof typeof SKIN_PALETTES;

const GRADIENTS: Record<string, readonly [string, string, ...string[]]> = { ...SKIN_PALETTES, ...GRADIENT_PRESETS };

/** The colours of a preset or a skin's palette; an id that none of them has gives the default one. */
export const getGradientColors = (preset: string | null | undefined): readonly [string, string, ...string[]] =>
  preset && Object.hasOwn(GRADIENTS, preset) ? GRADIENTS[preset] : GRADIENT_PRESETS.default;
