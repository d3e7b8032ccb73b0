/** Web pages inside the app. */
export const webView = {
  forward: 'Forward',
  reload: 'Refresh',
  zoomOut: 'Zoom out',
  zoomIn: 'Zoom in',
  openApp: 'Let this page open another app?',
  // Shown in the browser, where a page of another origin can't stand inside the app.
  opensOutside: 'This page opens in a new tab',
  openOutside: 'Open page',
};
