import type { LanguageCode } from '@/i18n/languages';
import { formatNumber, isChinese } from '@/i18n/writing';

/** A count that fits beside a small sign: 999, 1.2k. Only Chinese counts in ten thousands: 3.4w, elsewhere 34k. */
export function formatCompactCount(count = 0, language: LanguageCode): string {
  const [unit, sign] = count >= 10_000 && isChinese(language) ? [10_000, 'w'] : [1000, 'k'];
  const decimals = count < 10 * unit ? 1 : 0;
  // By the number as it is held, which is a little less than 1.95 for 1950: 1.9k, where `Intl` would write 2.0k.
  const figure = Number((count / unit).toFixed(decimals));
  return count < 1000 ? String(count) : formatNumber(figure, language, decimals) + sign;
}
