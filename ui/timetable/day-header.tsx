import { use } from 'react';
import { Platform, StyleSheet } from 'react-native';
import { toDateText, type WeekDay } from '@/utils/timetable/weeks';
import { ClockContext } from './pager-state';
import type { Grid } from './grid';
import { PlainText, PlainView } from './plain';
import { GRID_MARGIN, TIME_COLUMN_WIDTH } from './time-slot-column';

export const DAY_HEADER_HEIGHT = 44;

/** The month and the days of a week. It stays in place while the grid scrolls. */
export function DayHeader({ days, month, grid }: { days: readonly WeekDay[]; month: string; grid: Grid }) {
  const { today } = use(ClockContext);
  const { header, headerShadow, secondaryHeaderShadow, hasTodayPlate } = grid.colors;
  const todayText = [styles.today, { color: grid.colors.today }];
  const speak = ({ weekDay, date, fullDate }: WeekDay) =>
    `${grid.texts.days[weekDay]} ${date}${toDateText(fullDate) === today ? ` (${grid.texts.today})` : ''}`;
  return (
    // One stop for a phone's screen reader, not one for every day and date; a browser's reads them, and which is current.
    <PlainView
      accessible
      aria-label={Platform.OS === 'web' ? undefined : [month, ...days.map(speak)].join(', ')}
      style={styles.row}
    >
      <PlainText numberOfLines={1} style={[styles.month, { color: header.primary }, headerShadow]}>
        {month}
      </PlainText>
      {days.map(({ weekDay, date, fullDate }) => {
        const isToday = toDateText(fullDate) === today;
        return (
          <PlainView
            key={weekDay}
            style={[styles.day, isToday && hasTodayPlate && styles.plate]}
            aria-current={isToday ? 'date' : undefined}
          >
            <PlainText style={[styles.name, isToday ? todayText : [{ color: header.primary }, headerShadow]]}>
              {grid.texts.shortDays[weekDay]}
            </PlainText>
            <PlainText
              style={[styles.date, isToday ? todayText : [{ color: header.secondary }, secondaryHeaderShadow]]}
            >
              {date}
            </PlainText>
          </PlainView>
        );
      })}
    </PlainView>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', height: DAY_HEADER_HEIGHT, marginHorizontal: GRID_MARGIN },
  month: { width: TIME_COLUMN_WIDTH, fontSize: 13, lineHeight: 18, fontWeight: '600', textAlign: 'center' },
  day: { flex: 1, alignItems: 'center' },
  name: { fontSize: 13, lineHeight: 18, fontWeight: '500' },
  date: { fontSize: 11, lineHeight: 14, fontVariant: ['tabular-nums'] },
  today: { fontWeight: '600' },
  plate: { marginHorizontal: 6, paddingVertical: 3, borderRadius: 10, backgroundColor: 'rgba(255, 255, 255, 0.92)' },
});
