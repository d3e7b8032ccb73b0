import { router } from 'expo-router';
import { useWindowDimensions, View } from 'react-native';
import { Button } from '@/ui/controls/button';
import { Icon, type IconName } from '@/ui/controls/icon';
import { Pressable } from '@/ui/controls/pressable';
import { Text } from '@/ui/controls/text';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';
import { openImport, type TableHintName } from '@/ui/timetable/table-hint';
import { getDayCourses, type HomeCourse, type HomeTable } from '@/utils/home/day-courses';
import { parseLocalDateString } from '@/utils/timetable/weeks';
import { getCardStyle } from './card';
import { FreeDay } from './free-day';
import { Gap } from './gap';

interface DayClassesProps {
  /** "2025-09-08" */
  day: string;
  tables: readonly HomeTable[];
  gap?: 'waiting' | TableHintName;
}

/** What meets on a day, from the first class to the last one. */
export function DayClasses({ day, tables, gap }: DayClassesProps) {
  const { t, translations } = useLanguage();
  const styles = useStyles();
  const courses = getDayCourses(tables, day);
  const date = parseLocalDateString(day)!;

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
    <View style={styles.card}>
      <Text role="heading" style={styles.day}>
        {t('home.timelineDayFormat', {
          day: translations.schedule.dayNames[date.getDay()],
          month: date.getMonth() + 1,
          date: date.getDate(),
        })}
      </Text>
      {courses.map((course, place) => (
        <TimelineItem key={course.id} course={course} isLast={place === courses.length - 1} />
      ))}
    </View>
  );
}

function TimelineItem({ course, isLast }: { course: HomeCourse; isLast: boolean }) {
  const { t, currentLanguage } = useLanguage();
  const styles = useStyles();
  const { fontScale } = useWindowDimensions();
  const { slot, span, start, end, courseName, tableName, room, teacher, color } = course;
  const periods =
    span > 1
      ? t('home.timelineSlotRange', { start: slot + 1, end: slot + span })
      : t('home.timelineSlotSingle', { slot: slot + 1 });
  const name = tableName ? `${courseName} · ${tableName}` : courseName;
  // "1-2节" is short, "Sections 1-2" isn't.
  const width = (/^(zh|ja|ko)/.test(currentLanguage) ? 40 : 76) * fontScale;
  return (
    <View style={styles.item}>
      <View style={[styles.times, { width }]}>
        <Text style={styles.periods}>{periods}</Text>
        <Text style={styles.start}>{start}</Text>
        <Text style={styles.end}>{end}</Text>
      </View>
      <View style={styles.way}>
        <View style={[styles.dot, { backgroundColor: color }]} />
        {!isLast && <View style={styles.line} />}
      </View>
      <Pressable
        label={[name, periods, start && end && `${start} - ${end}`, room, teacher].filter(Boolean).join(', ')}
        onPress={() => router.navigate('/(tabs)/schedule')}
        style={styles.content}
      >
        <Text style={styles.name}>{name}</Text>
        {!!(room || teacher) && (
          <View style={styles.facts}>
            <Fact icon="location-outline" text={room} style={styles.room} />
            {!!teacher && <Fact icon="person-outline" text={teacher} textStyle={styles.teacher} />}
          </View>
        )}
      </Pressable>
    </View>
  );
}

interface FactProps {
  icon: IconName;
  text: string;
  style?: object;
  textStyle?: object;
}

/** Without a text it only keeps its place. */
const Fact = ({ icon, text, style, textStyle }: FactProps) => {
  const styles = useStyles();
  return (
    <View style={[styles.fact, style]}>
      {!!text && (
        <>
          <Icon name={icon} size={14} color="textHint" style={styles.factIcon} />
          <Text style={[styles.factText, textStyle]}>{text}</Text>
        </>
      )}
    </View>
  );
};

const useStyles = makeStyles((theme, isDark) => ({
  card: { ...getCardStyle(theme, isDark), paddingTop: 12, paddingHorizontal: 16 },
  free: { minHeight: 216, alignItems: 'center', justifyContent: 'center', gap: 16, paddingBottom: 12 },
  freeText: { textAlign: 'center' },
  day: { fontSize: 15, lineHeight: 22, fontWeight: '600', color: theme.textSecondary, marginBottom: 12 },
  item: { flexDirection: 'row', gap: 12 },
  times: { alignItems: 'flex-end', paddingTop: 4, paddingBottom: 20 },
  periods: { fontSize: 12, lineHeight: 16, color: theme.textHint, textAlign: 'right' },
  start: { marginTop: 2, fontSize: 15, lineHeight: 18, fontWeight: '600', fontVariant: ['tabular-nums'] },
  end: { fontSize: 14, lineHeight: 18, color: theme.textSecondary, fontVariant: ['tabular-nums'] },
  way: { width: 12, alignItems: 'center', paddingTop: 6 },
  /** The ring keeps the colours of courses apart from any card. */
  dot: { width: 16, height: 16, borderRadius: 8, borderWidth: 2, borderColor: '#ffffff' },
  line: { flex: 1, width: 2, marginBottom: -6, backgroundColor: isDark ? '#38383a' : '#e0e0e0' },
  content: { flex: 1, paddingBottom: 20 },
  name: { fontSize: 17, lineHeight: 24, fontWeight: '600' },
  /** The teacher goes below the room when both don't fit side by side. */
  facts: { flexDirection: 'row', flexWrap: 'wrap', marginTop: 2 },
  room: { minWidth: 132 },
  fact: { flexDirection: 'row', gap: 4, maxWidth: '100%' },
  factIcon: { lineHeight: 20 },
  factText: { flexShrink: 1, fontSize: 14, lineHeight: 20 },
  teacher: { color: theme.textSecondary },
}));
