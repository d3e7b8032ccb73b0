import { router } from 'expo-router';
import { parseRulesApi, type ParseRule } from '@/api/parse-rules';
import { translate } from '@/i18n/lookup';
import { createExecutionRequestAsync, decryptAndExecuteAsync } from '@/modules/secure-script-executor';
import { Alert } from '@/utils/dialogs';
import { getRequestErrorMessage, type RequestError } from '@/utils/http/request';
import { saved } from '@/utils/http/saved';
import { isSignedOut } from '@/utils/http/session';
import { getAppBuild, getAppVersion } from '@/utils/shell/app-version';
import { openAndroidNativeUpdate } from '@/utils/shell/native-update';
import { beginAttempt, showProgress, type Attempt } from './attempt';
import { findEducationalSystemByUrl, normalizeEducationalSystemUrl } from './context';
import { confirmGrades, parseGrades } from './grades';
import { createJsInjectWrapper, wrapRule } from './page/rule';
import { awaitPage, isExtractedPage, requestHtml, type ExtractedPage } from './page/runtime';
import type { PageParseResult } from './page-result';
import { handleHTMLExtracted, handleInjectionResult } from './parse';
import { setScheduleImportPreviewPayload, toPreviewPayload } from './preview-payload';
import type { PageAnswer } from './school-page';
import type { StandardImport } from './standard-import';
import { adaptationButtons, endExtractionThen, leave, type WebImport } from './web-import';

/** The extract button: from the open page to the preview, or to a sentence that says why not. */
export async function handleExtractSchedule(screen: WebImport) {
  const { extraction, scriptInjected } = screen.state.get();
  if (extraction.at === 'extracting') return;
  if (!scriptInjected) return Alert.alert(translate('common.error'), translate('schedule.import.loadingPage'));

  const attempt = beginAttempt(screen);
  const { page, inject } = screen;
  try {
    await attempt.run.still(page.ask((number) => inject(awaitPage(number))));
    const rule = await findRule(attempt);
    const found = rule?.type === 'js_inject' ? await runRule(attempt, rule) : undefined;
    if (attempt.purpose === 'grade') {
      const grades = await parseGrades(attempt, found ?? (await fallbackToHtmlExtract(attempt)));
      endExtractionThen(screen, () => confirmGrades(attempt, grades));
      return;
    }
    const timetable =
      (found?.result && (await handleInjectionResult(attempt, found.result))) ||
      (await handleHTMLExtracted(attempt, await fallbackToHtmlExtract(attempt)));
    if (timetable) endExtractionThen(screen, () => navigateToPreview(attempt, timetable));
  } catch (error) {
    endExtractionThen(screen, isSignedOut(error) ? undefined : () => explain(attempt, error as RequestError));
  }
}

/** A failure whose sentence is all there is to say: a better rule wouldn't help. */
class PlainProblem extends Error {}

/** The page itself couldn't be read. */
class PageProblem extends PlainProblem {}

/** The school's rule. Without one, and when the server can't be asked, the page's HTML must do. */
async function findRule({ run, schoolId, extractionUrl: url, systemId, purpose }: Attempt) {
  if (!schoolId) return undefined;
  try {
    const query = { purpose, url, systemId };
    return (await run.still(saved(parseRulesApi.getParseRuleBySchool(schoolId, query)))).data;
  } catch (error) {
    if (isSignedOut(error) || needsNewerApp(error as RequestError)) throw error;
    const message = getRequestErrorMessage(error, translate('schedule.import.networkError'));
    // The client has put the usual sentence into the student's language.
    const isTooMany = message === translate('server.request.tooManyRequests') || /上限|请求过于频繁/.test(message);
    if ((error as RequestError).response?.status === 429 || isTooMany) throw new PlainProblem(message);
    return undefined;
  }
}

/** Lets the school's script read the page. Nothing when it has failed, or keeps silent for too long. */
async function runRule(attempt: Attempt, rule: ParseRule): Promise<{ result: PageParseResult | undefined } | undefined> {
  const { page, inject } = attempt.screen;
  const script = rule.code_body?.trim();
  let answer: Promise<PageAnswer | undefined>;
  if (rule.secure_delivery === 'required') answer = runSecurely(attempt);
  else if (script) answer = page.ask((number) => inject(wrapRule(number, script)));
  else return undefined;

  const { type, data } = (await attempt.run.still(answer)) ?? {};
  // While the student chose a term in the page, the progress was out of the way.
  showProgress(attempt.screen);
  if (type !== 'injectionResult') return undefined;
  return { result: data as PageParseResult | undefined };
}

