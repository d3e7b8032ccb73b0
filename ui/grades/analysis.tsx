import { LinearGradient } from 'expo-linear-gradient';
import { ScrollView, useWindowDimensions, View } from 'react-native';
import type { GradeOverview, GradeRanking, GradeRecord } from '@/api/grades';
import { formatNumber } from '@/i18n/writing';
import { Badge } from '@/ui/controls/badge';
import { Text } from '@/ui/controls/text';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';
import { useTheme } from '@/ui/providers/theme';
import { getComposition, getTrend, overviewOf, type Trend } from '@/utils/grades/analysis';
import {
  getSummaryMetrics,
  headlineOf,
  isNumber,
  nameOfBasis,
  nameOfRanking,
  nameOfSummary,
  rankingsOf,
  type Metric,
} from '@/utils/grades/grades';
import { Figure } from './figures';
import { TrendChart } from './trend-chart';

interface AnalysisProps {
  records: GradeRecord[];
  overviews: GradeOverview[];
  current: GradeRecord;
}

/** Where it is going, how the scores are spread, and the place among the others. */
export function Analysis({ records, overviews, current }: AnalysisProps) {
  const { t, currentLanguage } = useLanguage();
  const styles = useStyles();
  const result = current.result ?? {};
  const trend = getTrend(records, currentLanguage);
  const rankings = rankingsOf(headlineOf(result));
  const sections = (overviewOf(overviews, current)?.summaries ?? [])
    .map((summary) => ({ title: nameOfSummary(summary, t), metrics: getSummaryMetrics(summary, t, currentLanguage) }))
    .filter(({ metrics }) => metrics.length > 0);
  const hasTrend = trend.points.length > 1 && trend.comparable;
  const isScarce = trend.points.length < 2 && !rankings.length && !sections.length;
  return (
    <View style={styles.analysis}>
      {/* A phone doesn't move back by itself what was scrolled further than a shorter row reaches. */}
      {sections.length > 0 && <Overview key={sections.length} sections={sections} />}
      {hasTrend && <TrendCard trend={trend} />}
      <Composition courses={result.courses ?? []} />
      {rankings.length > 0 && (
        <View style={styles.card}>
          <Text variant="heading" role="heading">
            {t('grade.rankingTitle')}
          </Text>
          {rankings.map((ranking, place) => (
            <RankingRow key={place} ranking={ranking} isFirst={place === 0} />
          ))}
        </View>
      )}
      {isScarce && <Text style={styles.note}>{t('grade.analysisInsufficient')}</Text>}
      {!trend.comparable && <Text style={styles.note}>{t('grade.incomparableGpa')}</Text>}
    </View>
  );
}

const OVERVIEW_WIDTH = 300;

/** Side by side, so that the trend stays in sight below them. */
function Overview({ sections }: { sections: { title: string; metrics: Metric[] }[] }) {
  const styles = useStyles();
  return (
    <ScrollView
      horizontal
      showsHorizontalScrollIndicator={false}
      scrollEnabled={sections.length > 1}
      snapToInterval={OVERVIEW_WIDTH + 8}
      decelerationRate="fast"
      style={styles.overview}
      contentContainerStyle={styles.sections}
    >
      {sections.map(({ title, metrics }, place) => (
        <View key={place} style={[styles.section, sections.length > 1 ? { width: OVERVIEW_WIDTH } : styles.alone]}>
          <Text style={styles.sectionTitle}>{title}</Text>
          <View style={styles.metrics}>
            {metrics.map((metric, row) => (
              <View key={row} style={metrics.length === 3 ? styles.third : styles.half}>
                <Figure metric={metric} />
              </View>
            ))}
          </View>
        </View>
      ))}
    </ScrollView>
  );
}

function TrendCard({ trend: { points, change = 0 } }: { trend: Trend }) {
  const { t, currentLanguage } = useLanguage();
  const styles = useStyles();
  const window = useWindowDimensions();
  const text = `${t('grade.comparedPrevious')} ${change < 0 ? '' : '+'}${formatNumber(change, currentLanguage, 2)}`;
  return (
    <View style={styles.card}>
      <View style={styles.trendHead}>
        <View style={styles.trendTexts}>
          <Text variant="heading" role="heading">
            {t('grade.gpaTrend')}
          </Text>
          <Text style={styles.small}>{t('grade.gpaTrendDescription')}</Text>
        </View>
        <Badge tone={change < 0 ? 'danger' : 'success'} text={text} />
      </View>
      <TrendChart width={Math.min(620, Math.max(240, window.width - 72))} points={points} />
    </View>
  );
}

