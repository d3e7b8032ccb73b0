import { router } from 'expo-router';
import { translate } from '@/i18n/lookup';
import { choose, confirm, toastSuccess } from '@/utils/dialogs';
import {
  answerPostImportRecommendation,
  dismissPostImportRecommendation,
  dismissPostImportReviewGuide,
  recordPostImportReviewGuideShown,
  requestPostImportStoreReview,
  type PostImportAdvocacyPrompt,
} from '@/utils/import/advocacy';
import { trackEvent } from '@/utils/shell/analytics';

export const showAdvocacyPrompt = (prompt: PostImportAdvocacyPrompt): Promise<void> =>
  prompt === 'review' ? askForReview() : askForRecommendation();

async function askForRecommendation() {
  trackEvent('post_import_recommendation_shown');
  const answer = await choose({
    title: translate('schedule.postImportAdvocacy.title'),
    message: translate('schedule.postImportAdvocacy.question'),
    answers: {
      recommend: translate('schedule.postImportAdvocacy.recommend'),
      neutral: translate('schedule.postImportAdvocacy.neutral'),
      not_recommend: translate('schedule.postImportAdvocacy.notRecommend'),
    },
    cancelText: translate('schedule.postImportAdvocacy.recommendationLater'),
  });
  if (!answer) return dismissPostImportRecommendation();
  await answerPostImportRecommendation(answer);
  if (answer === 'neutral') toastSuccess(translate('schedule.postImportAdvocacy.neutralThanks'));
  if (answer === 'not_recommend') await askForFeedback();
}

async function askForFeedback() {
  const hasSomethingToSay = await confirm({
    title: translate('schedule.postImportAdvocacy.feedbackTitle'),
    confirmText: translate('schedule.postImportAdvocacy.feedbackAction'),
    cancelText: translate('schedule.postImportAdvocacy.notNow'),
  });
  if (!hasSomethingToSay) return;
  trackEvent('post_import_feedback_clicked');
  router.push('/help-feedback?type=feedback&source=post_import_recommendation');
}

async function askForReview() {
  await recordPostImportReviewGuideShown();
  trackEvent('app_store_review_guide_shown');
  const agrees = await confirm({
    title: translate('schedule.postImportAdvocacy.reviewTitle'),
    message: translate('schedule.postImportAdvocacy.reviewMessage'),
    confirmText: translate('schedule.postImportAdvocacy.reviewAction'),
    cancelText: translate('schedule.postImportAdvocacy.reviewLater'),
  });
  await (agrees ? requestPostImportStoreReview() : dismissPostImportReviewGuide());
}
