/** The browser's cookies are its own. */
export const endWebSessions = () => {};
