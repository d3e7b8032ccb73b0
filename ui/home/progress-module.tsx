import { View } from 'react-native';
import { Text } from '@/ui/controls/text';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';
import { findNowNextCourse, getTodayCourses } from '@/utils/home/day-courses';
import { getProgressFigures } from '@/utils/home/figures';
import { useHome } from '@/utils/home/home';
import { useCurrentTable } from '@/utils/timetable/current-table';
import { getSemesterWeekStatus, parseLocalDateString } from '@/utils/timetable/weeks';
import { getCardStyle } from './card';
import { useModuleTables } from './use-module-tables';

/** How far the day, the month and the classes have come. */
export function ProgressModule() {
  const { t } = useLanguage();
  const styles = useStyles();
  const weeks = useCurrentTable((current) => current.table);
  const today = useCurrentTable((current) => current.today);
  const minute = useCurrentTable((current) => current.minute);
  const todayTables = useModuleTables('todaySchedule');
  const { tables, gap } = useModuleTables('timeline');
  const isEditing = useHome((home) => home.isEditing);
  const todayCourses = getTodayCourses(todayTables.tables, today);
  const figures = getProgressFigures({ weeks, todayCourses, tables, today, minute });
  // Classes that nobody has told yet aren't done.
  const isUnknown = { 'home.dayCourseProgress': todayTables.gap, 'home.weekCourseProgress': gap } as Record<string, unknown>;
  return (
    <>
      <View style={styles.card}>
        {figures.map(({ label, value }) => (
          <View key={label} accessible style={styles.figure}>
            <Text maxFontSizeMultiplier={1.2} style={styles.label}>
              {t(label)}
            </Text>
            <Text style={styles.value}>{isUnknown[label] ? '--' : value}</Text>
          </View>
        ))}
      </View>
      {isEditing && <Summary />}
    </>
  );
}

/** One sentence about today. */
function Summary() {
  const { t } = useLanguage();
  const styles = useStyles();
  const { startDate, weekStartsOn, maxWeek } = useCurrentTable((current) => current.table);
  const today = useCurrentTable((current) => current.today);
  const minute = useCurrentTable((current) => current.minute);
  const courses = getTodayCourses(useModuleTables('todaySchedule').tables, today);
  const status = getSemesterWeekStatus(startDate, maxWeek || 20, weekStartsOn ?? undefined, parseLocalDateString(today));
  const next = findNowNextCourse(courses, minute)?.course;
  const rest = courses.length > 0 ? 'home.todayCoursesDesc' : 'home.noClassesTodayDesc';
  const text =
    status === 'not_started'
      ? t('home.semesterNotStartedDesc')
      : status === 'ended'
        ? t('home.semesterEndedDesc')
        : next
          ? `${next.courseName} · ${next.start}`
          : t(rest);
  return <Text style={styles.summary}>{text}</Text>;
}

const useStyles = makeStyles((theme, isDark) => ({
  card: {
    ...getCardStyle(theme, isDark),
    flexDirection: 'row',
    gap: 2,
    paddingVertical: 14,
    paddingHorizontal: 4,
  },
  figure: { flex: 1, justifyContent: 'space-between', gap: 6 },
  label: { fontSize: 12, lineHeight: 15, color: theme.textSecondary, textAlign: 'center' },
  value: { fontSize: 17, lineHeight: 22, fontWeight: '700', fontVariant: ['tabular-nums'], textAlign: 'center' },
  summary: { marginTop: 8, fontSize: 13, lineHeight: 18, color: theme.textSecondary },
}));
