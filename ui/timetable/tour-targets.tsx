import { StyleSheet, View } from 'react-native';
import { TourElement, useTourGuideContext } from '@/ui/shell/tour-guide';
import { DAY_HEADER_HEIGHT } from './day-header';
import type { Grid } from './grid';
import { GRID_MARGIN, TIME_COLUMN_WIDTH } from './time-slot-column';

/** What the guided tour points at in the first row of the shown week. They are there only while a tour runs. */
export function TourTargets({ grid: { rows } }: { grid: Grid }) {
  const { isActive } = useTourGuideContext();
  if (!isActive || rows.tops.length === 0) return null;
  return (
    <View style={[styles.row, { top: DAY_HEADER_HEIGHT + rows.tops[0], height: rows.rowHeight }]}>
      <TourElement elementId="schedule_time_column">
        <View style={styles.times} />
      </TourElement>
      <TourElement elementId="schedule_course_cell" fill>
        <View style={styles.courses} />
      </TourElement>
    </View>
  );
}

const styles = StyleSheet.create({
  row: { position: 'absolute', left: GRID_MARGIN, right: GRID_MARGIN, flexDirection: 'row', pointerEvents: 'none' },
  times: { width: TIME_COLUMN_WIDTH, height: '100%' },
  courses: { flex: 1 },
});
