import type { Texts } from '../texts';

export const webView = {
  opensOutside: 'Esta página se abre en una pestaña nueva',
  openOutside: 'Abrir la página',
} satisfies Texts['webView'];
