import { use } from 'react';
import { PixelRatio, StyleSheet, type ViewStyle } from 'react-native';
import { getCurrentTimeOffset } from '@/utils/timetable/current-time';
import { toDateText, type WeekDay } from '@/utils/timetable/weeks';
import { ClockContext } from './pager-state';
import type { Grid } from './grid';
import { PlainView } from './plain';

/** A faint light on today's column. */
export function TodayColumn({ days, grid }: { days: readonly WeekDay[]; grid: Grid }) {
  const { today } = use(ClockContext);
  const column = days.findIndex(({ fullDate }) => toDateText(fullDate) === today);
  const width = 100 / days.length;
  return column < 0 ? null : (
    <PlainView
      style={[styles.today, { left: `${column * width}%`, width: `${width}%`, backgroundColor: grid.colors.todayTint }]}
    />
  );
}

/** Moves down the week that holds today, minute by minute. */
export function CurrentTimeLine({ days, grid }: { days: readonly WeekDay[]; grid: Grid }) {
  const { today, minute } = use(ClockContext);
  const { settings, rows } = grid;
  if (!settings.showCurrentTimeLine || !days.some(({ fullDate }) => toDateText(fullDate) === today)) return null;
  const top = getCurrentTimeOffset(
    minute,
    rows,
    settings.showMorningStudy
      ? { start: settings.morningStudyStartTime, end: settings.morningStudyEndTime }
      : undefined,
  );
  return top === undefined ? null : <PlainView testID="current-time" style={[styles.line, { top }]} />;
}

const styles = StyleSheet.create({
  today: {
    position: 'absolute',
    top: 0,
    bottom: 0,
    borderRadius: 6,
    pointerEvents: 'none',
  },
  line: {
    position: 'absolute',
    left: 0,
    right: 0,
    height: Math.max(1, 1 / PixelRatio.get()),
    backgroundColor: '#ff3b30',
    pointerEvents: 'none',
    // A browser that draws the page in the student's own few colours would leave the line out.
    forcedColorAdjust: 'none',
  } as ViewStyle,
});
