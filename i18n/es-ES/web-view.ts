import type { Texts } from '../texts';

export const webView = {
  forward: 'Página siguiente',
  reload: 'Recargar',
  zoomOut: 'Alejar',
  zoomIn: 'Acercar',
  opensOutside: 'Esta página se abre en una pestaña nueva',
  openOutside: 'Abrir la página',
} satisfies Texts['webView'];
