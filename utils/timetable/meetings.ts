import { getWeeksForSlot, type WeekRule } from './visibility';

/**
 * Moves a single week's meeting and leaves all others where they are: the meetings before it, the moved one, and those
 * after it. A part without meetings is left out. Nothing when the rule doesn't meet in that week.
 */
export function splitAtWeek<Rule extends WeekRule>(rule: Rule, week: number, moved: Partial<Rule>): Rule[] {
  const weeks = getWeeksForSlot(rule.startWeek, rule.endWeek, rule.type);
  if (!weeks.includes(week)) return [];

  const during = (part: number[]): Rule[] =>
    part.length ? [{ ...rule, startWeek: part[0], endWeek: part[part.length - 1] }] : [];
  return [
    ...during(weeks.filter((one) => one < week)),
    { ...rule, ...moved, startWeek: week, endWeek: week, type: 0 },
    ...during(weeks.filter((one) => one > week)),
  ];
}
