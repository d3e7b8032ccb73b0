import { useRef } from 'react';
import { timeNodesApi } from '@/api/time-nodes';
import { useLanguage } from '@/ui/providers/language';
import { askForText, toastInfo, toastSuccess } from '@/utils/dialogs';
import { buildCurrentTimeNodes, type PeriodTimes } from '@/utils/editing/period-times';
import { saved } from '@/utils/http/saved';
import { useAttempt } from '@/utils/shell/use-attempt';
import { useProblemText } from './use-problem-text';

/** Offers the student's own class periods to the school. What was typed is there again after a failure. */
export function useRecommendation(times: PeriodTimes) {
  const { t } = useLanguage();
  const describe = useProblemText();
  const typed = useRef<{ name?: string; description?: string }>({});
  const [, attempt] = useAttempt(t('schedule.settings.recommendTimeNodeSubmitFailed'));

  async function ask() {
    const nodes = buildCurrentTimeNodes(times);
    if (nodes.length === 0) return toastInfo(t('schedule.settings.recommendTimeNodeNoData'));
    const problem = describe(times);
    if (problem) return toastInfo(problem);

    const name = await askForText({
      title: t('schedule.settings.recommendTimeNodeTitle'),
      message: t('schedule.settings.recommendTimeNodeNamePrompt'),
      text: typed.current.name ?? times.timeTableName,
    });
    if (name === undefined) return;
    if (!name) return toastInfo(t('schedule.settings.recommendTimeNodeNameRequired'));
    typed.current.name = name;
    const description = await askForText({
      title: t('schedule.settings.recommendTimeNodeDescriptionTitle'),
      message: t('schedule.settings.recommendTimeNodeDescriptionPrompt'),
      text: typed.current.description,
    });
    if (description === undefined) return;
    typed.current.description = description;
    await saved(timeNodesApi.recommendTimeNode({ name, ...(description && { description }), nodes }));
    typed.current = {};
    toastSuccess(t('schedule.settings.recommendTimeNodeSubmitted'));
  }

  return () => attempt(ask);
}
