/** Web pages inside the app. */
export const webView = {
  forward: 'Next page',
  reload: 'Reload',
  zoomOut: 'Zoom out',
  zoomIn: 'Zoom in',
  // Shown in the browser, where a page of another origin can't stand inside the app.
  opensOutside: 'This page opens in a tab of its own',
  openOutside: 'Open page',
};
