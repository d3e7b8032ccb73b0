import { translate } from '@/i18n/lookup';

export interface RelativeTimeRules {
  /** "5 min" in place of "5m ago", where it is plain that something is past. */
  short?: boolean;
  /** The first minute counts as one: "1m ago", never "Just now". */
  countsFirstMinute?: boolean;
}

const MINUTE = 60_000;
const HOUR = 60 * MINUTE;
const DAY = 24 * HOUR;

/** How long ago something was, in the app's language. The future, and a time that can't be read, count as now. */
export function formatRelativeTime(
  time: Date | string | number,
  { short = false, countsFirstMinute = false }: RelativeTimeRules = {},
  now = new Date(),
): string {
  const age = now.getTime() - new Date(time).getTime();
  const words = short ? 'community.detail.relativeTime' : 'community.social.relativeTime';
  if (Number.isNaN(age) || (age < MINUTE && !countsFirstMinute)) return translate(`${words}.now`);
  if (age < HOUR) return translate(`${words}.minutes`, { count: Math.max(1, Math.floor(age / MINUTE)) });
  if (age < DAY) return translate(`${words}.hours`, { count: Math.floor(age / HOUR) });
  return translate(`${words}.days`, { count: Math.floor(age / DAY) });
}
