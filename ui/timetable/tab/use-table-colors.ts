import { useTheme } from '@/ui/providers/theme';
import { getTimetableColors } from '@/ui/timetable/look';
import { getShownSettings, useSchedule } from './state';

/** The colours of the texts above the grid, as the table's background wants them. */
export function useTableColors() {
  const { isDark } = useTheme();
  const settings = useSchedule(getShownSettings);
  const hasCourses = useSchedule(({ courses }) => courses.length > 0);
  return getTimetableColors(settings, hasCourses, isDark);
}
