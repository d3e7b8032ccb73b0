/** Loads the app anew where a newer version may have taken the code away that didn't come. A phone has all of its own. */
export const renewIfOutdated = (): Promise<boolean> => Promise.resolve(false);
