/** A phone's screen reader notices by itself that another screen stands there. */
export const useScreenName = () => {};
