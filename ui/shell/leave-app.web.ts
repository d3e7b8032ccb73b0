/** A page may close only a window that a page has opened; any other one is left empty. */
export function leaveApp() {
  window.close();
  window.location.replace('about:blank');
}
