/** What `useNavigation` gives. */
export interface Page {
  isFocused: () => boolean;
  addListener: (event: 'focus', listener: () => void) => () => void;
}

/** Runs at once on a page that is in front; below another one, as that of a tapped notification, on the way back. */
export function whenInFront(page: Page, action: () => void) {
  if (page.isFocused()) return action();
  const stop = page.addListener('focus', () => {
    stop();
    action();
  });
}
