import type {
  GradeAttempt,
  GradeCourse,
  GradeRanking,
  GradeResult,
  GradeScore,
  GradeSummary,
  GradeTerm,
  GradeValue,
} from '@/api/grades';
import { enUS } from '@/i18n/en-US';
import type { LanguageCode } from '@/i18n/languages';
import type { TextKey, TextParams } from '@/i18n/texts';
import { formatDate, formatNumber } from '@/i18n/writing';

type Translate = (key: TextKey, params?: TextParams) => string;

export const isNumber = (value: unknown): value is number => Number.isFinite(value);

export const nameOfTerm = (term: GradeTerm | undefined) => term?.name || term?.id;

/** A school may name a kind that the app has no word for. */
function wordFor(t: Translate, family: 'ranking' | 'rankingBasis' | 'attemptNature' | 'summaryScope', kind = '', usual: string) {
  const known = Object.hasOwn(enUS.grade[family], kind) ? kind : usual;
  return t(`grade.${family}.${known}` as TextKey);
}

export const nameOfRanking = ({ scope }: GradeRanking, t: Translate) => wordFor(t, 'ranking', scope, 'unknown');
export const nameOfBasis = ({ basis }: GradeRanking, t: Translate) => wordFor(t, 'rankingBasis', basis, 'unknown');
export const nameOfNature = (nature: GradeAttempt['nature'], t: Translate) =>
  nature?.raw?.trim() || wordFor(t, 'attemptNature', nature?.code, 'unknown');
export const nameOfSummary = ({ name, scope }: GradeSummary, t: Translate) =>
  name || wordFor(t, 'summaryScope', scope, 'custom');

export interface Metric {
  label: string;
  value: string;
  /** Out of how many. */
  of?: string;
}

export const rankingsOf = (summary: GradeSummary | undefined): GradeRanking[] => {
  const { rankings, ranking } = summary ?? {};
  const all = rankings?.length ? rankings : ranking ? [ranking] : [];
  return all.filter((one) => isNumber(one?.rank));
};

/** The figures of a summary in the order in which a student asks for them. Zero is a figure too. */
export function getSummaryMetrics(summary: GradeSummary | undefined, t: Translate, language: LanguageCode): Metric[] {
  if (!summary) return [];
  const { averageScore, gpa, gpaMaximum, earnedCredits, requiredCredits, failedCourseCount } = summary;
  const metrics: Metric[] = [];
  const written = (value: number, decimals?: number) => formatNumber(value, language, decimals);
  if (isNumber(averageScore)) metrics.push({ label: t('grade.averageScore'), value: written(averageScore, 1) });
  if (isNumber(gpa)) {
    metrics.push({ label: 'GPA', value: written(gpa, 2), of: isNumber(gpaMaximum) ? written(gpaMaximum) : undefined });
  }
  if (isNumber(earnedCredits)) metrics.push({ label: t('grade.earnedCredits'), value: written(earnedCredits, 1) });
  if (isNumber(requiredCredits)) metrics.push({ label: t('grade.requiredCredits'), value: written(requiredCredits, 1) });
  if (isNumber(failedCourseCount)) {
    metrics.push({ label: t('grade.failedCourseCount'), value: written(failedCourseCount) });
  }
  for (const ranking of rankingsOf(summary)) {
    const { rank = 0, total } = ranking;
    metrics.push({
      label: nameOfRanking(ranking, t),
      value: written(rank),
      of: isNumber(total) ? written(total) : undefined,
    });
  }
  return metrics;
}

/** What stands above a term's courses: the term's own summary, else whatever the school gave first. */
export const headlineOf = ({ summaries }: GradeResult): GradeSummary | undefined =>
  summaries?.find(({ scope }) => scope === 'term') ?? summaries?.[0];

export const isAttentionCourse = ({ score }: GradeCourse) =>
  score?.status === 'failed' || score?.status === 'absent' || score?.passed === false;

export const isPendingCourse = ({ score }: GradeCourse) => score?.status === 'incomplete' || score?.status === 'ongoing';

