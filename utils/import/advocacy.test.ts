import { stored } from '@/utils/storage/stored';
import {
  answerPostImportRecommendation,
  clearPostImportAdvocacyProgress,
  dismissPostImportRecommendation,
  dismissPostImportReviewGuide,
  getPostImportAdvocacyProgress,
  getPostImportAdvocacyPrompt,
  recordPostImportReviewGuideShown,
  recordPostImportScheduleSuccess,
  recordPostImportScheduleVisit,
  schedulePostImportRecommendationForNextVisit,
} from './advocacy';

const at = (day: number, hour = 12, minute = 0) => new Date(2025, 8, day, hour, minute);
const due = (day: number, hour?: number) => getPostImportAdvocacyPrompt(at(day, hour).getTime());
const visit = (day: number, hour?: number, minute?: number) => recordPostImportScheduleVisit(at(day, hour, minute));

beforeEach(async () => {
  await stored.postImportAdvocacy.remove();
  await visit(1, 9);
  await recordPostImportScheduleSuccess(at(1, 10).getTime());
});

test('the question comes a day after the import, on the second visit, and once more after a week', async () => {
  await visit(1, 11);
  expect(await due(3)).toBeNull();
  await visit(1, 12);
  expect([await due(2, 9), await due(2, 10)]).toEqual([null, 'recommendation']);

  await dismissPostImportRecommendation(at(2).getTime());
  expect([await due(8), await due(9)]).toEqual([null, 'recommendation']);
  await dismissPostImportRecommendation(at(9).getTime());
  expect(await due(30)).toBeNull();
});

test('who likes the app is asked to rate it after three days of use, at most twice', async () => {
  await Promise.all([visit(1), visit(2)]);
  await answerPostImportRecommendation('neutral');
  expect(await due(3)).toBeNull();
  await visit(3);
  expect(await due(3)).toBe('review');

  await recordPostImportReviewGuideShown();
  await dismissPostImportReviewGuide(at(3).getTime());
  expect([await due(32), await due(33)]).toEqual([null, 'review']);
  await recordPostImportReviewGuideShown();
  expect(await due(33)).toBeNull();
});

test('a phone with an earlier version’s count is asked a day after the first look', async () => {
  await clearPostImportAdvocacyProgress();
  await stored.reviewImportCount.set('3');
  const { firstImportAt } = await getPostImportAdvocacyProgress();
  expect(Date.now() - firstImportAt).toBeLessThan(10_000);
  expect((await getPostImportAdvocacyProgress()).firstImportAt).toBe(firstImportAt);

  await clearPostImportAdvocacyProgress();
  expect((await getPostImportAdvocacyProgress()).firstImportAt).toBe(0);
});

test('a developer can have the question at once', async () => {
  await answerPostImportRecommendation('not_recommend');
  await schedulePostImportRecommendationForNextVisit(at(5).getTime());
  expect(await due(5)).toBe('recommendation');
});

test('who doesn’t like it is left alone', async () => {
  await Promise.all([visit(1), visit(2), visit(3)]);
  await answerPostImportRecommendation('not_recommend');
  expect(await due(30)).toBeNull();
});
