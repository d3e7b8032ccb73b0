import { translate } from '@/i18n/lookup';
import type { TextKey } from '@/i18n/texts';
import { serviceAddress } from '@/utils/http/config';
import { answerBridge } from './page/bridge';
import { parseUrl } from './context';
import { goOnWithScript, type WebImport } from './web-import';

/*
 * One university keeps its students' rankings and studies in a system of its own, behind the same sign-on as the grades.
 * Its grade rule asks for them, and a hidden page fetches them there with the student's cookies.
 */

type Place = 'academicSystemUrl' | 'studentServiceUrl' | 'studentWebUrl' | 'singleSignOnUrl';

const hostOf = (place: Place) => parseUrl(serviceAddress(place))?.host;

/** Whether an address lies there, safely reached. Our own server has no certificate. */
function isAt(address: string, place: Place): boolean {
  const url = parseUrl(address);
  const { protocol, host } = parseUrl(serviceAddress(place)) ?? {};
  return !!url && url.host === host && (url.protocol === 'https:' || url.protocol === protocol);
}

const inStudentService = (path: string) => `${serviceAddress('studentServiceUrl')}/xsfw/sys/${path}`;

/** Opened first: the records are shown to nobody who hasn't taken on this role. */
export const roleAddress = () => inStudentService('funauthapp/api/changeAppRole/jbxxapp/20180118195803117.do');
export const recordAddresses = () => [
  inStudentService('jbxxapp/modules/infoStudent/getStuAcademicRankings.do'),
  inStudentService('jbxxapp/modules/infoStudent/getStuStudies.do'),
];

export const mayVisit = (address: string): boolean =>
  (['studentServiceUrl', 'studentWebUrl', 'singleSignOnUrl'] as const).some((place) => isAt(address, place));

const PATIENCE = 60_000;

/** The sign-on page passes a student on who is still signed in, and keeps any other. */
const SIGN_ON_PATIENCE = 5_000;

/** One visit of the hidden page. `fail` is called when it takes too long or leads nowhere. */
export function createServiceVisit(fail: (problem: TextKey) => void) {
  let hasArrived = false;
  let signOn: ReturnType<typeof setTimeout> | undefined;
  const patience = setTimeout(() => fail('grade.vadiServiceTimeout'), PATIENCE);
  return {
    /** True once, when the page has come to where the records are. */
    arrive(address: string): boolean {
      if (!parseUrl(address)) {
        fail('grade.vadiServiceFailed');
        return false;
      }
      if (isAt(address, 'studentServiceUrl')) {
        clearTimeout(signOn);
        signOn = undefined;
        const isFirst = !hasArrived;
        hasArrived = true;
        return isFirst;
      }
      if (isAt(address, 'singleSignOnUrl')) signOn ??= setTimeout(() => fail('grade.vadiAuthExpired'), SIGN_ON_PATIENCE);
      return false;
    },
    end() {
      clearTimeout(signOn);
      clearTimeout(patience);
    },
  };
}

export interface ServiceRequest {
  requestId: string;
  visit: ReturnType<typeof createServiceVisit>;
}

/** `sender` is the web view's own report of the page that asks: it could say anything of itself. */
export function handleServiceRequest(screen: WebImport, data: { requestId?: unknown; kind?: unknown }, sender: string) {
  const { state, page, inject, purpose } = screen;
  const requestId = typeof data.requestId === 'string' ? data.requestId : '';
  if (!requestId) return;
  const refuse = (reason: string) => inject(answerBridge(requestId, null, reason));
  if (data.kind !== 'vadiAcademicOverview') return refuse('Invalid VADI service request');
  if (!isAt(sender, 'academicSystemUrl')) {
    return refuse(`VADI service requests are only available from ${hostOf('academicSystemUrl') ?? ''}`);
  }
  const { serviceRequest, scriptDialogRequest } = state.get();
  if (purpose !== 'grade' || !page.isWaiting() || serviceRequest || scriptDialogRequest) {
    return refuse('Another ScheduleImportUI request is active');
  }
  page.waitAsLongAsItTakes();
  const visit = createServiceVisit((problem) => finishServiceRequest(screen, null, problem));
  state.set({ serviceRequest: { requestId, visit } });
}

function finishServiceRequest(screen: WebImport, records: object | null, problem?: TextKey) {
  const { state, inject } = screen;
  const { serviceRequest, currentUrl } = state.get();
  if (!serviceRequest) return;
  serviceRequest.visit.end();
  state.set({ serviceRequest: undefined });
  // The student may have walked on to a page that these are no business of.
  if (isAt(currentUrl, 'academicSystemUrl')) {
    inject(answerBridge(serviceRequest.requestId, records, problem && translate(problem)));
  }
  goOnWithScript(screen);
}

interface ServiceMessage {
  type?: string;
  data?: { requestId?: string; rankingsText?: unknown; studiesText?: unknown };
}

/** What the hidden page says. */
export function handleServiceMessage(screen: WebImport, text: string) {
  const fail = () => finishServiceRequest(screen, null, 'grade.vadiServiceFailed');
  let message: ServiceMessage | null;
  try {
    message = JSON.parse(text);
  } catch {
    return fail();
  }
  const { type, data } = message ?? {};
  if (!data || data.requestId !== screen.state.get().serviceRequest?.requestId) return;
  if (type === 'vadiServicePayloadError') return fail();
  if (type !== 'vadiServicePayload') return;
  const records = readRecords(data.rankingsText, data.studiesText);
  if (records) finishServiceRequest(screen, records);
  else fail();
}

/** More than this is no student's record. */
const LONGEST_RECORDS = 131_072;

/** Nothing when one of the two is missing or unreadable. */
export function readRecords(...given: [rankings: unknown, studies: unknown]) {
  const [rankings, studies] = given.map((text) => (typeof text === 'string' ? text.trim().replace(/^\uFEFF/, '') : ''));
  if (!rankings || !studies || rankings.length + studies.length > LONGEST_RECORDS) return undefined;
  try {
    return { rankings: JSON.parse(rankings) as unknown, studies: JSON.parse(studies) as unknown };
  } catch {
    return undefined;
  }
}