export type StatusTone = 'danger' | 'warning' | 'quiet' | 'success';

const STATUSES = {
  failed: 'danger',
  absent: 'danger',
  incomplete: 'warning',
  ongoing: 'warning',
  withdrawn: 'quiet',
  exempt: 'success',
} as const satisfies Record<string, StatusTone>;

/** What is said beside a score, and how: nothing beside a plain one. */
export function statusOf(score: GradeScore | undefined): { text: TextKey; tone: StatusTone } | undefined {
  const given = score?.status ?? '';
  const status = Object.hasOwn(STATUSES, given) ? (given as keyof typeof STATUSES) : score?.passed === false && 'failed';
  return status ? { text: `grade.status.${status}`, tone: STATUSES[status] } : undefined;
}

export const textOfScore = (score: GradeScore | undefined, language: LanguageCode) =>
  (isNumber(score?.value) ? formatNumber(score.value, language) : score?.grade || score?.raw) ?? '';

export function textOfValue(value: GradeValue | undefined, language: LanguageCode): string {
  if (value?.raw?.trim()) return value.raw;
  if (!isNumber(value?.value)) return '--';
  return formatNumber(value.value, language) + (value.kind === 'percentage' ? '%' : '');
}

/** "1 credit", "3,5 crédits". Only a number tells the text that it is a single one; formatted, it is a word like any other. */
export const textOfCredits = (credits: number | undefined, t: Translate, language: LanguageCode) =>
  isNumber(credits) && t('grade.creditsValue', { credits: credits === 1 ? credits : formatNumber(credits, language) });

/** "Compulsory · 4 credits · Grade point 4.2", as far as it is known. */
export const describeCourse = ({ courseType, credits, score }: GradeCourse, t: Translate, language: LanguageCode) =>
  joined(
    courseType,
    textOfCredits(credits, t, language),
    isNumber(score?.gradePoint) && t('grade.gradePointValue', { value: formatNumber(score.gradePoint, language) }),
  );

export const joined = (...parts: (string | false | undefined)[]) => parts.filter(Boolean).join(' · ');

export const FILTERS = ['all', 'attention', 'pending'] as const;
export type GradeFilter = (typeof FILTERS)[number];

const SORTS = ['default', 'score', 'name'] as const;
export type GradeSort = (typeof SORTS)[number];

export const cycleSort = (sort: GradeSort): GradeSort => SORTS[(SORTS.indexOf(sort) + 1) % SORTS.length];

export interface CourseQuery {
  search: string;
  filter: GradeFilter;
  sort: GradeSort;
  language: string;
}

const isWanted = {
  all: () => true,
  attention: isAttentionCourse,
  pending: isPendingCourse,
} satisfies Record<GradeFilter, (course: GradeCourse) => boolean>;

export function listCourses(courses: readonly GradeCourse[], { search, filter, sort, language }: CourseQuery) {
  const wanted = search.trim().toLocaleLowerCase(language);
  const found = courses.filter(
    (course) =>
      isWanted[filter](course) &&
      (!wanted || `${course.courseName} ${course.courseCode ?? ''}`.toLocaleLowerCase(language).includes(wanted)),
  );
  if (sort === 'score') {
    const valueOf = ({ score }: GradeCourse) => (isNumber(score?.value) ? score.value : -Infinity);
    // Two courses without a number are equal; their difference wouldn't be a number either.
    return found.sort((a, b) => (valueOf(a) === valueOf(b) ? 0 : valueOf(b) - valueOf(a)));
  }
  if (sort === 'name') {
    const { compare } = new Intl.Collator(language);
    return found.sort((a, b) => compare(a.courseName, b.courseName));
  }
  return found;
}

/** "1/18 10:24" in the student's language. What no calendar knows stays as the school wrote it. */
export function formatGradeTime(text: string | undefined, language: LanguageCode): string {
  const time = new Date(text ?? NaN);
  if (Number.isNaN(time.getTime())) return text ?? '';
  return formatDate(time, language, 'shortMoment');
}
