/** On dark ground a colour takes in some white, else a deep one would be lost there. */
const lightened = (color: string) =>
  `#${[1, 3, 5]
    .map((at) => Math.round(parseInt(color.slice(at, at + 2), 16) * 0.62 + 255 * 0.38))
    .map((part) => part.toString(16).padStart(2, '0'))
    .join('')}`;

/** A sign and the tile behind it, from one colour like "#1677ff". */
export const signColors = (color: string, isDark: boolean) =>
  isDark ? { sign: lightened(color), tile: `${color}38` } : { sign: color, tile: `${color}1f` };
