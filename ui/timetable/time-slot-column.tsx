import { StyleSheet } from 'react-native';
import { Pressable } from '@/ui/controls/pressable';
import type { Grid } from './grid';
import { PlainText, PlainView } from './plain';

/** Beside the times at the left, and beside the last day. */
export const GRID_MARGIN = 10;
export const TIME_COLUMN_WIDTH = 40;

interface TimeSlotColumnProps {
  grid: Grid;
  label: string;
  onPress?: () => void;
}

/** The class periods with their clock times, at the left of a week. A press anywhere leads to their settings. */
export function TimeSlotColumn({ grid, label, onPress }: TimeSlotColumnProps) {
  const { timeSlots, rows, breaks, colors } = grid;
  const compact = isCompact(rows.rowHeight);
  const look = [{ color: colors.header.secondary }, colors.secondaryHeaderShadow];
  const times = [styles.times, compact && styles.compactTimes, look];
  const cells = (
    <>
      {timeSlots.map(({ start, end }, row) => (
        <PlainView key={row} style={[styles.cell, { top: rows.tops[row], height: rows.rowHeight }]}>
          {!!start && (
            <>
              <PlainText style={[styles.number, compact && styles.compactNumber, look]}>{row + 1}</PlainText>
              <PlainText style={times}>{`${start}\n${end}`}</PlainText>
            </>
          )}
        </PlainView>
      ))}
      {breaks.map(({ start, end, top, height }) => (
        <PlainView key={top} style={[styles.cell, { top, height }]}>
          <PlainText style={times}>{[start, end].filter(Boolean).join('\n')}</PlainText>
        </PlainView>
      ))}
    </>
  );
  return onPress ? (
    <Pressable label={label} onPress={onPress} style={styles.column}>
      {cells}
    </Pressable>
  ) : (
    // One stop for a phone's screen reader, not two for every class period.
    <PlainView accessible style={styles.column}>
      {cells}
    </PlainView>
  );
}

/** Lower rows leave no air between the lines of a time cell. */
export const isCompact = (rowHeight: number) => rowHeight < 54;

const styles = StyleSheet.create({
  column: { width: TIME_COLUMN_WIDTH },
  cell: { position: 'absolute', left: 0, right: 0, alignItems: 'center', justifyContent: 'center' },
  number: { fontSize: 12, lineHeight: 16, fontWeight: '600' },
  compactNumber: { fontSize: 10, lineHeight: 10 },
  times: { fontSize: 10, lineHeight: 13, textAlign: 'center', fontVariant: ['tabular-nums'] },
  compactTimes: { lineHeight: 12 },
});
