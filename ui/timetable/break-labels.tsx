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
        colors.veil && [styles.veiled, { top: top + (height - VEIL_HEIGHT) / 2, backgroundColor: colors.veil }],
      ]}
    >
      {label}
    </PlainText>
  ));
}

/** Less than half a row, which is what the morning study has. */
const VEIL_HEIGHT = 20;

const styles = StyleSheet.create({
  label: {
    position: 'absolute',
    left: 0,
    right: 0,
    textAlign: 'center',
    fontSize: 17,
    fontWeight: '600',
    letterSpacing: 4,
    opacity: 0.7,
    pointerEvents: 'none',
  },
  veiled: { left: 1, right: 1, borderRadius: 8, lineHeight: VEIL_HEIGHT, opacity: 0.9 },
  compact: { fontSize: 14, letterSpacing: 2 },
});
