import { useEffect, useLayoutEffect, useMemo, useState } from 'react';
import { useLanguage } from '@/ui/providers/language';
import { useTheme } from '@/ui/providers/theme';
import { scheduleIdleTask } from '@/utils/shell/idle';
import type { DisplayCourse } from '@/utils/timetable/courses';
import type { UserSettings } from '@/utils/timetable/display-settings';
import type { TimeSlot } from '@/utils/timetable/periods';
import { getTableStart } from '@/utils/timetable/weeks';
import { ClockContext } from './clock';
import { createGrid } from './grid';
import { WeekPage } from './week-page';
import { WeekStrip } from './week-strip';

/** A grid cell: the day from 1 Monday to 7 Sunday, and the row from 0. */
export interface GridCell {
  day: number;
  slotIndex: number;
}

/** A class that stands where it was dropped while the student still chooses for which weeks. */
export interface PendingMove extends Pick<GridCell, 'day'> {
  /** The `sourceScheduleId` of the course, else its `id`. */
  scheduleId: string;
  week: number;
  slot: number;
}

/** Class periods that a new course should take. */
export interface FreePeriods {
  day: number;
  /** Counted from 1. */
  startNode: number;
  step: number;
}

/**
 * All records and callbacks should keep their identity as long as nothing changes: a page is drawn again only when
 * one of them is new. `today` and `minute` may change at will, they only move the marks of the current time.
 */
export interface WeekPagerProps {
  courses: readonly DisplayCourse[];
  timeSlots: readonly TimeSlot[];
  /** When the table's weeks begin. */
  startDate?: string | null;
  weekStartsOn?: number | null;
  maxWeek: number;
  settings: UserSettings;

  /** The week to stand on. A week that didn't come from `onWeekChange` is jumped to. */
  week: number;
  /** Called as soon as the greater part of another week is seen, so that the title follows the finger. */
  onWeekChange: (week: number) => void;
  /** Today's week, below 1 before the semester and above the last week after it; the shown week without a start date. */
  statusWeek: number;
  /** "2025-09-08" */
  today: string;
  /** Minutes since midnight. */
  minute: number;

  /** `overlapping` holds every course that lies under the card or over it, itself included. */
  onCoursePress: (course: DisplayCourse, week: number, overlapping: readonly DisplayCourse[]) => void;
  /** The card was dragged and let go, on a cell or beside all of them. */
  onCourseDrop: (course: DisplayCourse, week: number, target: GridCell | undefined) => void;
  pendingMove?: PendingMove;
  /** Free periods were chosen for a new course. */
  onAddCourse: (periods: FreePeriods) => void;
  onTimeColumnPress: () => void;
  onTableNotePress: () => void;

  refreshing: boolean;
  onRefresh: () => void;
  /** What the tab bar covers at the bottom. */
  bottomSpace: number;
}

/** The weeks of a table side by side, to be swiped through. */
export function WeekPager(props: WeekPagerProps) {
  const { courses, timeSlots, startDate, weekStartsOn, maxWeek, settings, week, onWeekChange, statusWeek, today, minute } =
    props;
  const { translations } = useLanguage();
  const { isDark } = useTheme();
  const [drawn, setDrawn] = useState([week]);
  useState(() => void performance.mark('mount'));
  useEffect(() => {
    const wanted = [week, week + 1, week - 1, week + 2, week - 2].filter((one) => one >= 1 && one <= maxWeek);
    const next = wanted.find((one) => !drawn.includes(one));
    if (!next) return;
    const task = scheduleIdleTask(() => setDrawn([...drawn.filter((one) => wanted.includes(one)), next]));
    return task.cancel;
  }, [week, drawn, maxWeek]);
  useLayoutEffect(() => {
    requestAnimationFrame(() => setTimeout(() => performance.mark('timetable:shown')));
  }, [week]);

  const hasCourses = courses.length > 0;
  const grid = useMemo(
    () => createGrid({ timeSlots, settings, hasCourses, isDark, translations }),
    [timeSlots, settings, hasCourses, isDark, translations],
  );
  const tableStart = useMemo(() => getTableStart({ startDate, weekStartsOn }), [startDate, weekStartsOn]);

  return (
    <ClockContext value={{ today, minute }}>
      <WeekStrip
        week={week}
        weeks={maxWeek}
        onWeekChange={onWeekChange}
        renderWeek={(one) =>
          (drawn.includes(one) || one === week) && (
            <WeekPage
              week={one}
              courses={courses}
              grid={grid}
              tableStart={tableStart}
              statusWeek={statusWeek}
              onCoursePress={noop}
              onTimeColumnPress={noop}
            />
          )
        }
      />
    </ClockContext>
  );
}
const noop = () => {};
