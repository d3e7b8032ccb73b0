import { memo, useMemo, type ReactNode } from 'react';
import { StyleSheet } from 'react-native';
import { useLanguage } from '@/ui/providers/language';
import type { DisplayCourse } from '@/utils/timetable/courses';
import { buildCourseLayoutIndex } from '@/utils/timetable/layout-index';
import { getWeekDaysFromStartDate, getWeekStartDate } from '@/utils/timetable/weeks';
import { BreakLabels } from './break-labels';
import { DayGrid } from './day-grid';
import { DayHeader } from './day-header';
import { FreeCell } from './empty-cell-selection';
import { getDaySegments, type Grid } from './grid';
import { PageScroll } from './page-scroll';
import type { GridHandlers, SelectCell } from './pager-state';
import { PlainView } from './plain';
import { ScheduleGridDashedOverlay } from './schedule-grid-dashed-overlay';
import { TableNote } from './table-note';
import { GRID_MARGIN, TimeSlotColumn } from './time-slot-column';
import { CurrentTimeLine, TodayColumn } from './today';

export interface PageScrollProps {
  week: number;
  /** What the tab bar covers at the bottom. */
  bottomSpace: number;
  children: ReactNode;
}

interface WeekPageProps extends GridHandlers {
  week: number;
  /** How many days show their courses already. */
  drawnDays: number;
  courses: readonly DisplayCourse[];
  grid: Grid;
  /** The first day of week 1. */
  tableStart: Date;
  /** The week after which "still meets later" begins. */
  statusWeek: number;
  bottomSpace: number;
  onSelect?: SelectCell;
  onTimeColumnPress?: () => void;
  onTableNotePress?: () => void;
}

/** One week: its days stay at the top while the grid below them scrolls. */
export const WeekPage = memo(function WeekPage(props: WeekPageProps) {
  const { week, drawnDays, courses, grid, tableStart, statusWeek, bottomSpace, onTimeColumnPress, onTableNotePress } = props;
  const { t } = useLanguage();
  const { settings, rows, timeSlots } = grid;
  const days = useMemo(() => getWeekDaysFromStartDate(getWeekStartDate(week, tableStart)), [week, tableStart]);
  const shownDays = useMemo(() => days.filter(isShown(settings)), [days, settings]);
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
  const columns = useMemo(
    () => shownDays.map((day, column) => (column < drawnDays ? getDaySegments(index, day, rows) : [])),
    [shownDays, drawnDays, index, rows],
  );

  return (
    <PlainView testID="week" style={styles.page}>
      <DayHeader days={shownDays} month={t('schedule.month', { month: shownDays[0].fullDate.getMonth() + 1 })} grid={grid} />
      <PageScroll week={week} bottomSpace={bottomSpace}>
        <PlainView style={[styles.body, { height: grid.height }]}>
          <TimeSlotColumn grid={grid} label={t('schedule.settings.timeSettingsDesc')} onPress={onTimeColumnPress} />
          <PlainView style={styles.days}>
            {settings.showTableDashedLine && (
              <ScheduleGridDashedOverlay grid={grid} columnCount={shownDays.length} />
            )}
            {/* It would show through a surface of free hours. */}
            {!grid.cards.frameOf && <TodayColumn days={shownDays} grid={grid} />}
            <BreakLabels grid={grid} />
            <DayGrid
              // A card that is carried when a day comes or goes lies down again: its places are others now.
              key={shownDays.map(({ weekDay }) => weekDay).join()}
              week={week}
              grid={grid}
              days={shownDays}
              columns={columns}
              onCoursePress={props.onCoursePress}
              onCourseDrop={props.onCourseDrop}
              onSelect={props.onSelect}
            />
            <FreeCell days={shownDays} index={index} grid={grid} />
          </PlainView>
          <CurrentTimeLine days={shownDays} grid={grid} />
        </PlainView>
        {onTableNotePress && settings.showTableNote !== false && <TableNote grid={grid} onPress={onTableNotePress} />}
      </PageScroll>
    </PlainView>
  );
});

const isShown =
  ({ showSat, showSun }: Grid['settings']) =>
  ({ weekDay }: { weekDay: number }) =>
    (weekDay !== 6 || showSat !== false) && (weekDay !== 0 || showSun !== false);

const styles = StyleSheet.create({
  page: { flex: 1 },
  body: { flexDirection: 'row', marginHorizontal: GRID_MARGIN },
  days: { flex: 1 },
});
