import type { PeriodTimes } from '@/utils/editing/period-times';

/** What each card of the class periods shows and changes. */
export interface TimesProps {
  times: PeriodTimes;
  change: (next: PeriodTimes) => void;
}
