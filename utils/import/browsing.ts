import { parseRulesApi } from '@/api/parse-rules';
import type { UserProfile } from '@/api/user';
import { translate } from '@/i18n/lookup';
import { resolveRemoteText } from '@/i18n/remote-text';
import { Alert } from '@/utils/dialogs';
import { stored } from '@/utils/storage/stored';
import { isSearchPage } from './address';
import { parseUrl } from './context';
import { STATUS_PROBE } from './page/runtime';
import { loadUrl, type OpenPage, type WebImport, type WebImportState } from './web-import';

/** A page needs a moment after it has loaded until its runtime stands. */
const PROBE_DELAY = 120;

export const changePlace = ({ state }: WebImport, changes: Partial<OpenPage>) => {
  const { place } = state.get();
  if (place.at === 'page') state.set({ place: { ...place, ...changes } });
};

/** `loading` is false for a page that has failed already. */
export const handleLoadStart = (screen: WebImport, { loading }: { loading: boolean }) =>
  changePlace(screen, { loadStarted: true, loadFailed: undefined, ...(loading && { otherUri: undefined }) });

export function handleLoadError(screen: WebImport, loadErrorCode: number) {
  const { place } = screen.state.get();
  if (place.at === 'page' && place.otherUri) loadUrl(screen, place.otherUri);
  else changePlace(screen, { loadFailed: { loadErrorCode } });
}

export function probeRuntime({ state, inject }: WebImport) {
  setTimeout(() => {
    if (!isSearchPage(state.get().currentUrl)) inject(STATUS_PROBE);
  }, PROBE_DELAY);
}

/** Search pages are only made for phones; after them the student's own view returns. */
export function restoreView({ state }: WebImport, url: string) {
  const { mobileView, viewModeBeforeSearch } = state.get();
  if (!viewModeBeforeSearch || isSearchPage(url)) return;
  state.set({
    viewModeBeforeSearch: undefined,
    reloadOnViewModeChange: viewModeBeforeSearch.mobileView !== mobileView,
    ...viewModeBeforeSearch,
  });
}

/** No time for a notice or the tour: no page to show them at, or something that they would cover. */
export const isBlocking = ({
  extraction,
  place,
  hintModalVisible,
  localParseVisible,
  scriptDialogRequest,
}: WebImportState): boolean =>
  place.at !== 'page' ||
  !!place.loadFailed ||
  extraction.at === 'extracting' ||
  hintModalVisible ||
  localParseVisible ||
  !!scriptDialogRequest;

/** Fetches what the school wants its students to know. It opens by itself once; later it stands under the title. */
export async function loadHint(screen: WebImport, language: string) {
  const { state, purpose, navigation, hintLookups } = screen;
  const { schoolId, currentUrl: url, selectedSystemId: systemId, noticeText } = state.get();
  const site = parseUrl(url)?.host ?? '';
  // A student walks through many pages; the server is asked once for each system.
  if (!schoolId || noticeText || hintLookups.has(site)) return;
  hintLookups.add(site);
  try {
    const { data: rule } = await parseRulesApi.getParseRuleBySchool(schoolId, { purpose, url, systemId });
    const hint = resolveRemoteText(rule?.hint_i18n, language, rule?.hint ?? '').trim();
    if (!hint || state.get().noticeText) return;
    state.set({ noticeText: hint });

    const shown = stored.scheduleImportHintShown(hintReader(await stored.userInfo.get()), schoolId, purpose);
    if ((await shown.get()) === '1' || !navigation.isFocused() || isBlocking(state.get()) || state.get().tourRunning) return;
    await shown.set('1');
    showHint(screen);
  } catch (error) {
    console.warn("The school's notice could not be fetched:", error);
    hintLookups.delete(site);
  }
}

export function showHint({ state }: WebImport) {
  const onPress = () => state.set({ hintModalVisible: false });
  state.set({ hintModalVisible: true });
  Alert.alert(translate('schedule.import.hintTitle'), state.get().noticeText, [{ onPress }], { onDismiss: onPress });
}

/** By whichever name the phone knows the student. */
function hintReader(user: UserProfile | null): string {
  const { id, _id, user_id, username, phone, email } = (user ?? {}) as Record<string, unknown>;
  return String(id || _id || user_id || username || phone || email || 'anonymous');
}
