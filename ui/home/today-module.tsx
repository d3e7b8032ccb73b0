import { router } from 'expo-router';
import type { ReactNode } from 'react';
import { View } from 'react-native';
import { Icon } from '@/ui/controls/icon';
import { Pressable } from '@/ui/controls/pressable';
import { Text } from '@/ui/controls/text';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';
import { findNowNextCourse, getTodayCourses, type HomeCourse } from '@/utils/home/day-courses';
import { useHome } from '@/utils/home/home';
import { useCurrentTable } from '@/utils/timetable/current-table';
import { getCardStyle } from './card';
import { Gap, type GapProps } from './gap';
import { SectionTitle } from './section-title';
import { SvgMmm } from './svg-mmm';
import { useModuleTables } from './use-module-tables';

const openSchedule = () => router.navigate('/(tabs)/schedule');

/** Today's classes, the one that runs or comes next marked. */
export function TodayModule() {
  const { t } = useLanguage();
  const styles = useStyles();
  const { tables, gap } = useModuleTables('todaySchedule');
  const today = useCurrentTable((current) => current.today);
  const courses = getTodayCourses(tables, today);
  if (courses.length === 0 && gap) return <TodayGap gap={gap} title={<TodayTitle />} />;
  return (
    <View>
      <TodayTitle />
      {courses.length > 0 ? (
        <View style={styles.list}>
          {courses.map((course, place) => (
            <CourseCard key={course.id} course={course} courses={courses} place={place} />
          ))}
          {/* The day may have more of them. */}
          {gap && gap !== 'waiting' && <TodayGap gap={gap} />}
        </View>
      ) : (
        <View style={styles.free}>
          <SvgMmm width={136} height={112} />
          <Text variant="heading" style={styles.freeText}>
            {t('home.noCourseToday')}
          </Text>
        </View>
      )}
    </View>
  );
}

function TodayTitle() {
  const { t } = useLanguage();
  const styles = useStyles();
  return (
    <SectionTitle title={t('home.moduleMeta.todaySchedule.title')}>
      <Pressable label={t('home.viewSchedule')} role="link" onPress={openSchedule} style={styles.link}>
        <Text variant="secondary">{t('home.viewSchedule')}</Text>
        <Icon name="chevron-forward" size={16} color="textSecondary" />
      </Pressable>
    </SectionTitle>
  );
}

/** Leaves it to the timeline to say why classes are missing, when that lacks some for the same reason. */
function TodayGap({ gap, title }: GapProps & { title?: ReactNode }) {
  const hasTimeline = useHome(({ layout }) => layout.some(({ id, enabled }) => id === 'timeline' && enabled));
  const timelineGap = useModuleTables('timeline').gap;
  if (hasTimeline && gap !== 'waiting' && timelineGap === gap) return null;
  return (
    <View>
      {title}
      <Gap gap={gap} />
    </View>
  );
}

interface CourseCardProps {
  course: HomeCourse;
  /** All of the day, to tell which one is next. */
  courses: readonly HomeCourse[];
  place: number;
}

function CourseCard({ course, courses, place }: CourseCardProps) {
  const { t } = useLanguage();
  const styles = useStyles();
  const { courseName, tableName, start, end, room, teacher, color } = course;
  const time = start && end ? `${start} - ${end}` : '';
  const name = tableName ? `${courseName} · ${tableName}` : courseName;
  return (
    <Pressable label={[name, time, room, teacher].filter(Boolean).join(', ')} onPress={openSchedule} style={styles.card}>
      <View style={[styles.bar, { backgroundColor: color }]} />
      <View style={styles.texts}>
        <View style={styles.head}>
          <Text style={styles.name}>{name}</Text>
          <Badge course={course} courses={courses} />
        </View>
        {!!(time || room) && <Text style={styles.place}>{[time, room].filter(Boolean).join('  ·  ')}</Text>}
        {!!teacher && <Text style={styles.teacher}>{t('home.teacher') + teacher}</Text>}
      </View>
      <Text style={styles.number}>{place + 1}</Text>
    </Pressable>
  );
}

/** The only part of the list that follows the clock. */
function Badge({ course, courses }: Omit<CourseCardProps, 'place'>) {
  const { t } = useLanguage();
  const styles = useStyles();
  const state = useCurrentTable(({ minute }) => {
    const found = findNowNextCourse(courses, minute);
    return found?.course.id !== course.id ? undefined : found.isNow ? 'now' : 'next';
  });
  if (!state) return null;
  return (
    <View style={[styles.badge, state === 'now' && styles.nowBadge]}>
      <Text style={[styles.badgeText, state === 'now' && styles.nowText]}>
        {t(state === 'now' ? 'home.inProgress' : 'home.nextClass')}
      </Text>
    </View>
  );
}

const useStyles = makeStyles((theme, isDark) => ({
  link: { flexDirection: 'row', alignItems: 'center', gap: 4, minHeight: 44 },
  list: { gap: 8 },
  card: { ...getCardStyle(theme, isDark), flexDirection: 'row', gap: 12, padding: 12, minHeight: 68 },
  bar: { width: 4, borderRadius: 2 },
  texts: { flex: 1, justifyContent: 'center', gap: 1 },
  /** The badge stays beside a short name and goes below a long one. */
  head: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: 8, rowGap: 2 },
  name: { fontSize: 16, lineHeight: 22, fontWeight: '600', maxWidth: '100%' },
  place: { fontSize: 14, lineHeight: 20, fontVariant: ['tabular-nums'] },
  teacher: { fontSize: 13, lineHeight: 18, color: theme.textHint },
  number: {
    alignSelf: 'center',
    minWidth: 12,
    paddingHorizontal: 4,
    fontSize: 15,
    lineHeight: 20,
    fontWeight: '600',
    color: theme.textSecondary,
    textAlign: 'center',
  },
  badge: { paddingHorizontal: 8, borderRadius: 10, backgroundColor: theme.brandSoft },
  badgeText: { fontSize: 12, lineHeight: 20, fontWeight: '600', color: theme.brandText },
  nowBadge: { backgroundColor: theme.successSoft },
  nowText: { color: theme.success },
  free: { ...getCardStyle(theme, isDark), alignItems: 'center', gap: 12, padding: 24 },
  freeText: { textAlign: 'center' },
}));
