import { useLanguage } from '@/ui/providers/language';
import { findProblem, type PeriodTimes } from '@/utils/editing/period-times';

/** Says why a school day can't be like this; nothing when it can. */
export function useProblemText() {
  const { t } = useLanguage();
  return (times: PeriodTimes): string | undefined => {
    const problem = findProblem(times);
    if (!problem) return undefined;
    if (problem.at === 'start') return t('schedule.settings.lessonsStartTooEarly');
    return t(problem.at === 'end' ? 'schedule.settings.lessonEndsTooLate' : 'schedule.settings.lessonWithoutLength', {
      number: problem.lesson,
    });
  };
}
