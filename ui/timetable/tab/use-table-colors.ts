import { useTheme } from '@/ui/providers/theme';
import { getTimetableColors, type HeaderColors } from '@/ui/timetable/look';
import { useCurrentTable } from '@/utils/timetable/current-table';
import { useShown } from './state';

/** The colours of the texts above the grid, as the table's background wants them. */
export function useTableColors(): HeaderColors {
  const { isDark } = useTheme();
  const hasCourses = useCurrentTable(({ courses }) => courses.length > 0);
  // One by one, since what is tried out below the header mostly leaves it as it is.
  const settings = {
    tableBackgroundType: useShown((shown) => shown.tableBackgroundType),
    tableBackgroundColor: useShown((shown) => shown.tableBackgroundColor),
    gradientPreset: useShown((shown) => shown.gradientPreset),
    headerTextColor: useShown((shown) => shown.headerTextColor?.trim() || shown.courseTextColor),
  };
  return getTimetableColors(settings, hasCourses, isDark);
}
