import { router, useLocalSearchParams } from 'expo-router';
import { useRef, useState } from 'react';
import { ActivityIndicator, FlatList, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import type { GradeCourse } from '@/api/grades';
import { HintCard } from '@/ui/controls/hint-card';
import { Icon } from '@/ui/controls/icon';
import { Loading } from '@/ui/controls/loading';
import { Pressable } from '@/ui/controls/pressable';
import { Screen } from '@/ui/controls/screen';
import { Tabs } from '@/ui/controls/tabs';
import { Text } from '@/ui/controls/text';
import { Analysis } from '@/ui/grades/analysis';
import { CourseRow } from '@/ui/grades/course-row';
import { CourseSheet } from '@/ui/grades/course-sheet';
import { CourseTools } from '@/ui/grades/course-tools';
import { SummaryCard } from '@/ui/grades/figures';
import { RecordsSheet } from '@/ui/grades/records-sheet';
import { useGrades } from '@/ui/grades/use-grades';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';
import { useTheme } from '@/ui/providers/theme';
import { confirm } from '@/utils/dialogs';
import {
  formatGradeTime,
  getSummaryMetrics,
  headlineOf,
  listCourses,
  nameOfTerm,
  type GradeFilter,
  type GradeSort,
} from '@/utils/grades/grades';

const importGrades = () => router.navigate('/schedule-import?mode=grade');

/** The grades of a term, and what they say together with those of the others. */
export default function GradesScreen() {
  const { t, currentLanguage } = useLanguage();
  const { theme } = useTheme();
  const styles = useStyles();
  const insets = useSafeAreaInsets();
  const params = useLocalSearchParams<{ recordId?: string | string[] }>();
  const recordId = [params.recordId].flat()[0] || undefined;
  const grades = useGrades(recordId);
  const { data, loading } = grades;
  const current = data?.current;
  const result = current?.result ?? {};

  const [tab, setTab] = useState<'report' | 'analysis'>('report');
  const [filter, setFilter] = useState<GradeFilter>('all');
  const [sort, setSort] = useState<GradeSort>('default');
  const [search, setSearch] = useState('');
  const courses = listCourses(result.courses ?? [], { search, filter, sort, language: currentLanguage });

  const list = useRef<FlatList>(null);
  const toolsAt = useRef(0);

  const [recordsOpen, setRecordsOpen] = useState(false);
  const [courseOpen, setCourseOpen] = useState(false);
  const [course, setCourse] = useState<GradeCourse>();
  const openCourse = (one: GradeCourse) => {
    setCourse(one);
    setCourseOpen(true);
  };

  function choose(id: string) {
    setRecordsOpen(false);
    grades.show(id);
  }

  async function remove() {
    setRecordsOpen(false);
    const question = { title: t('grade.deleteTitle'), message: t('grade.deleteConfirm'), confirmText: t('common.delete') };
    if (current && (await confirm({ ...question, destructive: true }))) await grades.remove(current);
  }

  if (!current) {
    const isEmpty = data?.records.length === 0;
    return (
      <Screen soft title={t('grade.title')} state={isEmpty || loading ? undefined : { ...grades, data: undefined }}>
        {isEmpty ? (
          <HintCard
            picture="school"
            text={t('grade.emptyTitle')}
            hint={t('grade.emptyDescription')}
            action={{ title: t('grade.import'), onPress: importGrades }}
          />
        ) : (
          <Loading text={t('grade.loading')} />
        )}
      </Screen>
    );
  }

  // The name of a term that is coming is known before its grades.
  const coming = loading && recordId !== current._id ? data.records.find(({ _id }) => _id === recordId) : undefined;
  const term = nameOfTerm(coming ? coming.term : (result.term ?? current.term)) ?? t('grade.noTerm');
  const parsedAt = formatGradeTime((coming ?? result).parsedAt, currentLanguage);
  const { length: warnings = 0 } = result.warnings ?? [];

  return (
    <Screen
      soft
      scroll={false}
      title={t('grade.title')}
      headerRight={() => (
        <Pressable label={t('grade.update')} onPress={importGrades} style={styles.update}>
          <View style={styles.updateFace}>
            <Text maxFontSizeMultiplier={1.2} style={styles.updateText}>
              {t('grade.update')}
            </Text>
          </View>
        </Pressable>
      )}
    >
      <FlatList
        ref={list}
        data={tab === 'report' ? courses : []}
        keyExtractor={({ sourceId }, place) => `${sourceId} ${place}`}
        renderItem={({ item, index }) => (
          <CourseRow course={item} isFirst={index === 0} isLast={index === courses.length - 1} open={openCourse} />
        )}
        initialNumToRender={12}
        maxToRenderPerBatch={8}
        windowSize={5}
        keyboardShouldPersistTaps="handled"
        contentContainerStyle={[styles.content, { paddingBottom: insets.bottom + 24 }]}
        ListHeaderComponent={
          <View style={styles.head}>
            <Pressable
              label={`${t('grade.dataRecords')}, ${term}`}
              aria-busy={!!coming}
              onPress={() => setRecordsOpen(true)}
              style={styles.term}
            >
              <View style={styles.termLine}>
                <Text variant="title" numberOfLines={1} style={styles.termName}>
                  {term}
                </Text>
                {coming ? (
                  <ActivityIndicator size="small" color={theme.brand} />
                ) : (
                  <Icon name="chevron-down" size={18} color="textSecondary" />
                )}
              </View>
              {parsedAt !== '' && <Text style={styles.small}>{t('grade.parsedAt', { time: parsedAt })}</Text>}
            </Pressable>
            <SummaryCard metrics={getSummaryMetrics(headlineOf(result), t, currentLanguage)} />
            <Tabs
              tabs={[
                { value: 'report', label: t('grade.reportTab') },
                { value: 'analysis', label: t('grade.analysisTab') },
              ]}
              value={tab}
              onChange={setTab}
            />
            {tab === 'report' ? (
              <View onLayout={({ nativeEvent }) => (toolsAt.current = nativeEvent.layout.y)}>
                <CourseTools
                  search={search}
                  onSearch={setSearch}
                  // What is found stands below.
                  onTyping={() => list.current?.scrollToOffset({ offset: toolsAt.current })}
                  filter={filter}
                  onFilter={setFilter}
                  sort={sort}
                  onSort={setSort}
                />
              </View>
            ) : (
              <Analysis records={data.records} overviews={data.overviews} current={current} />
            )}
          </View>
        }
        ListEmptyComponent={tab === 'report' ? <Text style={styles.none}>{t('grade.noMatchingCourses')}</Text> : null}
        ListFooterComponent={
          <View style={styles.footer}>
            <Icon name="information-circle-outline" size={16} color="textSecondary" />
            <Text style={[styles.small, styles.footerText]}>
              {warnings ? t('grade.warningCount', { count: warnings }) : t('grade.dataFromSchool')}
            </Text>
          </View>
        }
      />
      <RecordsSheet
        visible={recordsOpen}
        records={data.records}
        shown={current._id}
        hasMore={data.hasMore}
        loadingMore={grades.loadingMore}
        deleting={grades.removing}
        onLoadMore={grades.loadMore}
        onChoose={choose}
        onDelete={remove}
        onClose={() => setRecordsOpen(false)}
      />
      {course && <CourseSheet visible={courseOpen} course={course} onClose={() => setCourseOpen(false)} />}
    </Screen>
  );
}

const useStyles = makeStyles((theme, isDark) => ({
  content: { padding: 16, paddingTop: 4, width: '100%', maxWidth: 720, alignSelf: 'center' },
  head: { gap: 12 },
  term: { alignSelf: 'flex-start', maxWidth: '100%', minHeight: 48, paddingHorizontal: 4 },
  termLine: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  termName: { flexShrink: 1 },
  small: { fontSize: 13, lineHeight: 18, color: theme.textSecondary },
  /** Reaches 44 around what is seen. */
  update: { paddingVertical: 2, marginVertical: -2 },
  updateFace: {
    height: 40,
    justifyContent: 'center',
    paddingHorizontal: 14,
    borderRadius: 20,
    backgroundColor: isDark ? 'rgba(255,255,255,0.1)' : 'rgba(255,255,255,0.5)',
  },
  updateText: { fontSize: 15, lineHeight: 20, fontWeight: '600', color: theme.brandText },
  none: {
    padding: 24,
    borderRadius: 16,
    overflow: 'hidden',
    textAlign: 'center',
    color: theme.textSecondary,
    backgroundColor: theme.card,
  },
  footer: { flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: 8, paddingTop: 16 },
  footerText: { flexShrink: 1 },
}));
