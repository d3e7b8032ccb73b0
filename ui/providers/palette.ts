/** Colours by what they are for. Texts keep a contrast of 4.5 to 1 on `background`, `card` and the pale gradient. */
const light = {
  /** Behind every screen. */
  background: '#f5f5f5',
  /** Cards, sheets and headers. */
  card: '#ffffff',
  /** Fields, chips and quiet buttons on a card. */
  fill: '#eaedf2',
  fillPressed: '#dde1e8',
  text: '#111827',
  textSecondary: '#5b6475',
  /** Hints and placeholders. */
  textHint: '#5f697c',
  separator: '#e8eaee',
  /** Edges that must be seen: fields, cards without a shadow. */
  border: '#d5d9e0',
  /** Icons, marks and selected things. */
  brand: '#1677ff',
  /** Brand-coloured texts and links. */
  brandText: '#0c5ccf',
  /** Filled buttons; carries `onBrand`. */
  brandFill: '#106aee',
  onBrand: '#ffffff',
  /** A faint wash of the brand colour behind selected things. */
  brandSoft: '#e8f1ff',
  success: '#167f3c',
  successSoft: '#e7f6ec',
  /** Filled buttons for what is already there; carries `onBrand`. */
  successFill: '#16803c',
  warning: '#9a5b00',
  warningSoft: '#fff4de',
  danger: '#c92a2a',
  dangerSoft: '#fdecec',
  /** Filled buttons that destroy something; carries `onBrand`. */
  dangerFill: '#d43333',
  backdrop: 'rgba(15, 23, 42, 0.34)',
  shadow: '#0f172a',
};

export type Theme = { readonly [Role in keyof typeof light]: string };

const dark: Theme = {
  background: '#1c1c1e',
  card: '#2c2c2e',
  fill: '#3a3a3c',
  fillPressed: '#48484a',
  text: '#ffffff',
  textSecondary: '#c2c2c7',
  textHint: '#a8a8ae',
  separator: '#3d3d40',
  border: '#545458',
  brand: '#4a94ff',
  brandText: '#79b0ff',
  brandFill: '#1b6fe8',
  onBrand: '#ffffff',
  brandSoft: '#22364f',
  success: '#5fd38a',
  successSoft: '#21382a',
  successFill: '#16803c',
  warning: '#ffc164',
  warningSoft: '#40331d',
  danger: '#ff8a8a',
  dangerSoft: '#452a2b',
  dangerFill: '#d43333',
  backdrop: 'rgba(0, 0, 0, 0.52)',
  shadow: '#000000',
};

/** The dark theme on a ground of its own, for pages that are dark whatever the student chose. */
const night: Theme = {
  ...dark,
  background: '#07111F',
  card: '#161F2C',
  fill: '#222C3A',
  separator: '#263141',
};

export const palettes = { light, dark, night };

/** The colours of the tabs and of the themed primitives. */
export const Colors = {
  light: {
    text: '#11181C',
    background: '#fff',
    tint: '#0a7ea4',
    icon: '#687076',
    tabIconDefault: '#687076',
    tabIconSelected: '#007AFF',
  },
  dark: {
    text: '#ECEDEE',
    background: '#151718',
    tint: '#fff',
    icon: '#9BA1A6',
    tabIconDefault: '#9BA1A6',
    tabIconSelected: '#fff',
  },
};

export const Fonts = { sans: 'normal', serif: 'serif', rounded: 'normal', mono: 'monospace' };
