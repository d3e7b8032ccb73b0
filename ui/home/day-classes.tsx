import { router } from 'expo-router';
import { memo, useDeferredValue, useLayoutEffect } from 'react';
import { useWindowDimensions, View, type TextProps, type ViewStyle } from 'react-native';
import { hasShortWords } from '@/i18n/writing';
import { Button } from '@/ui/controls/button';
import { Icon } from '@/ui/controls/icon';
import { Text } from '@/ui/controls/text';
import { useLargeTexts } from '@/ui/controls/use-large-texts';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';
import { PlainText, PlainView, usePlainFont } from '@/ui/timetable/plain';
import { openImport, type TableHintName } from '@/ui/timetable/table-hint';
import { getDayCourses, type HomeCourse, type HomeTable } from '@/utils/home/day-courses';
import { afterPaint } from '@/utils/shell/after-paint';
import { parseLocalDateString } from '@/utils/timetable/weeks';
import { getCardStyle } from './card';
import { FreeDay } from './free-day';
import { Gap } from './gap';
import { PlainButton } from './plain-button';

interface DayClassesProps {
  /** "2025-09-08" */
  day: string;
  tables: readonly HomeTable[];
  gap?: 'waiting' | TableHintName;
}

/** So many classes fill a phone's screen. */
const SCREENFUL = 7;

/** What meets on a day, from the first class to the last one. */
export function DayClasses({ day, tables, gap }: DayClassesProps) {
  const { t, translations } = useLanguage();
  const styles = useStyles();
  const font = usePlainFont();
  const courses = getDayCourses(tables, day);
  const date = parseLocalDateString(day)!;
  const hasCourses = courses.length > 0;
  // Those further down follow before a finger gets there.
  const isWhole = useDeferredValue(true, false);
  useLayoutEffect(() => {
    if (hasCourses) return afterPaint(() => performance.mark('home:shown'));
  }, [day, hasCourses]);

  if (courses.length === 0) {
    if (gap) return <Gap gap={gap} />;
    // Every day of an empty timetable is free, but a student has come for something else.
    const isEmpty = tables.every((table) => table.courses.length === 0);
    return (
      <View style={[styles.card, styles.free]}>
        <FreeDay size={120} />
        <Text variant="heading" style={styles.freeText}>
          {t('home.timelineEmptyState')}
        </Text>
        {isEmpty && <Button title={t('schedule.importSchedule')} onPress={openImport} />}
      </View>
    );
  }
  return (
    <View style={styles.cards}>
      <View style={[styles.card, font]}>
        <Text role="heading" aria-level={2} style={styles.day}>
          {t('home.timelineDayFormat', {
            day: translations.schedule.dayNames[date.getDay()],
            month: date.getMonth() + 1,
            date: date.getDate(),
          })}
        </Text>
        {courses.slice(0, isWhole ? undefined : SCREENFUL).map((course, place) => (
          <TimelineItem key={course.id} course={course} isLast={place === courses.length - 1} />
        ))}
      </View>
      {/* The day may have more of them. */}
      {gap && gap !== 'waiting' && <Gap gap={gap} />}
    </View>
  );
}

