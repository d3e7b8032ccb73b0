import { StyleSheet, View } from 'react-native';
import Svg, { Line } from 'react-native-svg';
import type { Grid } from './grid';
import { liveColor } from './live-colors';

/** Dashed lines between the days and under the rows; break rows stay free of them. */
export function ScheduleGridDashedOverlay({ columnCount, grid }: { columnCount: number; grid: Grid }) {
  const { rows, settings, height } = grid;
  const { tops, rowHeight } = rows;
  const isLast = (row: number) => row === tops.length - 1;
  const stroke = liveColor('tableDashedLineColor', settings.tableDashedLineColor || '#C0C4CC');
  const line = { stroke, strokeWidth: 1, strokeDasharray: '8 8' };
  // Rows that follow each other without a break share their lines between the days.
  const blocks = tops.reduce<{ top: number; bottom: number }[]>((found, top) => {
    const block = found.at(-1);
    if (block?.bottom === top) block.bottom += rowHeight;
    else found.push({ top, bottom: top + rowHeight });
    return found;
  }, []);
  return (
    <View style={styles.lines}>
      <Svg width="100%" height={height}>
        {blocks.flatMap(({ top, bottom }) =>
          Array.from({ length: Math.max(0, columnCount - 1) }, (_, day) => {
            const x = `${((day + 1) / columnCount) * 100}%`;
            return <Line key={`${top} ${day}`} x1={x} x2={x} y1={top} y2={bottom} {...line} />;
          }),
        )}
        {tops.map(
          (top, row) =>
            !isLast(row) && (
              <Line key={top} x1="0" x2="100%" y1={top + rowHeight - 0.5} y2={top + rowHeight - 0.5} {...line} />
            ),
        )}
      </Svg>
    </View>
  );
}

const styles = StyleSheet.create({ lines: { position: 'absolute', inset: 0, pointerEvents: 'none' } });
