import type { Texts } from '../texts';

export const time = {
  justNow: 'Ahora mismo',
  minutesAgo: 'Hace {minutes} min',
  hoursAgo: 'Hace {hours} h',
  daysAgo: 'Hace {days} d',
  yesterday: 'Ayer',
  year: 'año',
  month: 'mes',
  day: 'día',
  hour: 'hora',
  minute: 'minuto',
  second: 'segundo',
} satisfies Texts['time'];
