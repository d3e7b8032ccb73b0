import type { Texts } from '../texts';

export const webView = {
  forward: 'Página siguiente',
  reload: 'Recargar',
  zoomOut: 'Reducir',
  zoomIn: 'Ampliar',
  openApp: '¿Permitir que esta página abra otra app?',
  opensOutside: 'Esta página se abre en una pestaña aparte',
  openOutside: 'Abrir página',
} satisfies Texts['webView'];
