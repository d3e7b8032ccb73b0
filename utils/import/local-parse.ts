import { translate } from '@/i18n/lookup';
import { convertAIResultToStandardFormat, type PageParseResult } from './page-result';
import { wrapDraft } from './page/rule';
import { isExtractedPage, requestHtml } from './page/runtime';
import { prepare } from './parse';
import type { PageAnswer } from './school-page';
import type { StandardImport } from './standard-import';
import type { WebImport } from './web-import';

/*
 * Whoever writes the rules of a school tries them on its page here, signed in as a student, before the server has them.
 * A rule may take as long as it likes; closing the tool ends it.
 */

/** The open page's HTML, as the server would get it. */
export async function readOpenPage({ page, inject }: WebImport): Promise<string> {
  const answer = page.ask((number) => inject(requestHtml(number)));
  page.waitAsLongAsItTakes();
  const found = await answer;
  if (found?.type !== 'htmlExtracted' || !isExtractedPage(found.data)) throw problemOf(found);
  return prepare(found.data);
}

/** Runs a script in the open page, as the rule of a school. */
export async function runInOpenPage({ page, inject }: WebImport, code: string): Promise<StandardImport> {
  const answer = page.ask((number) => inject(wrapDraft(number, code)));
  page.waitAsLongAsItTakes();
  const found = await answer;
  if (found?.type !== 'injectionResult') throw problemOf(found);
  const result = found.data as PageParseResult | undefined;
  if (!result?.scheduleConfig || !result.courses?.length) throw new Error(translate('schedule.import.parseNoDataDetail'));
  return convertAIResultToStandardFormat(result);
}

const problemOf = (answer: PageAnswer | undefined) =>
  new Error((answer?.data as { message?: string } | undefined)?.message || translate('schedule.import.parseFailed'));

/** What the page says in which a rule for HTML has run. A timetable without any course is one. */
export function readParserMessage(text: string): StandardImport {
  const { type, data } = JSON.parse(text) as { type?: string; data?: PageParseResult & { message?: string } };
  if (type !== 'localParseResult') throw new Error(data?.message || translate('schedule.import.parseFailed'));
  if (!data?.scheduleConfig || !Array.isArray(data.courses)) {
    throw new Error(translate('partner.localParseErrorMissingFields'));
  }
  return convertAIResultToStandardFormat(data);
}
