import { startTransition, useDeferredValue, useEffect, useLayoutEffect, useMemo, useState, type ReactNode } from 'react';
import { View } from 'react-native';
import { useLanguage } from '@/ui/providers/language';
import { useTheme } from '@/ui/providers/theme';
import { afterPaint } from '@/utils/shell/after-paint';
import { scheduleIdleTask } from '@/utils/shell/idle';
import { useSettled } from '@/utils/shell/use-settled';
import type { DisplayCourse } from '@/utils/timetable/courses';
import type { Clock } from '@/utils/timetable/current-time';
import type { UserSettings } from '@/utils/timetable/display-settings';
import { placeMoves, type PendingMove } from '@/utils/timetable/moves';
import type { TimeSlot } from '@/utils/timetable/periods';
import { getTableStart, parseLocalDateString } from '@/utils/timetable/weeks';
import { createGrids, type CreateCards } from './grid';
import { getShownWeekLook } from './live-colors';
import {
  ClockContext,
  createSharedScroll,
  RefreshContext,
  ScrollContext,
  SelectionContext,
  type FreePeriods,
  type GridCell,
  type GridHandlers,
} from './pager-state';
import { TourTargets } from './tour-targets';
import { useZone } from './use-clock';
import { WeekPage } from './week-page';
import { WeekStrip } from './week-strip';

export type { FreePeriods, GridCell };

/** The same for every week, or told week by week. */
type Courses = readonly DisplayCourse[] | ((week: number) => readonly DisplayCourse[]);

const coursesOf = (courses: Courses, week: number) => (typeof courses === 'function' ? courses(week) : courses);

/**
 * All records and callbacks should keep their identity as long as nothing changes: a page is drawn again only when
 * one of them is new. `today` and `minute` may change at will, they only move the marks of the current time.
 */
export interface WeekPagerProps extends GridHandlers, Clock {
  courses: Courses;
  timeSlots: readonly TimeSlot[];
  /** When the table's weeks begin. */
  startDate?: string | null;
  weekStartsOn?: number | null;
  maxWeek: number;
  settings: UserSettings;
  createCards?: CreateCards;
  /** Names what the weeks show. With another one, the week in sight comes first and its neighbours follow. */
  view?: string;

  /** The week to stand on. A week that didn't come from `onWeekChange` is jumped to. */
  week: number;
  /** Called as soon as the greater part of another week is seen, so that the title follows the finger. */
  onWeekChange: (week: number) => void;
  /** Today's week, below 1 before the semester and above the last week after it; 1 without a start date. */
  statusWeek: number;

  /** Classes that stand where they were dropped, though `courses` has them elsewhere. */
  moves?: readonly PendingMove[];
  /** Free periods were chosen for a new course. Without it none can be chosen. */
  onAddCourse?: (periods: FreePeriods) => void;
  /** A course is being edited above the weeks, after which no free cell is chosen any more. */
  isEditing?: boolean;
  /** Without it the times are no button. */
  onTimeColumnPress?: () => void;
  /** Without it there is no note below the grid. */
  onTableNotePress?: () => void;

  refreshing: boolean;
  onRefresh: () => void;
  /** What the tab bar covers at the bottom. */
  bottomSpace: number;
}

export interface WeekStripProps {
  week: number;
  weeks: number;
  onWeekChange: (week: number) => void;
  /** Nothing for a week that is too far away to be seen soon. */
  renderWeek: (week: number) => ReactNode;
  /** For what stands beside the weeks. */
  color: string;
  /** For the element around the shown week, in the browser alone. */
  shownStyle?: object;
}

/**
 * The weeks of a table side by side, to be swiped through. A flight lays them out anew: days that were worked out in another
 * time zone are others here.
 */
export const WeekPager = (props: WeekPagerProps) => <Pager key={useZone()} {...props} />;

