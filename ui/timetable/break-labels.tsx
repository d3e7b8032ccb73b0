import { StyleSheet } from 'react-native';
import type { Grid } from './grid';
import { PlainText } from './plain';
import { isCompact } from './time-slot-column';

/** The names of the break rows, across all days. */
export function BreakLabels({ grid: { breaks, rows, colors } }: { grid: Grid }) {
  return breaks.map(({ label, top, height }) => (
    <PlainText
      key={top}
      style={[
        styles.label,
        (isCompact(rows.rowHeight) || height < rows.rowHeight) && styles.compact,
        { top, lineHeight: height, color: colors.grid.primary },
        colors.gridShadow,
      ]}
    >
      {label}
    </PlainText>
  ));
}

const styles = StyleSheet.create({
  label: {
    position: 'absolute',
    left: 0,
    right: 0,
    textAlign: 'center',
    fontSize: 17,
    fontWeight: '600',
    letterSpacing: 4,
    opacity: 0.6,
    pointerEvents: 'none',
  },
  compact: { fontSize: 14, letterSpacing: 2 },
});