const RANGES = { excellent: '90–100', good: '80–89', passed: '60–79' };

function Composition({ courses }: { courses: NonNullable<NonNullable<GradeRecord['result']>['courses']> }) {
  const { t } = useLanguage();
  const { theme, isDark } = useTheme();
  const styles = useStyles();
  const { hasPercentages, attention, pending, ...counts } = getComposition(courses);
  const colours = {
    excellent: theme.brand,
    good: isDark ? theme.success : '#16a34a',
    passed: isDark ? theme.warning : '#d97706',
    attention: theme.danger,
  };
  const ranges = Object.keys(RANGES) as (keyof typeof RANGES)[];
  const parts = [...ranges.map((range) => [range, counts[range]] as const), ['attention', attention] as const].filter(
    ([, count]) => count > 0,
  );
  return (
    <View style={styles.card}>
      <Text variant="heading" role="heading">
        {t('grade.composition')}
      </Text>
      {hasPercentages ? (
        <>
          {/* The numbers below say the same. */}
          <View aria-hidden style={styles.bar}>
            {parts.map(([part, count]) => (
              <View key={part} style={{ flex: count, backgroundColor: colours[part], borderRadius: 2 }} />
            ))}
          </View>
          <View style={styles.ranges}>
            {ranges.map((range) => (
              <View key={range} accessible style={styles.range}>
                <View style={styles.rangeName}>
                  <View style={[styles.dot, { backgroundColor: colours[range] }]} />
                  <Text style={styles.rangeText}>{RANGES[range]}</Text>
                </View>
                <CourseCount count={counts[range]} />
              </View>
            ))}
          </View>
        </>
      ) : (
        <Text variant="secondary" style={styles.none}>
          {t('grade.noPercentageDistribution')}
        </Text>
      )}
      <View style={styles.open}>
        {(['attention', 'pending'] as const).map((kind) => (
          <View key={kind} accessible style={styles.openCount}>
            <Text style={styles.openText}>{t(`grade.filter.${kind}`)}</Text>
            <Text style={[styles.openNumber, { color: kind === 'attention' ? theme.danger : theme.warning }]}>
              {kind === 'attention' ? attention : pending}
            </Text>
          </View>
        ))}
      </View>
    </View>
  );
}

/** "3 courses", the number large. */
function CourseCount({ count }: { count: number }) {
  const { t } = useLanguage();
  const styles = useStyles();
  const [before, after] = t('grade.courseCountValue', { count }).split(String(count));
  return (
    <Text style={[styles.rangeText, styles.countLine]}>
      {before}
      <Text style={styles.count}>{count}</Text>
      {after}
    </Text>
  );
}

function RankingRow({ ranking, isFirst }: { ranking: GradeRanking; isFirst: boolean }) {
  const { t, currentLanguage } = useLanguage();
  const { theme } = useTheme();
  const styles = useStyles();
  const { rank = 0, total, percentile } = ranking;
  const isKnown = isNumber(total) && total > 1 && rank >= 1 && rank <= total;
  /** From the last place at the left to the first at the right. */
  const place = isKnown ? 1 - (rank - 1) / (total - 1) : 0;
  return (
    <View accessible style={[styles.ranking, !isFirst && styles.divided]}>
      <View style={styles.rankLine}>
        <View>
          <Text style={styles.rankName}>{nameOfRanking(ranking, t)}</Text>
          <Text style={styles.rank}>
            {formatNumber(rank, currentLanguage)}
            {isNumber(total) && <Text style={styles.total}>{` / ${formatNumber(total, currentLanguage)}`}</Text>}
          </Text>
        </View>
        <View style={styles.basis}>
          <Text style={styles.basisText}>{t('grade.rankingBasisLabel', { basis: nameOfBasis(ranking, t) })}</Text>
          {isNumber(percentile) && (
            <Text style={styles.percent}>{t('grade.topPercent', { percent: formatNumber(percentile, currentLanguage) })}</Text>
          )}
        </View>
      </View>
      {isKnown && (
        <View aria-hidden style={styles.scale}>
          <View style={styles.whole} />
          <View style={{ flexGrow: place }}>
            <LinearGradient colors={[theme.fill, theme.brand]} start={LEFT} end={RIGHT} style={styles.way} />
          </View>
          <View style={styles.mark} />
          <View style={{ flexGrow: 1 - place }} />
        </View>
      )}
    </View>
  );
}

