import { memo, useDeferredValue, type ReactNode } from 'react';
import { StyleSheet, useWindowDimensions, View, type ViewStyle } from 'react-native';
import Animated, { useReducedMotion } from 'react-native-reanimated';
import { Text } from '@/ui/controls/text';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';
import { PlainText, PlainView, usePlainFont } from '@/ui/timetable/plain';
import { getMonthCells, getWeekCells, type CalendarCell } from '@/utils/home/calendar';
import { countDayCourses, type HomeTable } from '@/utils/home/day-courses';
import { useHome } from '@/utils/home/home';
import { triggerSelectionHaptic } from '@/utils/shell/haptics';
import { addDays, parseLocalDateString } from '@/utils/timetable/weeks';
import { EDIT_BORDER, EDIT_PADDING } from './card';
import { useSpokenDates } from './date-names';
import { getDayKeys } from './day-keys';
import { Framed, Inside } from './frame';
import { PlainButton } from './plain-button';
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
  /** A swipe goes to the week before or the next one. */
  onTurn: (weeks: -1 | 1) => void;
}

export function HomeCalendar({ day, today, tables, isOpen, onPick, onTurn }: HomeCalendarProps) {
  const { translations, t } = useLanguage();
  const styles = useStyles();
  const frame = useHome((home) => home.isEditing) ? EDIT_PADDING + EDIT_BORDER : 0;
  const width = Math.min(useWindowDimensions().width, HOME_WIDTH) - 2 * (MARGIN + frame - OVERHANG);
  const date = parseLocalDateString(day)!;
  const names = translations.schedule.dayNames;
  const speakDate = useSpokenDates();
  const drawRow = (cells: readonly CalendarCell[]) => (
    <PlainView key={cells[0].key} style={styles.row}>
      {cells.map(({ key, date: cellDate, isCurrentMonth }) => {
        const courses = countCourses(tables, key);
        const classes = courses ? t('grade.courseCountValue', { count: courses }) : t('home.timelineEmptyState');
        return (
          <DayCell
            key={key}
            day={key}
            label={`${speakDate(cellDate, 'weekday')}, ${classes}`}
            dots={Math.min(3, courses)}
            isCurrentMonth={isCurrentMonth}
            isChosen={key === day}
            isToday={key === today}
            onPick={onPick}
          />
        );
      })}
    </PlainView>
  );
  const month = isOpen ? getMonthCells(date) : [];
  // The month grows from its first row, a moment after that one is seen.
  const isWhole = useDeferredValue(isOpen);
  const rows = isOpen && isWhole ? month.length / 7 : 1;

  const height = rows * ROW_HEIGHT;
  const drawWeek = (weeks: number) => drawRow(getWeekCells(addDays(date, weeks * 7)));
  // The days are seen a moment before they can be swiped and the month can grow.
  const isAlive = useDeferredValue(true, isOpen);

  return (
    <View style={[styles.calendar, usePlainFont()]} role="radiogroup" aria-label={t('home.moduleMeta.timeline.title')} {...getDayKeys(date, onPick)}>
      <View style={styles.names} aria-hidden importantForAccessibility="no-hide-descendants">
        {[1, 2, 3, 4, 5, 6, 0].map((weekday) => (
          <Text key={weekday} maxFontSizeMultiplier={1.4} style={styles.name}>
            {names[weekday]}
          </Text>
        ))}
      </View>
      {isAlive ? (
        <Room height={height}>
          {isOpen && Array.from({ length: rows }, (_, row) => drawRow(month.slice(row * 7, row * 7 + 7)))}
          {/* To take the week away takes as long as to draw a row, so it goes with the last ones. */}
          {!(isOpen && isWhole) && (
            <View style={isOpen ? GONE : styles.week}>
              <WeekSlide date={date} width={width} onTurn={onTurn} renderWeek={drawWeek} />
            </View>
          )}
        </Room>
      ) : (
        <View style={{ height }}>{drawWeek(0)}</View>
      )}
    </View>
  );
}

/** A style of the sheet would be made when the month first opens, and the browser would style the whole page anew. */
const GONE: ViewStyle = { display: 'none' };

