import { router } from 'expo-router';
import { gradesApi, type GradeResult, type GradeTerm } from '@/api/grades';
import { scheduleApi } from '@/api/schedule';
import { translate } from '@/i18n/lookup';
import { Alert } from '@/utils/dialogs';
import { getRequestErrorMessage, type RequestError } from '@/utils/http/request';
import { serverWords } from '@/utils/http/request-error';
import { saved } from '@/utils/http/saved';
import { isSignedOut } from '@/utils/http/session';
import { showProgress, sourceOf, type Attempt } from './attempt';
import { findEducationalSystemByUrl } from './context';
import { matchParseRuleByFeatures } from './match-rule';
import type { ExtractedPage } from './page/runtime';
import { prepare } from './parse';
import { endExtractionThen } from './web-import';

/** What a school's script found, or the page's HTML, read by the server. Fails when there are no grades in it. */
export async function parseGrades(attempt: Attempt, found: { result: unknown } | ExtractedPage): Promise<GradeResult> {
  const { still } = attempt.run;
  const { school_id: _, ...source } = sourceOf(attempt);
  const page = 'result' in found ? { injectionResult: found.result } : await describePage(attempt, found);
  const nothingFound = translate('result' in found ? 'grade.invalidResult' : 'grade.noParseRule');
  const { data } = await still(saved(scheduleApi.parseGradeHtml({ ...page, ...source })).catch(explain(nothingFound)));
  if (typeof data !== 'object' || data === null) throw new Error(translate('grade.invalidResult'));
  return data;
}

/** A refusal without words isn't the network's fault. */
const explain = (nothingFound: string) => (error: RequestError) => {
  const { response, message } = error;
  if (!response || isSignedOut(error) || serverWords(response.data)) throw error;
  throw new Error(response.status ? message : nothingFound);
};

async function describePage({ run: { still } }: Attempt, page: ExtractedPage) {
  const html = await still(prepare(page));
  const rule = await still(matchParseRuleByFeatures(html, 'grade'));
  return { html, feature_parse_rule_id: rule?._id };
}

const nameOf = (term: GradeTerm | undefined) => term?.name || term?.id;

/** Shows what was found before anything is saved. */
export function confirmGrades(attempt: Attempt, grades: GradeResult) {
  const { term, courses = [], summaries = [], warnings = [] } = grades;
  const terms = new Set(courses.map((course) => nameOf(course.term)).filter(Boolean));
  const summary = {
    term: nameOf(term) || [...terms].join(', ') || translate('grade.noTerm'),
    courses: courses.length,
    summaries: summaries.length,
    warnings: warnings.length,
  };
  Alert.alert(translate('grade.confirmSaveTitle'), translate('grade.confirmSaveSummary', summary), [
    { text: translate('common.cancel'), style: 'cancel' },
    { text: translate('grade.saveAndView'), onPress: () => void saveGrades(attempt, grades) },
  ]);
}

async function saveGrades({ screen, run: { still }, systemId, extractionUrl }: Attempt, grades: GradeResult) {
  showProgress(screen);
  // A typed address leads to the same system, off campus through another host. Without its id every term would be kept twice.
  const { educationalSystems: systems } = screen.state.get();
  const system = systems.length === 1 ? systems[0] : findEducationalSystemByUrl(systems, extractionUrl);
  try {
    const { data } = await still(saved(gradesApi.importResult(grades, systemId || system?._id)));
    const recordId = data?.selectedRecordId || data?.records?.[0]?._id;
    if (!recordId) throw new Error(translate('grade.missingRecordId'));
    // Back to the page from which the grades were updated, if there is one.
    endExtractionThen(screen, () => router.dismissTo({ pathname: '/grades', params: { recordId } }));
  } catch (error) {
    const message = getRequestErrorMessage(error, translate('common.retryLater'));
    endExtractionThen(screen, isSignedOut(error) ? undefined : () => Alert.alert(translate('common.saveFailed'), message));
  }
}
