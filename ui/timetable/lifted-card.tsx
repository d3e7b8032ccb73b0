import { useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated, { useAnimatedStyle } from 'react-native-reanimated';
import { COURSE_ITEM_VERTICAL_INSET, type GridGeometry } from '@/utils/timetable/geometry';
import type { CourseLayoutSegment } from '@/utils/timetable/layout-index';
import { CardTexts } from './course-item-cell';
import { carrying, dragShift, type Shift } from './drag';
import type { Grid } from './grid';

/** The card that a finger carries. */
export interface Lifted {
  segment: CourseLayoutSegment;
  /** The place of its day among the shown ones. */
  column: number;
  /** The width of a day. */
  pitch: number;
}

/** The cell under the middle of the card's first row; none on a break row and beside the grid. */
export function resolveDropTarget(
  { segment, column, pitch }: Lifted,
  shift: Shift,
  days: number,
  { tops, rowHeight }: Pick<GridGeometry, 'tops' | 'rowHeight'>,
): { column: number; row: number } | undefined {
  'worklet';
  const target = Math.floor(column + 0.5 + shift.x / pitch);
  const middle = tops[segment.course.slot] + COURSE_ITEM_VERTICAL_INSET + shift.y + rowHeight / 2;
  const row = tops.findIndex((top) => top <= middle && middle < top + rowHeight);
  return target < 0 || target >= days || row < 0 ? undefined : { column: target, row };
}

/** Follows the finger above the grid; below it, the cell where the card would land is marked. */
export function LiftedCard({ lifted, days, grid }: { lifted: Lifted; days: number; grid: Grid }) {
  const { segment, column, pitch } = lifted;
  const { course, originalDisplayHeight: height } = segment;
  const { tops, rowHeight } = grid.rows;
  const top = tops[course.slot] + COURSE_ITEM_VERTICAL_INSET;

  useEffect(() => {
    carrying.set({ isCarrying: true });
    return () => carrying.set({ isCarrying: false });
  }, []);

  const carried = useAnimatedStyle(() => {
    const { x, y } = dragShift.get();
    return { transform: [{ translateX: x }, { translateY: y }, { scale: 1.03 }] };
  });
  const landing = useAnimatedStyle(() => {
    const target = resolveDropTarget(lifted, dragShift.get(), days, { tops, rowHeight });
    return target
      ? { opacity: 1, transform: [{ translateX: target.column * pitch }, { translateY: tops[target.row] }] }
      : { opacity: 0 };
  });

  return (
    <View style={styles.layer}>
      <Animated.View style={[styles.landing, { width: pitch - 2, height }, landing]} />
      <Animated.View
        style={[
          styles.card,
          { left: column * pitch + 1, top, width: pitch - 2, height, backgroundColor: grid.cards.fillOf(course.color, false).backgroundColor },
          carried,
        ]}
      >
        <CardTexts course={course} height={height} grid={grid} isOtherWeek={false} />
      </Animated.View>
    </View>
  );
}

const styles = StyleSheet.create({
  layer: { position: 'absolute', inset: 0, pointerEvents: 'none' },
  landing: {
    position: 'absolute',
    left: 1,
    top: COURSE_ITEM_VERTICAL_INSET,
    borderRadius: 3,
    borderWidth: 1.5,
    borderColor: '#1677FF',
    backgroundColor: 'rgba(22, 119, 255, 0.12)',
  },
  card: {
    position: 'absolute',
    justifyContent: 'center',
    padding: 4,
    borderRadius: 3,
    overflow: 'hidden',
    opacity: 0.76,
    boxShadow: '0 6px 10px rgba(0, 0, 0, 0.18)',
  },
});
