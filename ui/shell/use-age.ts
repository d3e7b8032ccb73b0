import { useCurrentTable } from '@/utils/timetable/current-table';

/** How long ago something was. It goes on while the page is open; a text that is worked out while drawing would be kept. */
export const useAge = (tell: () => string): string => useCurrentTable(tell);
