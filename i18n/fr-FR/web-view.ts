import type { Texts } from '../texts';

export const webView = {
  forward: 'Page suivante',
  reload: 'Actualiser',
  zoomOut: 'Zoom arrière',
  zoomIn: 'Zoom avant',
  openApp: 'Laisser cette page ouvrir une autre application ?',
  opensOutside: "Cette page s'ouvre dans un nouvel onglet",
  openOutside: 'Ouvrir la page',
} satisfies Texts['webView'];
