import { memo, useMemo } from 'react';
import { StyleSheet } from 'react-native';
import { useLanguage } from '@/ui/providers/language';
import type { DisplayCourse } from '@/utils/timetable/courses';
import { buildCourseLayoutIndex, type CourseLayoutSegment } from '@/utils/timetable/layout-index';
import { getWeekDaysFromStartDate, getWeekStartDate } from '@/utils/timetable/weeks';
import { CourseItemCell } from './course-item-cell';
import { CurrentTimeLine } from './current-time-line';
import { DayHeader } from './day-header';
import { getDaySegments, type Grid } from './grid';
import { PlainText, PlainView } from './plain';
import { isCompact, TIME_COLUMN_WIDTH, TimeSlotColumn } from './time-slot-column';

export interface WeekPageProps {
  week: number;
  courses: readonly DisplayCourse[];
  grid: Grid;
  /** The first day of week 1. */
  tableStart: Date;
  /** The week against which "still meets later" is measured. */
  statusWeek: number;
  onCoursePress: (segment: CourseLayoutSegment, week: number) => void;
  onTimeColumnPress: () => void;
}

export const WeekPage = memo(function WeekPage({
  week,
  courses,
  grid,
  tableStart,
  statusWeek,
  onCoursePress,
  onTimeColumnPress,
}: WeekPageProps) {
  const { t } = useLanguage();
  const { settings, rows, breaks, colors, timeSlots } = grid;
  const days = useMemo(() => getWeekDaysFromStartDate(getWeekStartDate(week, tableStart)), [week, tableStart]);
  const index = useMemo(
    () =>
      buildCourseLayoutIndex(
        courses,
        week,
        days,
        settings.otherWeekCourseDisplayMode,
        timeSlots,
        settings.showLunchBreak,
        settings.showEveningStudy,
        settings.courseItemHeight,
        statusWeek,
      ),
    [courses, week, days, settings, timeSlots, statusWeek],
  );
  const shown = days.filter(
    ({ weekDay }) => (weekDay !== 6 || settings.showSat !== false) && (weekDay !== 0 || settings.showSun !== false),
  );
  const compact = isCompact(rows.rowHeight);

  return (
    <PlainView style={styles.page}>
      <DayHeader days={shown} month={t('schedule.month', { month: days[0].fullDate.getMonth() + 1 })} grid={grid} />
      <PlainView style={{ height: grid.height, flexDirection: 'row' }}>
        <TimeSlotColumn grid={grid} label={t('schedule.settings.timeSettingsDesc')} onPress={onTimeColumnPress} />
        {shown.map((day) => (
          <PlainView key={day.weekDay} style={styles.day}>
            {getDaySegments(index, day, rows).map(({ segment, top }) => (
              <CourseItemCell
                key={segment.segmentKey}
                segment={segment}
                top={top}
                week={week}
                grid={grid}
                onPress={onCoursePress}
              />
            ))}
          </PlainView>
        ))}
        {breaks.map(({ label, top, height }) => (
          <PlainText
            key={top}
            style={[
              styles.break,
              (compact || height < rows.rowHeight) && styles.compactBreak,
              { top, lineHeight: height, color: colors.grid.primary },
            ]}
          >
            {label}
          </PlainText>
        ))}
        <CurrentTimeLine days={shown} grid={grid} />
      </PlainView>
    </PlainView>
  );
});

const styles = StyleSheet.create({
  page: { flex: 1, paddingHorizontal: 10 },
  day: { flex: 1 },
  break: {
    position: 'absolute',
    left: TIME_COLUMN_WIDTH,
    right: 0,
    textAlign: 'center',
    fontSize: 17,
    fontWeight: '600',
    letterSpacing: 4,
    pointerEvents: 'none',
  },
  compactBreak: { fontSize: 14, letterSpacing: 2 },
});
