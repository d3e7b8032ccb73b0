/** A browser has no badge, no taps on notifications and no push token of its own. */
export const PhoneNotifications = () => null;