/** Most classes of a week are those of the next one, and stay as they are. */
const TimelineItem = memo(function TimelineItem({ course, isLast }: { course: HomeCourse; isLast: boolean }) {
  const { t, currentLanguage } = useLanguage();
  const styles = useStyles();
  const { width: whole, fontScale } = useWindowDimensions();
  const hasLargeTexts = useLargeTexts();
  const { slot, span, start, end, courseName, tableName, room, teacher, color } = course;
  const periods =
    span > 1
      ? t('home.timelineSlotRange', { start: slot + 1, end: slot + span })
      : t('home.timelineSlotSingle', { slot: slot + 1 });
  const name = tableName ? `${courseName} · ${tableName}` : courseName;
  // With the largest letters the periods take two lines, or the course would have no room.
  const width = Math.min((hasShortWords(currentLanguage) ? 48 : 76) * fontScale, whole * 0.32);
  return (
    <PlainView style={styles.item}>
      <PlainView style={[styles.times, { width }]}>
        <ItemText style={styles.periods}>{periods}</ItemText>
        <ItemText style={styles.start}>{start}</ItemText>
        <ItemText style={styles.end}>{end}</ItemText>
      </PlainView>
      <PlainView style={styles.way}>
        <PlainView style={[styles.dot, { backgroundColor: color }]} />
        {!isLast && <PlainView style={styles.line} />}
      </PlainView>
      <PlainButton
        label={[name, periods, start && end && `${start} - ${end}`, room, teacher].filter(Boolean).join(', ')}
        onPress={openSchedule}
        style={styles.content}
      >
        <ItemText style={styles.name}>{name}</ItemText>
        {!!(room || teacher) && (
          <PlainView style={styles.facts}>
            <PlainView style={[styles.fact, hasLargeTexts ? styles.alone : styles.room]}>
              {!!room && <Icon name="location-outline" size={14} color="textHint" style={styles.icon} />}
              <ItemText style={styles.factText}>{room}</ItemText>
            </PlainView>
            {!!teacher && (
              <PlainView style={styles.fact}>
                <Icon name="person-outline" size={14} color="textHint" style={styles.icon} />
                <ItemText style={[styles.factText, styles.teacher]}>{teacher}</ItemText>
              </PlainView>
            )}
          </PlainView>
        )}
      </PlainButton>
    </PlainView>
  );
});

const openSchedule = () => router.navigate('/(tabs)/schedule');

/** A full day has a hundred texts. They follow the phone's text size. */
const ItemText = (props: TextProps) => <PlainText allowFontScaling {...props} />;

const useStyles = makeStyles((theme, isDark) => ({
  cards: { gap: 12 },
  /** The browser moves it as a picture when the month opens above. */
  card: { ...getCardStyle(theme, isDark), paddingTop: 12, paddingHorizontal: 16, willChange: 'transform' } as ViewStyle,
  free: { minHeight: 216, alignItems: 'center', justifyContent: 'center', gap: 16, paddingTop: 24, paddingBottom: 24 },
  freeText: { textAlign: 'center' },
  day: { fontSize: 15, lineHeight: 22, fontWeight: '600', color: theme.textSecondary, marginBottom: 12 },
  item: { flexDirection: 'row', gap: 12 },
  times: { alignItems: 'flex-end', paddingTop: 4, paddingBottom: 20 },
  periods: { fontSize: 12, lineHeight: 16, color: theme.textHint, textAlign: 'right' },
  start: { color: theme.text, marginTop: 2, fontSize: 15, lineHeight: 18, fontWeight: '600', fontVariant: ['tabular-nums'] },
  end: { fontSize: 14, lineHeight: 18, color: theme.textSecondary, fontVariant: ['tabular-nums'] },
  way: { width: 12, alignItems: 'center', paddingTop: 6 },
  /** The ring keeps the colours of courses apart from any card. */
  dot: { width: 16, height: 16, borderRadius: 8, borderWidth: 2, borderColor: '#ffffff' },
  line: { flex: 1, width: 2, marginBottom: -6, backgroundColor: isDark ? '#38383a' : '#e0e0e0' },
  content: { flex: 1, paddingBottom: 20 },
  /** The browser centres the texts of its buttons. */
  name: { color: theme.text, fontSize: 17, lineHeight: 24, fontWeight: '600', textAlign: 'left' },
  /** The teacher goes below the room when both don't fit side by side. */
  facts: { flexDirection: 'row', flexWrap: 'wrap', marginTop: 2 },
  room: { minWidth: 132 },
  alone: { minWidth: '100%' },
  fact: { flexDirection: 'row', gap: 4, maxWidth: '100%' },
  icon: { lineHeight: 20 },
  factText: { color: theme.text, flexShrink: 1, fontSize: 14, lineHeight: 20, textAlign: 'left' },
  teacher: { color: theme.textSecondary },
}));
