import { ImpactFeedbackStyle } from 'expo-haptics';
import { useRef, useState } from 'react';
import { StyleSheet } from 'react-native';
import { triggerImpactHaptic } from '@/utils/shell/haptics';
import { getSlotAt } from '@/utils/timetable/geometry';
import type { WeekDay } from '@/utils/timetable/weeks';
import { CourseItemCell } from './course-item-cell';
import type { GridPoint, Shift } from './drag';
import type { Grid, PlacedSegment } from './grid';
import { GridTouch } from './grid-touch';
import { LiftedCard, resolveDropTarget, type Lifted } from './lifted-card';
import type { GridCell, GridHandlers, SelectCell } from './pager-state';
import { PlainView } from './plain';

interface DayGridProps extends GridHandlers {
  week: number;
  grid: Grid;
  days: readonly WeekDay[];
  /** The cards of each day. */
  columns: readonly (readonly PlacedSegment[])[];
  /** Chooses a free cell. */
  onSelect?: SelectCell;
}

/** The days of a week side by side with their cards, which can be tapped and dragged. */
export function DayGrid({ week, grid, days, onCoursePress, onCourseDrop, onSelect, ...newest }: DayGridProps) {
  const [lifted, setLifted] = useState<Lifted>();
  // A finger may let go before the card is drawn as lifted.
  const carried = useRef<Lifted>(undefined);
  // A table that is loaded anew shows once the finger has let go.
  const [held, hold] = useState<DayGridProps['columns']>();
  const columns = held ?? newest.columns;

  const columnAt = ({ x, width }: GridPoint) => Math.min(days.length - 1, Math.max(0, Math.floor((x / width) * days.length)));
  const cardAt = (point: GridPoint) =>
    columns[columnAt(point)].find(({ segment, top }) => top <= point.y && point.y < top + segment.renderHeight);

  /** Cards with clock times of their own stay where they are. */
  const draggable = columns.map((cards) =>
    cards.filter(({ segment }) => onCourseDrop && !segment.course.ownTime).map(({ segment, top }) => [top, top + segment.renderHeight]),
  );
  function canLift({ x, y, width }: GridPoint) {
    'worklet';
    const column = draggable[Math.floor((x / width) * draggable.length)] ?? [];
    return column.some(([top, bottom]) => top <= y && y < bottom);
  }

  /** Whether a day of this week shows a free cell there. */
  function isFree({ day, slotIndex }: GridCell) {
    const rowTop = grid.rows.tops[slotIndex];
    const cards = columns[days.findIndex(({ weekDay1To7 }) => weekDay1To7 === day)];
    return (
      rowTop !== undefined &&
      cards?.every(({ segment, top }) => rowTop + grid.rows.rowHeight <= top || top + segment.renderHeight <= rowTop)
    );
  }

  function tap(point: GridPoint) {
    const card = cardAt(point);
    if (card) return onCoursePress(card.segment.course, week, card.segment.allOverlappingCourses);
    const slotIndex = getSlotAt(point.y, grid.rows);
    if (slotIndex === undefined) return;
    const cell = { day: days[columnAt(point)].weekDay1To7, slotIndex };
    // With one cell chosen, a tap on another only lets go of it. One that was chosen in another week may not be seen here.
    if (isFree(cell)) onSelect?.((chosen) => (chosen && isFree(chosen) ? undefined : cell));
  }

  function lift(point: GridPoint) {
    const card = cardAt(point);
    if (!card) return;
    onSelect?.(undefined);
    hold(columns);
    carried.current = { segment: card.segment, column: columnAt(point), pitch: point.width / days.length };
    setLifted(carried.current);
    void triggerImpactHaptic(ImpactFeedbackStyle.Medium);
  }

  function drop(shift?: Shift) {
    const card = carried.current;
    if (!card) return;
    carried.current = undefined;
    hold(undefined);
    setLifted(undefined);
    if (!shift) return;
    const target = resolveDropTarget(card, shift, days.length, grid.rows);
    onCourseDrop?.(
      card.segment.course,
      week,
      target && { day: days[target.column].weekDay1To7, slotIndex: target.row },
    );
  }

  return (
    <GridTouch style={styles.days} onTap={tap} canLift={canLift} onLift={lift} onDrop={drop}>
      {columns.map((cards, column) => (
        <PlainView key={days[column].weekDay} style={styles.day}>
          {cards.map(({ segment, top }) => (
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
      {lifted && <LiftedCard lifted={lifted} days={days.length} grid={grid} />}
    </GridTouch>
  );
}

const styles = StyleSheet.create({
  days: { flex: 1, flexDirection: 'row', userSelect: 'none' },
  day: { flex: 1 },
});
