/** Shown in the browser, where a page of another origin can't stand inside the app. */
export const webView = {
  opensOutside: 'This page opens in a tab of its own',
  openOutside: 'Open page',
};
