import type { Theme } from './palette';

/**
 * What the browser draws itself: scroll bars and form parts in the theme's shade, no bounce, no grey
 * flash on a tap, and a ring around the focused control for those who use the keyboard.
 */
export function applyPageLook(theme: Theme, isDark: boolean) {
  let sheet = document.getElementById('page-look');
  if (!sheet) {
    sheet = document.createElement('style');
    sheet.id = 'page-look';
    document.head.append(sheet);
  }
  sheet.textContent = `
    :root { color-scheme: ${isDark ? 'dark' : 'light'}; accent-color: ${theme.brand}; }
    html, body { overscroll-behavior: none; background: ${theme.background}; }
    * { -webkit-tap-highlight-color: transparent; }
    :focus { outline: none; }
    :focus-visible:not(input, textarea) { outline: 2px solid ${theme.brand}; outline-offset: 2px; }
    :focus-visible[tabindex="-1"] { outline: none; }`;
}
