import { ENV, NO_TOKEN_PATHS } from './config';

/** The session token belongs to our own server, and to no path that works without an account. */
export function needToken(path: string): boolean {
  if (!path || !isOwnAddress(path)) return false;
  const rest = path.replace(/^https?:\/\/[^/]*/i, '');
  return !NO_TOKEN_PATHS.some((free) => rest.includes(free));
}

function isOwnAddress(path: string): boolean {
  try {
    return new URL(path, ENV.apiBaseUrl).origin === new URL(ENV.apiBaseUrl).origin;
  } catch {
    return false;
  }
}

/** Makes every address new, so that no cache on the way answers in place of the server. */
export const freshStamp = () => `${Date.now()}_${Math.random().toString(36).slice(2, 9)}`;
