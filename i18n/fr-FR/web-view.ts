import type { Texts } from '../texts';

export const webView = {
  opensOutside: "Cette page s'ouvre dans un nouvel onglet",
  openOutside: 'Ouvrir la page',
} satisfies Texts['webView'];