/** The days' place, which grows with the month. */
function Room({ height, children }: { height: number; children: ReactNode }) {
  const styles = useStyles();
  const isStill = useReducedMotion();
  const frame = (
    <Animated.View style={[styles.days, { height, transitionProperty: 'height', transitionDuration: isStill ? 0 : 200 }]}>
      <Inside />
    </Animated.View>
  );
  return <Framed frame={frame}>{children}</Framed>;
}

const counted = new WeakMap<readonly HomeTable[], Map<string, number>>();

/** Every day is counted once for the same tables. */
function countCourses(tables: readonly HomeTable[], day: string): number {
  const known = counted.get(tables) ?? new Map<string, number>();
  const count = known.get(day) ?? countDayCourses(tables, day);
  counted.set(tables, known.set(day, count));
  return count;
}

export interface PlainButtonProps {
  label: string;
  onPress: () => void;
  /** One of several days, of which one is chosen. */
  choice?: { day: string; isChosen: boolean; isToday: boolean };
  style: ViewStyle;
  children: ReactNode;
}

interface DayCellProps {
  /** "2025-09-08" */
  day: string;
  label: string;
  dots: number;
  isCurrentMonth: boolean;
  isChosen: boolean;
  isToday: boolean;
  onPick: (date: Date) => void;
}

/** Drawn again only when something of it has changed: the choice touches two days, not the whole month. */
const DayCell = memo(function DayCell({ day, label, dots, isCurrentMonth, isChosen, isToday, onPick }: DayCellProps) {
  const styles = useStyles();
  const date = parseLocalDateString(day)!;
  const pick = () => {
    void triggerSelectionHaptic();
    onPick(date);
  };
  return (
    <PlainButton label={label} onPress={pick} choice={{ day, isChosen, isToday }} style={styles.day}>
      <PlainView style={[styles.circle, isChosen && styles.chosen]}>
        <PlainText style={[styles.number, !isCurrentMonth && styles.otherMonth, isChosen && styles.onChosen]}>
          {date.getDate()}
        </PlainText>
        {dots > 0 && <PlainView style={[(isChosen ? whiteDots : blueDots)[dots], !isCurrentMonth && styles.faintDots]} />}
        {isToday && !isChosen && <PlainView style={styles.today} />}
      </PlainView>
    </PlainButton>
  );
});

const BLUE = '#1677FF';

/** One to three of them: a month would need a hundred boxes, so the first dot throws the others as its shadow. */
function makeDots(color: string) {
  const dot: ViewStyle = { width: 4, height: 4, marginTop: 1, borderRadius: 2, backgroundColor: color };
  return StyleSheet.create({
    1: dot,
    2: { ...dot, marginRight: 6, boxShadow: `6px 0 ${color}` },
    3: { ...dot, marginRight: 12, boxShadow: `6px 0 ${color}, 12px 0 ${color}` },
  } as Record<number, ViewStyle>);
}

const blueDots = makeDots(BLUE);
const whiteDots = makeDots('#ffffff');

const useStyles = makeStyles((theme, isDark) => ({
  calendar: { marginHorizontal: -OVERHANG, marginBottom: 8 },
  names: { flexDirection: 'row', paddingBottom: 2 },
  name: { flex: 1, fontSize: 12, lineHeight: 16, color: theme.textSecondary, textAlign: 'center' },
  days: { overflow: 'hidden' },
  week: { height: '100%' },
  row: { flexDirection: 'row', height: ROW_HEIGHT },
  day: { flex: 1, alignItems: 'center', justifyContent: 'center' },
  circle: { width: 34, height: 34, borderRadius: 17, alignItems: 'center', paddingTop: 5 },
  chosen: { backgroundColor: theme.brandFill },
  number: { color: theme.text, fontSize: 15, lineHeight: 18, fontWeight: '700', fontVariant: ['tabular-nums'] },
  /** Fainter, but legible. */
  otherMonth: { color: theme.textSecondary, opacity: isDark ? 0.65 : 1 },
  onChosen: { color: '#ffffff', opacity: 1 },
  faintDots: { opacity: 0.45 },
  today: { position: 'absolute', top: 1, right: 1, width: 6, height: 6, borderRadius: 3, backgroundColor: '#ff7a00' },
}));
