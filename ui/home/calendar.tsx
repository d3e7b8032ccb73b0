import { View, useWindowDimensions } from 'react-native';
import Animated, { useReducedMotion } from 'react-native-reanimated';
import { Pressable } from '@/ui/controls/pressable';
import { Text } from '@/ui/controls/text';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';
import { getMonthCells, getWeekCells, type CalendarCell } from '@/utils/home/calendar';
import { countDayCourses, type HomeTable } from '@/utils/home/day-courses';
import { triggerSelectionHaptic } from '@/utils/shell/haptics';
import { addDays, parseLocalDateString } from '@/utils/timetable/weeks';
import { getDayKeys } from './day-keys';
import { WeekSlide } from './week-slide';

const ROW_HEIGHT = 40;
/** So far the days reach beyond the margin, so that the outer circles end with the cards below. */
const OVERHANG = 10;
const MARGIN = 16;
export const HOME_WIDTH = 720;

interface HomeCalendarProps {
  /** The chosen day as "2025-09-08". */
  day: string;
  today: string;
  tables: readonly HomeTable[];
  /** The whole month, not only a week. */
  isOpen: boolean;
  onPick: (date: Date) => void;
}

export function HomeCalendar({ day, today, tables, isOpen, onPick }: HomeCalendarProps) {
  const { currentLanguage, translations, t } = useLanguage();
  const styles = useStyles();
  const isStill = useReducedMotion();
  const width = Math.min(useWindowDimensions().width, HOME_WIDTH) - 2 * (MARGIN - OVERHANG);
  const date = parseLocalDateString(day)!;
  const countCourses = createCounter(tables);
  const names = translations.schedule.dayNames;
  const longDay = new Intl.DateTimeFormat(currentLanguage, { weekday: 'long', month: 'long', day: 'numeric' });

  const pick = (next: Date) => {
    void triggerSelectionHaptic();
    onPick(next);
  };
  const drawRow = (cells: readonly CalendarCell[]) => (
    <View key={cells[0].key} style={styles.row}>
      {cells.map((cell) => {
        const courses = countCourses(cell.key);
        const classes = courses ? t('grade.courseCountValue', { count: courses }) : t('home.timelineEmptyState');
        return (
          <DayCell
            key={cell.key}
            cell={cell}
            label={`${longDay.format(cell.date)}, ${classes}`}
            courses={courses}
            isChosen={cell.key === day}
            isToday={cell.key === today}
            onPick={pick}
          />
        );
      })}
    </View>
  );
  const month = isOpen ? getMonthCells(date) : [];
  const rows = isOpen ? month.length / 7 : 1;

  return (
    <View style={styles.calendar} role="radiogroup" aria-label={t('home.moduleMeta.timeline.title')} {...getDayKeys(date, onPick)}>
      <View style={styles.names} aria-hidden importantForAccessibility="no-hide-descendants">
        {[1, 2, 3, 4, 5, 6, 0].map((weekday) => (
          <Text key={weekday} style={styles.name}>
            {names[weekday]}
          </Text>
        ))}
      </View>
      <Animated.View
        style={[
          styles.days,
          {
            height: rows * ROW_HEIGHT,
            transitionProperty: 'height',
            transitionDuration: isStill ? 0 : 200,
          },
        ]}
      >
        {isOpen ? (
          Array.from({ length: rows }, (_, row) => drawRow(month.slice(row * 7, row * 7 + 7)))
        ) : (
          <WeekSlide
            date={date}
            width={width}
            onTurn={(weeks) => onPick(addDays(date, weeks * 7))}
            renderWeek={(weeks) => drawRow(getWeekCells(addDays(date, weeks * 7)))}
          />
        )}
      </Animated.View>
    </View>
  );
}

/** Every day is counted once for the same tables. */
function createCounter(tables: readonly HomeTable[]): (day: string) => number {
  const known = new Map<string, number>();
  return (day) => {
    const count = known.get(day) ?? countDayCourses(tables, day);
    known.set(day, count);
    return count;
  };
}

interface DayCellProps {
  cell: CalendarCell;
  label: string;
  courses: number;
  isChosen: boolean;
  isToday: boolean;
  onPick: (date: Date) => void;
}

function DayCell({ cell: { key, date, isCurrentMonth }, label, courses, isChosen, isToday, onPick }: DayCellProps) {
  const styles = useStyles();
  return (
    <Pressable
      testID={`day-${key}`}
      label={label}
      role="radio"
      checked={isChosen}
      aria-current={isToday ? 'date' : undefined}
      tabIndex={isChosen ? 0 : -1}
      onPress={() => onPick(date)}
      style={styles.cell}
    >
      <View style={[styles.circle, isChosen && styles.chosen]}>
        <Text style={[styles.number, !isCurrentMonth && styles.otherMonth, isChosen && styles.onChosen]}>{date.getDate()}</Text>
        <View style={[styles.dots, !isCurrentMonth && styles.faintDots]}>
          {Array.from({ length: Math.min(3, courses) }, (_, dot) => (
            <View key={dot} style={[styles.dot, isChosen && styles.dotOnChosen]} />
          ))}
        </View>
        {isToday && !isChosen && <View style={styles.today} />}
      </View>
    </Pressable>
  );
}

const useStyles = makeStyles((theme) => ({
  calendar: { marginHorizontal: -OVERHANG, marginBottom: 8 },
  names: { flexDirection: 'row', paddingBottom: 2 },
  name: { flex: 1, fontSize: 12, lineHeight: 16, color: theme.textSecondary, textAlign: 'center' },
  days: { overflow: 'hidden' },
  row: { flexDirection: 'row', height: ROW_HEIGHT },
  cell: { flex: 1, alignItems: 'center', justifyContent: 'center' },
  circle: { width: 34, height: 34, borderRadius: 17, alignItems: 'center', paddingTop: 5 },
  chosen: { backgroundColor: '#1677FF' },
  number: { fontSize: 15, lineHeight: 18, fontWeight: '700', fontVariant: ['tabular-nums'] },
  otherMonth: { color: theme.textSecondary, opacity: 0.38 },
  onChosen: { color: '#ffffff', opacity: 1 },
  dots: { flexDirection: 'row', gap: 2, height: 4, marginTop: 1 },
  faintDots: { opacity: 0.45 },
  dot: { width: 4, height: 4, borderRadius: 2, backgroundColor: '#1677FF' },
  dotOnChosen: { backgroundColor: '#ffffff' },
  today: { position: 'absolute', top: 1, right: 1, width: 6, height: 6, borderRadius: 3, backgroundColor: '#ff7a00' },
}));