/** The server gives this script out enciphered, and only the phone's own executor can read it. */
async function runSecurely({ screen: { page }, run, schoolId, extractionUrl, systemId, purpose }: Attempt) {
  const { session_id: sessionId, ...request } = await run.still(
    createExecutionRequestAsync({
      school_id: schoolId,
      educational_system_url: extractionUrl,
      educational_system_id: systemId,
      purpose,
      app_version: getAppVersion(),
      app_build: getAppBuild(),
    }),
  );
  const { data } = await run.still(saved(parseRulesApi.getSecureScriptExecution(schoolId, request)));
  return page.ask((number) =>
    decryptAndExecuteAsync(page.nativeView.current, sessionId, data, createJsInjectWrapper(number)),
  );
}

async function fallbackToHtmlExtract({ screen: { page, inject }, run }: Attempt): Promise<ExtractedPage> {
  const { type, data } = (await run.still(page.ask((number) => inject(requestHtml(number))))) ?? {};
  if (type === 'htmlExtracted' && isExtractedPage(data)) return data;
  const { message } = (data ?? {}) as { message?: string };
  throw new PageProblem([translate('schedule.import.parseNoDataDetail'), message].filter(Boolean).join('\n\n'));
}

export function navigateToPreview(
  { screen, extractionUrl }: Pick<Attempt, 'screen' | 'extractionUrl'>,
  timetable: StandardImport,
) {
  const { userId, schoolId, educationalSystems, selectedSystemId, schoolSystemUrl } = screen.state.get();
  const system = selectedSystemId
    ? educationalSystems.find(({ _id }) => _id === selectedSystemId)
    : findEducationalSystemByUrl(educationalSystems, extractionUrl);
  const onlyUrl = educationalSystems.length ? '' : normalizeEducationalSystemUrl(schoolSystemUrl);
  setScheduleImportPreviewPayload(
    toPreviewPayload(timetable, {
      userId: userId || undefined,
      schoolId: schoolId || undefined,
      educationalSystemId: system?._id || selectedSystemId || undefined,
      educationalSystemUrl: system?.url || onlyUrl || undefined,
      suggestedRemovedNodes: system?.removed_schedule_nodes ?? [],
    }),
  );
  router.push('/schedule-import-preview');
}

function explain({ purpose }: Attempt, error: RequestError) {
  if (needsNewerApp(error)) return showSecureScriptUpgradeRequired(error);
  const { code, response, message } = error;
  const isPlain = error instanceof PlainProblem || !!code || response?.data?.errorCode === 'COURSE_HTML_DATA_EMPTY';
  // A refusal without words isn't the network's fault.
  const hasFoundNothing = purpose === 'schedule' && response && !response.status;
  const otherwise = hasFoundNothing ? translate('schedule.import.parseNoDataDetail') : message;
  const title = error instanceof PageProblem ? 'schedule.import.parseError' : 'schedule.import.parseFailed';
  Alert.alert(
    translate(purpose === 'grade' ? 'grade.parseFailed' : title),
    getRequestErrorMessage(error, otherwise || translate('schedule.import.networkError')),
    isPlain ? undefined : adaptationButtons(),
  );
}

/** The update's addresses come with the refusal. */
type UpgradeReply = { code?: string; message?: string; data?: { store_url?: string; fallback_url?: string } };

const needsNewerApp = ({ response }: RequestError) =>
  response?.status === 426 || (response?.data as UpgradeReply | undefined)?.code === 'APP_UPGRADE_REQUIRED';

function showSecureScriptUpgradeRequired({ response }: RequestError) {
  const { message, data } = (response?.data ?? {}) as UpgradeReply;
  Alert.alert(
    translate('settings.checkUpdate'),
    message || translate('settings.nativeUpdateAvailable'),
    [
      { text: translate('common.cancel'), style: 'cancel', onPress: leave },
      {
        text: translate('settings.goToStore'),
        onPress: () => void openAndroidNativeUpdate(data?.store_url ?? '', data?.fallback_url),
      },
    ],
    { cancelable: false },
  );
}
