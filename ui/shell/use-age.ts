import { useCurrentTable } from '@/utils/timetable/current-table';

/**
 * How long ago something was, told anew every minute: the app's clock stands with the current table. Worked out while
 * drawing, the text would be kept as it was.
 */
export const useAge = (tell: () => string): string => useCurrentTable(tell);