function Pager(props: WeekPagerProps) {
  const { courses, timeSlots, startDate, weekStartsOn, maxWeek, settings, week, moves } = props;
  const { today, minute, refreshing, onRefresh, onAddCourse, createCards, view } = props;
  const { translations } = useLanguage();
  const { isDark } = useTheme();
  const [scroll] = useState(createSharedScroll);
  const [cell, select] = useState<GridCell>();
  const [pulledWeek, setPulledWeek] = useState<number>();
  if (props.isEditing && cell) select(undefined);

  const hasCourses = typeof courses === 'function' || courses.length > 0;
  const gridOf = useMemo(
    () => createGrids({ timeSlots, hasCourses, isDark, translations, createCards }),
    [timeSlots, hasCourses, isDark, translations, createCards],
  );
  // While a student tries out other settings, the week in sight follows the finger and the others follow later.
  const settledSettings = useDeferredValue(useSettled(settings));
  const shownLook = getShownWeekLook(settings, settledSettings);
  const grid = gridOf(shownLook.drawn);
  const drawnOf = useDrawnWeeks(week, maxWeek, view, settledSettings);
  // Without a start date the first week is always today's.
  const tableStart = useMemo(
    () => getTableStart({ startDate, weekStartsOn }, parseLocalDateString(today)),
    [startDate, weekStartsOn, today],
  );
  useLayoutEffect(() => {
    if (hasCourses) return afterPaint(() => performance.mark('timetable:shown'));
  }, [week, hasCourses, view]);
  const movedCourses = useMemo(
    () => new Map(moves?.map(({ week: one }) => [one, placeMoves(coursesOf(courses, one), moves, one)])),
    [courses, moves],
  );

  return (
    <ClockContext value={{ today, minute }}>
      <SelectionContext value={{ cell, select, addCourse: onAddCourse }}>
        <RefreshContext
          value={{
            week: refreshing ? pulledWeek : undefined,
            refresh: (pulled) => {
              setPulledWeek(pulled);
              onRefresh();
            },
          }}
        >
          <ScrollContext value={scroll}>
            {hasCourses && <FirstDrawing />}
            <View style={{ flex: 1 }}>
              <WeekStrip
                week={week}
                weeks={maxWeek}
                onWeekChange={props.onWeekChange}
                color={grid.colors.header.secondary}
                shownStyle={shownLook.style}
                renderWeek={(one) => {
                  const drawn = drawnOf(one);
                  return (
                    drawn && (
                      <WeekPage
                        week={one}
                        drawnDays={drawn.days}
                        courses={movedCourses.get(one) ?? coursesOf(courses, one)}
                        grid={one === week ? grid : gridOf(drawn.settings)}
                        tableStart={tableStart}
                        statusWeek={props.statusWeek}
                        bottomSpace={props.bottomSpace}
                        onCoursePress={props.onCoursePress}
                        onCourseDrop={props.onCourseDrop}
                        onSelect={onAddCourse && select}
                        onTimeColumnPress={props.onTimeColumnPress}
                        onTableNotePress={props.onTableNotePress}
                      />
                    )
                  );
                }}
              />
              <TourTargets grid={grid} />
            </View>
          </ScrollContext>
        </RefreshContext>
      </SelectionContext>
    </ClockContext>
  );
}

/** Marks the moment before the first courses are drawn, for measuring. */
function FirstDrawing() {
  useState(() => performance.mark('mount'));
  return null;
}

const ALL_DAYS = 7;

interface DrawnWeek {
  days: number;
  settings: UserSettings;
}

/**
 * How many days of a week are drawn, and with which settings; nothing for one that is far away. The shown week comes
 * first and alone. Once it stands, its neighbours follow while nothing else is to do, so that they are there before a
 * swipe needs them. Other settings reach them in the same way, one after another.
 */
function useDrawnWeeks(week: number, maxWeek: number, view: string | undefined, settings: UserSettings) {
  const [drawn, setDrawn] = useState<ReadonlyMap<number, DrawnWeek>>(new Map());
  const [drawnView, setDrawnView] = useState(view);
  if (view !== drawnView) {
    setDrawnView(view);
    setDrawn(new Map());
  }

  useEffect(() => {
    const near = [week, week + 1, week - 1, week + 2, week - 2].filter((one) => one >= 1 && one <= maxWeek);
    const next = near.find((one) => drawn.get(one)?.days !== ALL_DAYS || drawn.get(one)?.settings !== settings);
    if (!next) return;
    // Of a neighbour a day at a time: even in a full week a touch then finds its turn.
    const days = next === week ? ALL_DAYS : Math.min(ALL_DAYS, (drawn.get(next)?.days ?? 0) + 1);
    const draw = () => setDrawn(new Map([...drawn].filter(([one]) => near.includes(one))).set(next, { days, settings }));
    // Every step is painted before the next one, and a transition itself is drawn bit by bit.
    let idle: ReturnType<typeof scheduleIdleTask> | undefined;
    const stop = afterPaint(() => (idle = scheduleIdleTask(() => startTransition(draw))));
    return () => {
      stop();
      idle?.cancel();
    };
  }, [week, drawn, maxWeek, settings]);

  return (one: number): DrawnWeek | undefined => (one === week ? { days: ALL_DAYS, settings } : drawn.get(one));
}
