import type { GradeCourse, GradeOverview, GradeRecord } from '@/api/grades';
import { isAttentionCourse, isNumber, isPendingCourse, nameOfTerm } from './grades';

export interface TrendPoint {
  label: string;
  value: number;
}

export interface Trend {
  /** From the first term to the last. */
  points: TrendPoint[];
  /** False when the terms are measured on different scales. */
  comparable: boolean;
  /** From the last term but one to the last, in two decimals. */
  change?: number;
}

export function getTrend(records: readonly GradeRecord[], language: string): Trend {
  const { compare } = new Intl.Collator(language, { numeric: true });
  const points = records
    .flatMap(({ term, gpa, gpaMaximum, termSortKey = 0 }) => {
      const label = nameOfTerm(term);
      return label && isNumber(gpa)
        ? [{ key: term?.id || label, label, value: gpa, maximum: gpaMaximum, order: termSortKey }]
        : [];
    })
    .sort((a, b) => a.order - b.order || compare(a.key, b.key));
  const [first] = points;
  const last = points.slice(-2);
  return {
    points: points.map(({ label, value }) => ({ label, value })),
    comparable:
      points.length < 2 || points.every(({ maximum }) => isNumber(maximum) && maximum === first.maximum),
    // Adding 0 turns -0 into 0.
    change: last.length === 2 ? Number((last[1].value - last[0].value).toFixed(2)) + 0 : undefined,
  };
}

export const CHART_TOP = 24;
export const CHART_BOTTOM = 118;
const SIDE = 18;

/** The terms spread evenly; a small difference isn't made to look large. */
export function placePoints(values: readonly number[], width: number): { x: number; y: number }[] {
  const lowest = Math.min(...values);
  const highest = Math.max(...values);
  const margin = Math.max(0.2, (highest - lowest) * 0.35);
  const bottom = lowest - margin;
  const step = (width - 2 * SIDE) / Math.max(1, values.length - 1);
  return values.map((value, place) => ({
    x: SIDE + place * step,
    y: CHART_BOTTOM - ((value - bottom) / (highest + margin - bottom)) * (CHART_BOTTOM - CHART_TOP),
  }));
}

/** How many courses lie in which range of a hundred, and how many have no good or no result yet. */
export function getComposition(courses: readonly GradeCourse[]) {
  const scores = courses.flatMap(({ score }) => (isNumber(score?.value) && score.maximum === 100 ? [score.value] : []));
  const between = (from: number, to: number) => scores.filter((score) => score >= from && score < to).length;
  return {
    hasPercentages: scores.length > 0,
    excellent: between(90, Infinity),
    good: between(80, 90),
    passed: between(60, 80),
    attention: courses.filter(isAttentionCourse).length,
    pending: courses.filter(isPendingCourse).length,
  };
}

/** The figures over all terms of the system from which a record came. */
export const overviewOf = (overviews: readonly GradeOverview[], { educationalSystemId }: GradeRecord) =>
  overviews.find((one) => (one.educationalSystemId || undefined) === (educationalSystemId || undefined));
