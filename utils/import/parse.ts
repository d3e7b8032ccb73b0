import { scheduleApi } from '@/api/schedule';
import { translate } from '@/i18n/lookup';
import { Alert } from '@/utils/dialogs';
import { getRequestErrorMessage, type ApiResponse, type RequestError } from '@/utils/http/request';
import { saved } from '@/utils/http/saved';
import { isSignedOut } from '@/utils/http/session';
import { scheduleIdleTask } from '@/utils/shell/idle';
import { showProgress, sourceOf, type Attempt } from './attempt';
import { joinPage } from './html';
import { matchParseRuleByFeatures } from './match-rule';
import type { ExtractedPage } from './page/runtime';
import type { PageParseResult } from './page-result';
import { followParse } from './parse-progress';
import { coursesOf, type StandardImport } from './standard-import';
import { endExtractionThen, openAdaptationRequest, type WebImport } from './web-import';

/** Shows what the server finds, until the student has cancelled. */
const follow = ({ screen, run }: Attempt) =>
  followParse((progress) => {
    if (run.isCurrent()) showProgress(screen, progress);
  });

/** The timetable in a reply; nothing when it has no course. */
function timetableIn({ data }: ApiResponse<StandardImport | undefined>): StandardImport | undefined {
  const courseList = data ? coursesOf(data) : [];
  return courseList.length ? { ...data, courseList } : undefined;
}

/** What a school's script found, read by the server. Nothing when it has no use for that, so that the page must do. */
export async function handleInjectionResult(attempt: Attempt, result: PageParseResult): Promise<StandardImport | undefined> {
  if (result.imageBase64) return parsePicture(attempt, result);
  if (!result.courses?.length) return undefined;
  try {
    const page = { injectionResult: result, ...sourceOf(attempt) };
    return timetableIn(await attempt.run.still(saved(scheduleApi.parseCourseHtml(page, follow(attempt)))));
  } catch (error) {
    const { response, message } = error as RequestError;
    const hasNoCourses = response?.status === 400 && SAYS_NO_COURSES.test(`${response.data?.message} ${message}`);
    // Without a status the server has read the result, and refused it.
    if (hasNoCourses || (response && !response.status)) return undefined;
    throw error;
  }
}

const SAYS_NO_COURSES = /未解析到课程数据|未解析到课程安排数据|noCourseData|noCourseScheduleData/;

/** Some schools show the timetable as a picture. What the page itself knows of the term counts more than the reading. */
async function parsePicture(attempt: Attempt, { imageBase64 = '', scheduleConfig }: PageParseResult) {
  const picture = { image: imageBase64, ...sourceOf(attempt) };
  const reply = await attempt.run.still(saved(scheduleApi.parseCourseImage(picture, follow(attempt))));
  const timetable = timetableIn(reply);
  if (!timetable) throw new Error(reply.message || translate('schedule.import.parseNoDataDetail'));
  return { ...timetable, scheduleConfig: { ...timetable.scheduleConfig, ...scheduleConfig } };
}

/** These answers are final: a second reading would find no more. */
const FINAL = ['HTML_PARSE_RULE_NOT_FOUND', 'COURSE_HTML_DATA_EMPTY'];

/** The page's HTML, read by the server. Nothing when the student wants no second reading. */
export async function handleHTMLExtracted(attempt: Attempt, page: ExtractedPage): Promise<StandardImport | undefined> {
  const { still } = attempt.run;
  const html = await still(prepare(page));
  const rule = await still(matchParseRuleByFeatures(html, 'schedule'));
  const parse = (allow_ai_fallback: boolean) => {
    const body = { html, ...sourceOf(attempt), feature_parse_rule_id: rule?._id, allow_ai_fallback };
    return still(saved(scheduleApi.parseCourseHtml(body, follow(attempt))));
  };

  const nothingFound = translate('schedule.import.parseNoDataDetail');
  let problem = nothingFound;
  try {
    const timetable = timetableIn(await parse(false));
    if (timetable) return timetable;
  } catch (error) {
    const { code, response, message } = error as RequestError;
    if (code || isSignedOut(error) || FINAL.includes(response?.data?.errorCode ?? '')) throw error;
    // Without words of its own, a server that is down says nothing of the page.
    problem = getRequestErrorMessage(error, response?.status ? message : nothingFound);
  }

  if (!(await still(confirmAiParse(attempt.screen, problem)))) return undefined;
  const reply = await parse(true);
  const found = `parseResult.success=${reply.success}, data=${reply.data ? 'exists' : 'null'}`;
  const timetable = timetableIn(reply);
  if (!timetable) throw new Error(`${nothingFound}\n\n${translate('common.info')}：${found}`);
  return timetable;
}

/** A page may have megabytes; the progress must be on the screen before they are worked through. */
export const prepare = (page: ExtractedPage) =>
  new Promise<void>((begin) => scheduleIdleTask(begin)).then(() => joinPage(page));

/** Asks whether a page that the rules can't read may be read by the AI model. */
const confirmAiParse = (screen: WebImport, message: string) =>
  new Promise<boolean>((answer) => {
    const decline = () => answer(false);
    const buttons = [
      { text: translate('schedule.import.cancelButton'), style: 'cancel' as const, onPress: decline },
      {
        text: translate('schedule.import.submitAdaptation'),
        onPress() {
          decline();
          openAdaptationRequest();
        },
      },
      {
        text: translate('schedule.import.aiParseConfirmButton'),
        onPress() {
          showProgress(screen);
          answer(true);
        },
      },
    ];
    endExtractionThen(screen, () =>
      Alert.alert(
        translate('schedule.import.parseFailed'),
        translate('schedule.import.aiParseConfirmMessage', { message }),
        buttons,
        { onDismiss: decline },
      ),
    );
  });
