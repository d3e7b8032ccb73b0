import { Asset } from 'expo-asset';
import { Dimensions } from 'react-native';
import { afterPaint } from '@/utils/shell/after-paint';
import type { Theme } from './palette';

// eslint-disable-next-line @typescript-eslint/no-require-imports -- Metro takes a font for what it is by its name.
const roboto = require('@fontsource-variable/roboto/files/roboto-latin-wght-normal.woff2');

/** Where the system has no such font of its own, Latin texts would come out wide, and break. */
export const LETTERS = `
    @font-face {
      font-family: Roboto;
      font-weight: 100 900;
      font-display: swap;
      src: url("${Asset.fromModule(roboto).uri}") format("woff2");
      unicode-range: U+0000-00FF, U+0131, U+0152-0153, U+02BB-02BC, U+02C6, U+02DA, U+02DC, U+2000-206F, U+20AC, U+2122, U+2191, U+2193, U+2212;
    }`;

/**
 * What the browser draws itself: scroll bars and form parts in the theme's shade, no bounce, no grey
 * flash on a tap, and a ring around the focused control for those who use the keyboard.
 */
export function applyPageLook(theme: Theme, isDark: boolean) {
  const sheet = document.getElementById('page-look') ?? begin();
  // The page itself knows its two grounds, from before the app is there.
  document.documentElement.dataset.theme = isDark ? 'dark' : 'light';
  sheet.textContent = `${LETTERS}
    button, input, textarea { font-family: inherit; }
    /* Plain buttons dim like all others. */
    :where(button:active) { opacity: 0.7; }
    /* A field of its own accord is wider than its place on a small phone. */
    input { min-width: 0; }
    :root { accent-color: ${theme.brand}; }
    html, body { overscroll-behavior: none; }
    :lang(ko) { word-break: keep-all; }
    :lang(ko) :lang(zh) { word-break: normal; }
    /* No line begins with the long sound of the word before. */
    :lang(ja) { line-break: strict; }
    /* Nor in the middle of one. The timetable's narrow cards, which name no direction, break anywhere. */
    :where(:lang(ja) [dir=auto]) { word-break: auto-phrase; }
    * { -webkit-tap-highlight-color: transparent; }
    textarea { field-sizing: content; }
    ${rangeLook(theme)}
    ${switchLook(theme)}
    :focus { outline: none; }
    /* Within its element, since cards and lists cut off what lies around it. A pale line parts it from a blue button. */
    :root[data-keys] :focus:not(input, textarea, [tabindex="-1"]) {
      outline: 2px solid ${theme.brand};
      outline-offset: -2px;
      box-shadow: inset 0 0 0 4px ${theme.card};
    }
    :where(:root[data-keys] :focus) { border-radius: 14px; }
    /* A picture would cover it. */
    :root[data-keys] [role=button]:focus:has(img)::after {
      content: ''; position: absolute; inset: 0; border: 2px solid ${theme.brand}; border-radius: inherit;
    }
    :root[data-keys] [role=link]:focus { outline-offset: 2px; border-radius: 2px; box-shadow: none; }
    :root[data-keys] [data-day]:focus { border-radius: 8px; box-shadow: none; }
    :root[data-keys] input[role=switch]:focus { outline: 2px solid ${theme.brand}; outline-offset: 2px; }
    @media (forced-colors: active) {
      button, [role=button], [role=radio], input:not([role=switch]), textarea, [aria-modal] > * > * > * { outline: 1px solid ButtonBorder; outline-offset: -1px; }
      [aria-checked=true], [aria-selected=true], [aria-pressed=true] { outline: 3px solid Highlight; outline-offset: -3px; }
    }`;
  // Asked for now, it is there before the first texts and nothing changes its width.
  void document.fonts.load('1em Roboto');
}

/** Sliders: a thin track, filled up to the middle of the thumb. */
function rangeLook({ brand, border }: Theme): string {
  const track = `
    height: 4px; border-radius: 2px;
    background: linear-gradient(to right, ${brand} calc(12px + (100% - 24px) * var(--part)), ${border} 0);`;
  const thumb = `
    box-sizing: border-box; width: 24px; height: 24px; border: 0; border-radius: 12px; background: #fff;
    box-shadow: 0 1px 4px rgba(15, 23, 42, 0.4);`;
  return `
    @media (forced-colors: none) {
      input[type=range] { appearance: none; background: none; }
      input[type=range]::-webkit-slider-runnable-track { ${track} }
      input[type=range]::-webkit-slider-thumb { appearance: none; margin-top: -10px; ${thumb} }
      input[type=range]::-moz-range-track { ${track} }
      input[type=range]::-moz-range-thumb { ${thumb} }
    }
    input[type=range] { width: 100%; height: 44px; margin: 0; cursor: pointer; touch-action: pan-y; }
    :root[data-keys] input[type=range]:focus { outline: 2px solid ${brand}; border-radius: 10px; }`;
}

/** Switches: 51 by 31 with a white thumb, as on the phone. */
const switchLook = ({ brandFill, border }: Theme) => `
    input[role=switch] {
      appearance: none; flex: none; box-sizing: border-box; width: 51px; height: 31px; margin: 0; padding: 2px; border-radius: 16px;
      background: ${border}; cursor: pointer; transition: background-color 0.2s; forced-color-adjust: none;
    }
    input[role=switch]::before {
      content: ''; display: block; width: 27px; height: 27px; border-radius: 14px; background: #fff;
      box-shadow: 0 2px 5px rgba(15, 23, 42, 0.24); transition: transform 0.2s;
    }
    input[role=switch]:checked { background: ${brandFill}; }
    input[role=switch]:checked::before { transform: translateX(20px); }
    input[role=switch]:disabled { opacity: 0.45; cursor: default; }`;

/** The first screen is drawn; the picture that stood there until then may go. */
export const removeStartPicture = () => document.getElementById('start')?.remove();

/** Screen readers pronounce the page by it, and Chinese and Japanese draw some signs differently. */
export function applyPageLanguage(language: string) {
  document.documentElement.lang = language;
}

function begin(): HTMLStyleElement {
  // A browser shows its own ring for a focus that the app sets, whatever the student touches the screen with.
  const { dataset } = document.documentElement;
  // The whole page is styled anew by it, so that waits until what the key has done is painted.
  document.addEventListener('keydown', () => void ('keys' in dataset || afterPaint(() => (dataset.keys = ''))), true);
  document.addEventListener('pointerdown', () => delete dataset.keys, true);
  // Escape also gives up the letters that spell a Chinese word, and is let go when that is over: it would close the sheet, too.
  let isSpelling = false;
  window.addEventListener('keydown', ({ keyCode }) => void (isSpelling = keyCode === 229), true);
  window.addEventListener('keyup', (event) => isSpelling && event.key === 'Escape' && event.stopPropagation(), true);
  // Measured while the page is empty, which takes no time.
  Dimensions.get('window');
  const sheet = document.createElement('style');
  sheet.id = 'page-look';
  document.head.append(sheet);
  return sheet;
}
