/** A term of the school year, with the day on which it usually begins. */
export interface Term {
  term: 1 | 2;
  /** "2025-2026" */
  schoolYear: string;
  startDate: string;
}

/** The term that a new table is for: the first one from August to January, the second one from February to July. */
export function getTerm(today: Date): Term {
  const year = today.getFullYear();
  const month = today.getMonth() + 1;
  const first = month >= 8 ? year : year - 1;
  const schoolYear = `${first}-${first + 1}`;
  return month >= 8 || month === 1
    ? { term: 1, schoolYear, startDate: `${first}-09-01` }
    : { term: 2, schoolYear, startDate: `${year}-02-20` };
}
