import type { Theme } from './palette';

/**
 * What the browser draws itself: scroll bars and form parts in the theme's shade, no bounce, no grey
 * flash on a tap, and a ring around the focused control for those who use the keyboard.
 */
export function applyPageLook(theme: Theme, isDark: boolean) {
  const sheet = document.getElementById('page-look') ?? begin();
  sheet.textContent = `
    :root { color-scheme: ${isDark ? 'dark' : 'light'}; accent-color: ${theme.brand}; }
    html, body { overscroll-behavior: none; background: ${theme.background}; }
    :lang(ko) { word-break: keep-all; }
    * { -webkit-tap-highlight-color: transparent; }
    textarea { field-sizing: content; }
    :focus { outline: none; }
    :root[data-keys] :focus:not(input, textarea, [tabindex="-1"]) {
      outline: 2px solid ${theme.brand};
      outline-offset: 2px;
    }
    :root[data-keys] :has(> input[role=switch]:focus) { outline: 2px solid ${theme.brand}; outline-offset: 4px; border-radius: 10px; }
    @media (forced-colors: active) {
      button, [role=button], [role=radio], [role=menuitem], input:not([role=switch]), textarea, [aria-modal] > * > * > * { outline: 1px solid ButtonBorder; outline-offset: -1px; }
      [aria-checked=true], [aria-selected=true] { outline: 3px solid Highlight; outline-offset: -3px; }
    }`;
}

/** Screen readers pronounce the page by it, and Chinese and Japanese draw some signs differently. */
export function applyPageLanguage(language: string) {
  document.documentElement.lang = language;
}

function begin(): HTMLStyleElement {
  // A browser shows its own ring for a focus that the app sets, whatever the student touches the screen with.
  const { dataset } = document.documentElement;
  document.addEventListener('keydown', () => (dataset.keys = ''), true);
  document.addEventListener('pointerdown', () => delete dataset.keys, true);
  const sheet = document.createElement('style');
  sheet.id = 'page-look';
  document.head.append(sheet);
  return sheet;
}
