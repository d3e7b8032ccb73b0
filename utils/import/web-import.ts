import { router } from 'expo-router';
import type { ImportPurpose } from '@/api/parse-rules';
import type { EducationalSystem } from '@/api/schools';
import { translate } from '@/i18n/lookup';
import { BROWSER_AT_START, createBrowser, type BrowserState } from '@/utils/browser/browser';
import { Alert, type DialogButton } from '@/utils/dialogs';
import { runAfterAndroidViewRemoval } from '@/utils/shell/idle';
import { createRuns } from '@/utils/shell/runs';
import { whenInFront, type Page } from '@/utils/shell/when-in-front';
import type { ParseProgress } from './parse-progress';
import { createSchoolPage } from './school-page';
import type { ScriptDialogRequest } from './script-dialog';
import type { ServiceRequest } from './student-service';

/** A page of the school's system, or one that the student opened. */
export interface OpenPage {
  at: 'page';
  uri: string;
  /** Another number is another web view, with a history of its own. */
  webViewGeneration: number;
  loadStarted: boolean;
  loadFailed?: { loadErrorCode: number };
  /** Where else the page may be, as long as none has begun to load. */
  otherUri?: string;
}

/** What stands between the header and the toolbar. */
export type Place =
  | { at: 'loadingSchool' }
  /** The school's address could not be asked for. */
  | { at: 'schoolFailed' }
  | { at: 'systemSelection' }
  | { at: 'manualAddress' }
  | OpenPage;

export type Extraction = { at: 'idle' } | ({ at: 'extracting' } & ParseProgress);

export interface WebImportState extends BrowserState {
  place: Place;
  extraction: Extraction;

  /** The student was led to sign in. */
  isGuest?: boolean;
  userId: string;
  schoolId: string;
  schoolName: string;
  /** Those of the school that have an address. */
  educationalSystems: EducationalSystem[];
  /** Empty for a typed address. */
  selectedSystemId: string;
  /** Where the chosen system begins. */
  schoolSystemUrl: string;

  /** The tool for those who write the rules of schools. */
  localParseVisible: boolean;

  /** What the school's script asks the student at the moment. */
  scriptDialogRequest?: ScriptDialogRequest;
  /** What it waits for from another system of the university. */
  serviceRequest?: ServiceRequest;

  /** Some page has been ready for an import. */
  scriptInjected: boolean;

  /** The view to return to: search pages are only made for phones. */
  viewModeBeforeSearch?: { mobileView: boolean };

  /** What the school wants its students to know. */
  noticeText: string;
  hintModalVisible: boolean;
  tourRunning: boolean;

  /** Pages of some schools only come through the phone's own proxy. */
  webViewProxyState: 'starting' | 'ready' | 'error';
  proxyError: string;
  /** Another number is another try. */
  proxyRetryCount: number;
  /** Set when the address came from the school's record. */
  proxyContext?: { schoolId: string; educationalSystemUrl: string; educationalSystemId: string };
}

const atStart: WebImportState = {
  ...BROWSER_AT_START,
  place: { at: 'loadingSchool' },
  extraction: { at: 'idle' },
  userId: '',
  schoolId: '',
  schoolName: '',
  educationalSystems: [],
  selectedSystemId: '',
  schoolSystemUrl: '',
  localParseVisible: false,
  scriptInjected: false,
  noticeText: '',
  hintModalVisible: false,
  tourRunning: false,
  webViewProxyState: 'starting',
  proxyError: '',
  proxyRetryCount: 0,
};

const ALWAYS_IN_FRONT: Page = { isFocused: () => true, addListener: () => () => {} };

/** All that one import from a school's system holds, whichever part of the screen works with it. */
export const createWebImport = (purpose: ImportPurpose, navigation: Page = ALWAYS_IN_FRONT) => ({
  purpose,
  navigation,
  ...createBrowser('schedule_import', atStart),
  page: createSchoolPage(),
  /** One for each press of the extract button. Answers that belong to an older one change nothing. */
  extractionAttempts: createRuns(),
  schoolLoads: createRuns(),
  /** The hosts whose notice was asked for. */
  hintLookups: new Set<string>(),
});

export type WebImport = ReturnType<typeof createWebImport>;

export function loadUrl({ state }: WebImport, uri: string, otherUri?: string) {
  const { place } = state.get();
  const webViewGeneration = place.at === 'page' ? place.webViewGeneration + 1 : 0;
  state.set({
    place: { at: 'page', uri, webViewGeneration, loadStarted: false, otherUri },
    currentUrl: uri,
    // The pages seen before are gone with their web view.
    canGoBack: false,
    canGoForward: false,
  });
}

/**
 * Closes the progress, and goes on once it's really gone. What the student has waited for isn't lost to another page: it
 * comes on the way back.
 */
export function endExtractionThen({ state, navigation }: WebImport, action?: () => void) {
  state.set({ extraction: { at: 'idle' } });
  if (action) runAfterAndroidViewRemoval(() => whenInFront(navigation, action));
}

/** Something that the school's script has asked for is there. It's the page's turn again once nothing else is awaited. */
export function goOnWithScript({ state, page }: WebImport) {
  const { extraction, scriptDialogRequest, serviceRequest } = state.get();
  if (extraction.at === 'extracting' && !scriptDialogRequest && !serviceRequest) page.waitNoLonger();
}

export function cancelExtraction(screen: WebImport) {
  screen.extractionAttempts.stop();
  screen.page.forget();
  screen.state.get().serviceRequest?.visit.end();
  screen.state.set({ scriptDialogRequest: undefined, serviceRequest: undefined });
  endExtractionThen(screen);
}

export const openAdaptationRequest = () => router.push('/help-feedback?type=adaptation');

/** Below every failure that a better rule for the school would mend. */
export const adaptationButtons = (onConfirm?: () => void): DialogButton[] => [
  { text: translate('schedule.import.submitAdaptation'), onPress: openAdaptationRequest },
  { text: translate('common.confirm'), onPress: onConfirm },
];

export const leave = () => (router.canGoBack() ? router.back() : router.replace('/(tabs)/schedule'));

export const showHelp = ({ purpose }: WebImport) =>
  purpose === 'grade'
    ? Alert.alert(translate('grade.importHelpTitle'), translate('grade.importHelpContent'))
    : Alert.alert(translate('schedule.import.helpTitle'), translate('schedule.import.helpContent'));
