import { use } from 'react';
import { StyleSheet, View } from 'react-native';
import { Gesture, GestureDetector } from 'react-native-gesture-handler';
import Animated, { useAnimatedStyle, useSharedValue } from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';
import { Icon } from '@/ui/controls/icon';
import { Pressable } from '@/ui/controls/pressable';
import { useLanguage } from '@/ui/providers/language';
import { useTheme } from '@/ui/providers/theme';
import { getCourseLayoutIndexKey, type CourseLayoutIndex } from '@/utils/timetable/layout-index';
import { toDateText, type WeekDay } from '@/utils/timetable/weeks';
import type { Grid } from './grid';
import { SelectionContext } from './pager-state';

interface FreeCellProps {
  days: readonly WeekDay[];
  index: CourseLayoutIndex;
  grid: Grid;
}

/** The chosen cell, in the weeks where it is free. */
export function FreeCell({ days, index, grid }: FreeCellProps) {
  const { cell, select, addCourse } = use(SelectionContext);
  const column = days.findIndex(({ weekDay1To7 }) => weekDay1To7 === cell?.day);
  if (!cell || column < 0) return null;

  const date = toDateText(days[column].fullDate);
  const { tops, rowHeight } = grid.rows;
  const isTaken = (row: number) =>
    // A class in the break above a row leaves it free.
    index.get(getCourseLayoutIndexKey(date, row))?.some(({ renderTopOffset, renderHeight }) => renderTopOffset + renderHeight > 0);
  const isFree = (row: number) => row >= 0 && row < tops.length && !isTaken(row);
  if (!isFree(cell.slotIndex)) return null;
  const countFree = (step: 1 | -1) => {
    let rows = 1;
    while (isFree(cell.slotIndex + rows * step)) rows++;
    return rows;
  };

  return (
    <View
      key={`${cell.day}:${cell.slotIndex}`}
      style={[
        styles.cell,
        { top: tops[cell.slotIndex], height: rowHeight, left: `${(column / days.length) * 100}%`, width: `${100 / days.length}%` },
      ]}
    >
      <EmptyCellSelection
        row={cell.slotIndex}
        tops={tops}
        rowHeight={rowHeight}
        maxUpDuration={countFree(-1)}
        maxDownDuration={countFree(1)}
        handleSide={column === days.length - 1 ? 'left' : 'right'}
        onSubmit={(startOffset, duration) => {
          select(undefined);
          addCourse?.({ day: cell.day, startNode: cell.slotIndex + startOffset + 1, step: duration });
        }}
      />
    </View>
  );
}

interface EmptyCellSelectionProps {
  row: number;
  /** Of all rows; breaks lie between some of them. */
  tops: readonly number[];
  rowHeight: number;
  /** How many rows are free from the cell upwards and downwards, the cell itself included. */
  maxUpDuration: number;
  maxDownDuration: number;
  handleSide: 'left' | 'right';
  onSubmit: (startOffset: number, duration: number) => void;
}

/** A tap adds a course here; the handle first stretches it over more free periods. */
export function EmptyCellSelection({
  row,
  tops,
  rowHeight,
  maxUpDuration,
  maxDownDuration,
  handleSide,
  onSubmit,
}: EmptyCellSelectionProps) {
  const { t } = useLanguage();
  const { isDark } = useTheme();
  /** The rows above the cell as a number below 0, and how many rows are chosen. */
  const startOffset = useSharedValue(0);
  const duration = useSharedValue(1);

  const stretch = Gesture.Pan()
    .activeOffsetY([-4, 4])
    .failOffsetX([-16, 16])
    .onUpdate(({ translationY }) => {
      const step = translationY < 0 ? -1 : 1;
      const most = translationY < 0 ? maxUpDuration : maxDownDuration;
      let rows = 1;
      // Each row counts from its middle on.
      while (rows < most && Math.abs(tops[row + rows * step] - tops[row]) - rowHeight / 2 <= Math.abs(translationY)) rows++;
      startOffset.set(translationY < 0 ? 1 - rows : 0);
      duration.set(rows);
    })
    .onEnd((_, succeeded) => {
      if (succeeded) return scheduleOnRN(onSubmit, startOffset.get(), duration.get());
      startOffset.set(0);
      duration.set(1);
    });

  const place = useAnimatedStyle(() => {
    const first = row + startOffset.get();
    const last = first + duration.get() - 1;
    return { top: tops[first] - tops[row] + 1, height: tops[last] - tops[first] + rowHeight - 2 };
  });

  return (
    <Animated.View style={[styles.selection, handleSide === 'right' ? styles.reachesRight : styles.reachesLeft, place]}>
      <Pressable
        label={t('schedule.addCourse')}
        onPress={() => onSubmit(0, 1)}
        style={[styles.placeholder, isDark && styles.darkPlaceholder]}
      >
        <Icon name="add" size={22} color="#ffffff" />
      </Pressable>
      <GestureDetector gesture={stretch}>
        {/* In the browser this finger would pull the page down as well. */}
        <View style={styles.handle} onTouchStart={(event) => event.stopPropagation()}>
          <Icon name="chevron-up" size={14} color="#1677FF" />
          <Icon name="chevron-down" size={14} color="#1677FF" />
        </View>
      </GestureDetector>
    </Animated.View>
  );
}

/** How far the handle stands out of the cell. */
const HANDLE_REACH = 31;

const styles = StyleSheet.create({
  cell: { position: 'absolute', zIndex: 5 },
  selection: { position: 'absolute', alignItems: 'center', gap: 3 },
  reachesRight: { left: 1, right: -HANDLE_REACH, flexDirection: 'row' },
  reachesLeft: { left: -HANDLE_REACH, right: 1, flexDirection: 'row-reverse' },
  placeholder: {
    flex: 1,
    alignSelf: 'stretch',
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 3,
    backgroundColor: 'rgba(22, 119, 255, 0.45)',
  },
  darkPlaceholder: { backgroundColor: 'rgba(22, 119, 255, 0.5)' },
  handle: {
    width: 28,
    height: 48,
    borderRadius: 14,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: 'rgba(255, 255, 255, 0.96)',
    boxShadow: '0 2px 6px rgba(15, 23, 42, 0.18)',
  },
});
