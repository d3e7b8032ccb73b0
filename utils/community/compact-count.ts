/** A count that fits beside a small sign: 999, 1.2k, 3.4w (ten thousands). */
export function formatCompactCount(count = 0): string {
  if (count >= 10_000) return `${(count / 10_000).toFixed(count < 100_000 ? 1 : 0)}w`;
  if (count >= 1000) return `${(count / 1000).toFixed(1)}k`;
  return String(count);
}
