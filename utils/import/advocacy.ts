import { requestAutomaticStoreReview } from '@/utils/account/store-review';
import { trackEvent } from '@/utils/shell/analytics';
import { getAppVersion } from '@/utils/shell/app-version';
import { stored } from '@/utils/storage/stored';
import { toDateText } from '@/utils/timetable/weeks';

/*
 * After a first import, the Schedule tab asks on a later visit whether the student would recommend the app. Who would
 * is asked to rate it, some days of use later.
 */

export type PostImportRecommendationAnswer = 'recommend' | 'neutral' | 'not_recommend';

/** Times are milliseconds since 1970; 0 stands for never. */
export interface PostImportAdvocacyState {
  firstImportAt: number;
  scheduleVisitCount: number;
  /** "2025-09-01" */
  scheduleVisitDays: string[];
  lastScheduleVisitAt: number;
  recommendationDismissCount: number;
  recommendationNextEligibleAt: number;
  /** By app version, as the two below. */
  reviewGuideShowCountByVersion: Record<string, number>;
  reviewGuideDismissCountByVersion: Record<string, number>;
  reviewGuideNextEligibleAtByVersion: Record<string, number>;
  reviewRequestedVersions: string[];
  lastReviewRequestedAt: number;
  recommendationAnswer?: PostImportRecommendationAnswer;
}

const EMPTY: PostImportAdvocacyState = {
  firstImportAt: 0,
  scheduleVisitCount: 0,
  scheduleVisitDays: [],
  lastScheduleVisitAt: 0,
  recommendationDismissCount: 0,
  recommendationNextEligibleAt: 0,
  reviewGuideShowCountByVersion: {},
  reviewGuideDismissCountByVersion: {},
  reviewGuideNextEligibleAtByVersion: {},
  reviewRequestedVersions: [],
  lastReviewRequestedAt: 0,
};

const DAY = 86_400_000;

/** Coming back from a menu or a dialog isn't a visit. */
const SHORTEST_GAP = 1_500;

const complete = (state: Partial<PostImportAdvocacyState> | null): PostImportAdvocacyState => ({ ...EMPTY, ...state });

const change = (next: (state: PostImportAdvocacyState) => Partial<PostImportAdvocacyState>) =>
  stored.postImportAdvocacy.update((known) => {
    const state = complete(known);
    return { ...state, ...next(state) };
  });

/** Never fails: the import itself is what counts. */
export const recordPostImportScheduleSuccess = (now = Date.now()): Promise<void> =>
  change(({ firstImportAt }) => ({ firstImportAt: firstImportAt || now })).catch((error) =>
    console.warn('The import was not counted:', error),
  );

export const recordPostImportScheduleVisit = (date = new Date()): Promise<void> =>
  change(({ firstImportAt, lastScheduleVisitAt, scheduleVisitCount, scheduleVisitDays }) =>
    !firstImportAt || date.getTime() - lastScheduleVisitAt < SHORTEST_GAP
      ? {}
      : {
          lastScheduleVisitAt: date.getTime(),
          scheduleVisitCount: scheduleVisitCount + 1,
          scheduleVisitDays: [...new Set([...scheduleVisitDays, toDateText(date)])],
        },
  );

export type PostImportAdvocacyPrompt = 'recommendation' | 'review';

export async function getPostImportAdvocacyPrompt(now = Date.now()): Promise<PostImportAdvocacyPrompt | null> {
  const state = complete(await stored.postImportAdvocacy.get());
  if (!state.firstImportAt) return null;
  if (!state.recommendationAnswer) {
    const isDue =
      state.recommendationDismissCount < 2 &&
      now - state.firstImportAt >= DAY &&
      state.scheduleVisitCount >= 2 &&
      now >= state.recommendationNextEligibleAt;
    return isDue ? 'recommendation' : null;
  }
  const version = getAppVersion();
  const isDue =
    state.recommendationAnswer !== 'not_recommend' &&
    state.scheduleVisitDays.length >= 3 &&
    !state.reviewRequestedVersions.includes(version) &&
    (state.reviewGuideShowCountByVersion[version] ?? 0) < 2 &&
    now >= (state.reviewGuideNextEligibleAtByVersion[version] ?? 0) &&
    (!state.lastReviewRequestedAt || now - state.lastReviewRequestedAt >= 120 * DAY);
  return isDue ? 'review' : null;
}

const addOne = (counts: Record<string, number>, version: string) => ({
  ...counts,
  [version]: (counts[version] ?? 0) + 1,
});

export const recordPostImportReviewGuideShown = (): Promise<void> =>
  change(({ reviewGuideShowCountByVersion: counts }) => ({
    reviewGuideShowCountByVersion: addOne(counts, getAppVersion()),
  }));

export async function answerPostImportRecommendation(answer: PostImportRecommendationAnswer): Promise<void> {
  await change(() => ({ recommendationAnswer: answer }));
  const sentiment = answer === 'not_recommend' ? 'negative' : 'positive';
  trackEvent('post_import_recommendation_answered', { answer, sentiment });
}

/** The question returns once, a week later. */
export async function dismissPostImportRecommendation(now = Date.now()): Promise<void> {
  await change(({ recommendationDismissCount: count, recommendationNextEligibleAt: next }) => ({
    recommendationDismissCount: count + 1,
    recommendationNextEligibleAt: count === 0 ? now + 7 * DAY : next,
  }));
  trackEvent('post_import_recommendation_dismissed');
}

export async function dismissPostImportReviewGuide(now = Date.now()): Promise<void> {
  const version = getAppVersion();
  await change((state) => ({
    reviewGuideDismissCountByVersion: addOne(state.reviewGuideDismissCountByVersion, version),
    reviewGuideNextEligibleAtByVersion: { ...state.reviewGuideNextEligibleAtByVersion, [version]: now + 30 * DAY },
  }));
  trackEvent('app_store_review_guide_dismissed', { version });
}

export async function requestPostImportStoreReview(now = Date.now()): Promise<void> {
  if (!(await requestAutomaticStoreReview('post_import_positive'))) return;
  await change(({ reviewRequestedVersions: versions }) => ({
    lastReviewRequestedAt: now,
    reviewRequestedVersions: [...new Set([...versions, getAppVersion()])],
  }));
}
