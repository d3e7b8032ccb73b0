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

const textsOnce = (list: unknown): string[] =>
  Array.isArray(list) ? [...new Set(list.filter((entry) => typeof entry === 'string'))] : [];

function complete(known: Partial<PostImportAdvocacyState> | null): PostImportAdvocacyState {
  const state = { ...EMPTY, ...known };
  const dismissals = state.reviewGuideDismissCountByVersion ?? {};
  return {
    ...state,
    scheduleVisitDays: textsOnce(state.scheduleVisitDays),
    reviewRequestedVersions: textsOnce(state.reviewRequestedVersions),
    reviewGuideShowCountByVersion: known?.reviewGuideShowCountByVersion ?? { ...dismissals },
    reviewGuideDismissCountByVersion: dismissals,
    reviewGuideNextEligibleAtByVersion: state.reviewGuideNextEligibleAtByVersion ?? {},
  };
}

/** A phone that has used earlier versions goes on from what they counted. */
async function read(): Promise<PostImportAdvocacyState> {
  const known = await stored.postImportAdvocacy.get();
  if (known) return complete(known);
  const [imports, lastPromptAt] = await Promise.all([stored.reviewImportCount.get(), stored.reviewLastPromptAt.get()]);
  const begun = complete({
    firstImportAt: Number(imports) > 0 ? Date.now() : 0,
    lastReviewRequestedAt: Number(lastPromptAt) || 0,
  });
  await Promise.all([
    stored.postImportAdvocacy.update((current) => current ?? begun),
    stored.reviewPromptPending.set('0'),
  ]);
  return begun;
}

async function change(next: (state: PostImportAdvocacyState) => Partial<PostImportAdvocacyState>) {
  await read();
  await stored.postImportAdvocacy.update((known) => {
    const state = complete(known);
    return { ...state, ...next(state) };
  });
}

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
  const state = await read();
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
  let dismissCount = 0;
  await change(({ recommendationDismissCount: count, recommendationNextEligibleAt: next }) => {
    dismissCount = count + 1;
    return {
      recommendationDismissCount: dismissCount,
      recommendationNextEligibleAt: count === 0 ? now + 7 * DAY : next,
    };
  });
  trackEvent('post_import_recommendation_dismissed', { dismissCount });
}

export async function dismissPostImportReviewGuide(now = Date.now()): Promise<void> {
  const version = getAppVersion();
  let dismissCount = 0;
  await change((state) => {
    const counts = addOne(state.reviewGuideDismissCountByVersion, version);
    dismissCount = counts[version];
    return {
      reviewGuideDismissCountByVersion: counts,
      reviewGuideNextEligibleAtByVersion: { ...state.reviewGuideNextEligibleAtByVersion, [version]: now + 30 * DAY },
    };
  });
  trackEvent('app_store_review_guide_dismissed', { version, dismissCount });
}

/** False when there was no market to send the student to. */
export async function requestPostImportStoreReview(now = Date.now()): Promise<boolean> {
  if (!(await requestAutomaticStoreReview('post_import_positive'))) return false;
  await change(({ reviewRequestedVersions: versions }) => ({
    lastReviewRequestedAt: now,
    reviewRequestedVersions: [...new Set([...versions, getAppVersion()])],
  }));
  return true;
}

/** Has the next visit ask, whatever was answered before. */
export const schedulePostImportRecommendationForNextVisit = (now = Date.now()): Promise<void> =>
  change(({ scheduleVisitCount }) => ({
    firstImportAt: now - DAY,
    scheduleVisitCount: Math.max(2, scheduleVisitCount),
    recommendationAnswer: undefined,
    recommendationDismissCount: 0,
    recommendationNextEligibleAt: 0,
  }));

export const getPostImportAdvocacyProgress = (): Promise<PostImportAdvocacyState> => read();

/** As on a phone that never imported anything. */
export async function clearPostImportAdvocacyProgress(): Promise<void> {
  const { postImportAdvocacy, reviewImportCount, reviewPromptPending, reviewLastPromptAt } = stored;
  await Promise.all([postImportAdvocacy, reviewImportCount, reviewPromptPending, reviewLastPromptAt].map((slot) => slot.remove()));
}