const LEFT = { x: 0, y: 0 };
const RIGHT = { x: 1, y: 0 };

const useStyles = makeStyles((theme) => ({
  analysis: { gap: 12 },
  card: { backgroundColor: theme.card, borderRadius: 16, padding: 20, paddingTop: 16 },
  note: { marginVertical: 12, fontSize: 14, lineHeight: 20, textAlign: 'center', color: theme.textSecondary },
  small: { fontSize: 13, lineHeight: 18, color: theme.textSecondary },

  overview: { marginHorizontal: -16, flexGrow: 0 },
  sections: { gap: 8, paddingHorizontal: 16, flexGrow: 1 },
  section: { paddingHorizontal: 16, paddingVertical: 14, borderRadius: 16, backgroundColor: theme.card },
  alone: { flexGrow: 1 },
  sectionTitle: { fontSize: 14, lineHeight: 20, fontWeight: '600', color: theme.textSecondary, marginBottom: 4 },
  metrics: { flexDirection: 'row', flexWrap: 'wrap', rowGap: 8 },
  half: { width: '50%', paddingRight: 8 },
  third: { width: '33.33%', paddingRight: 8 },

  trendHead: { flexDirection: 'row', alignItems: 'flex-start', flexWrap: 'wrap', gap: 8 },
  trendTexts: { flexGrow: 1, flexShrink: 1, flexBasis: 140 },

  bar: { flexDirection: 'row', gap: 3, height: 12, marginTop: 12, borderRadius: 6, overflow: 'hidden' },
  ranges: { flexDirection: 'row', gap: 8, marginTop: 14 },
  range: { flex: 1 },
  rangeName: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  dot: { width: 8, height: 8, borderRadius: 4 },
  rangeText: { fontSize: 13, lineHeight: 18, color: theme.textSecondary },
  /** A phone gives every line the height that the first word has. */
  countLine: { lineHeight: 32 },
  count: { fontSize: 24, fontWeight: '700', color: theme.text, fontVariant: ['tabular-nums'] },
  none: { marginTop: 8 },
  open: {
    flexDirection: 'row',
    gap: 32,
    marginTop: 14,
    paddingTop: 12,
    borderTopWidth: 1,
    borderTopColor: theme.separator,
  },
  openCount: { flex: 1, flexDirection: 'row', justifyContent: 'space-between', alignItems: 'center', gap: 8 },
  openText: { flexShrink: 1, fontSize: 14, lineHeight: 20, color: theme.textSecondary },
  openNumber: { fontSize: 18, lineHeight: 24, fontWeight: '700', fontVariant: ['tabular-nums'] },

  ranking: { marginTop: 8 },
  divided: { marginTop: 16, paddingTop: 12, borderTopWidth: 1, borderTopColor: theme.separator },
  rankLine: { flexDirection: 'row', justifyContent: 'space-between', alignItems: 'flex-end', gap: 12 },
  rankName: { fontSize: 14, lineHeight: 20, color: theme.textSecondary },
  rank: { fontSize: 34, lineHeight: 42, fontWeight: '700', fontVariant: ['tabular-nums'] },
  total: { fontSize: 18, fontWeight: '400', color: theme.textSecondary },
  basis: { flexShrink: 1, alignItems: 'flex-end', paddingBottom: 4 },
  basisText: { fontSize: 13, lineHeight: 18, textAlign: 'right', color: theme.textSecondary },
  percent: { fontSize: 15, lineHeight: 20, fontWeight: '600', color: theme.brandText },
  scale: { flexDirection: 'row', alignItems: 'center', height: 16, marginTop: 10 },
  whole: { position: 'absolute', left: 0, right: 0, height: 4, borderRadius: 2, backgroundColor: theme.fill },
  way: { height: 4, borderRadius: 2 },
  mark: {
    width: 14,
    height: 14,
    borderRadius: 7,
    borderWidth: 3,
    borderColor: theme.card,
    outlineWidth: 1.5,
    outlineStyle: 'solid',
    outlineColor: theme.brand,
    backgroundColor: theme.brand,
  },
}));
