import { useTheme } from '@/ui/providers/theme';
import { getTimetableColors } from '@/ui/timetable/look';
import { useCurrentTable } from '@/utils/timetable/current-table';
import { useShownSettings } from './state';

/** The colours of the texts above the grid, as the table's background wants them. */
export function useTableColors() {
  const { isDark } = useTheme();
  const settings = useShownSettings();
  const hasCourses = useCurrentTable(({ courses }) => courses.length > 0);
  return getTimetableColors(settings, hasCourses, isDark);
}
