import { router } from 'expo-router';
import { NON_SCHOOL_ID, schoolsApi, type EducationalSystem } from '@/api/schools';
import { userApi } from '@/api/user';
import { translate } from '@/i18n/lookup';
import { ensureSignedIn } from '@/utils/account/access';
import { rememberProfile } from '@/utils/account/user-record';
import { Alert, confirm } from '@/utils/dialogs';
import { tokenManager } from '@/utils/http/request';
import { saved } from '@/utils/http/saved';
import { isSignedOut } from '@/utils/http/session';
import { stored } from '@/utils/storage/stored';
import { readTypedAddress, searchAddress } from './address';
import { identify, isSchoolId } from './context';
import { adaptationButtons, leave, loadUrl, type WebImport } from './web-import';

/** Opens the system of the student's school, or lets the student say where it is. */
export async function loadSchoolJwxtUrl(screen: WebImport) {
  const { state } = screen;
  const { still } = screen.schoolLoads.start();
  state.set({ place: { at: 'loadingSchool' } });
  /** False once the student has typed an address: that page stays. */
  const isAwaited = () => state.get().place.at === 'loadingSchool';

  const student = await still(findStudent());
  const { schoolId, schoolName } = student;
  state.set(student);
  if (!schoolId && !schoolName) return askForSchool(screen);
  if (!isSchoolId(schoolId) || schoolId === NON_SCHOOL_ID) {
    if (!isAwaited()) return;
    if (!schoolId || schoolId === NON_SCHOOL_ID) return askForAddress(screen);
    state.set({ place: { at: 'manualAddress' } });
    return Alert.alert(translate('common.error'), translate('schedule.import.invalidSchoolId'));
  }

  try {
    const { data: school } = await still(saved(schoolsApi.get(schoolId)));
    const { educational_systems: systems } = school;
    const educationalSystems = Array.isArray(systems) ? systems.filter(({ url }) => url?.trim()) : [];
    state.set({ schoolName: school.name || schoolName, educationalSystems });
    if (!isAwaited()) return;
    if (educationalSystems.length > 1) return state.set({ place: { at: 'systemSelection' } });
    const [system] = educationalSystems;
    const url = system?.url ?? school.educational_system_url;
    if (url) openSystem(screen, url, system?._id);
    else askForAddress(screen);
  } catch (error) {
    console.warn("The school's system could not be looked up:", error);
    // After signing in again it is looked up anew.
    if (isAwaited() && !isSignedOut(error)) state.set({ place: { at: 'schoolFailed' } });
  }
}

/** The student as the phone knows them; what is missing or broken the server makes good. */
async function findStudent() {
  const token = await tokenManager.getToken();
  const known = await stored.userInfo.get().catch(() => null);
  const student = { ...identify(known), schoolName: known?.school_name ?? '' };
  // An old record holds the whole school there.
  if (known?.school_id && known.school_id !== student.schoolId) {
    await rememberProfile(token, (user) => ({ ...user, school_id: student.schoolId }));
  }
  if (!token || (student.userId && isSchoolId(student.schoolId))) return student;

  const reply = await userApi.getProfile().catch(() => undefined);
  const profile = reply?.success ? reply.data : undefined;
  if (!profile) return student;
  const told = identify(profile);
  const hasSchool = isSchoolId(told.schoolId);
  const found = {
    userId: student.userId || told.userId,
    schoolId: hasSchool ? told.schoolId : student.schoolId,
    schoolName: (hasSchool && profile.school_name) || student.schoolName || profile.school_name || '',
  };
  await rememberProfile(token, (user) => ({
    ...(user ?? profile),
    _id: found.userId,
    school_id: found.schoolId,
    school_name: found.schoolName,
  }));
  return found;
}

async function askForSchool({ state }: WebImport) {
  const { isGuest } = state.get();
  if (!(await tokenManager.getToken())) {
    // Back from the sign-in page as a guest.
    if (isGuest) return leave();
    state.set({ isGuest: true });
    return ensureSignedIn();
  }
  const goes = await confirm({
    title: translate('common.info'),
    message: translate('schedule.import.selectSchoolFirst'),
    confirmText: translate('schoolInfo.goToSelectSchool'),
  });
  if (goes) router.push('/school-info');
  // The page of an address that was typed meanwhile stays.
  else if (state.get().place.at === 'loadingSchool') leave();
}

function askForAddress(screen: WebImport) {
  screen.state.set({ place: { at: 'manualAddress' } });
  Alert.alert(
    translate('schedule.import.urlNotFound'),
    translate('schedule.import.urlNotFoundDesc'),
    adaptationButtons(() => handleUrlInput(screen)),
  );
}

function openSystem(screen: WebImport, url: string, selectedSystemId = '') {
  const { state } = screen;
  const { schoolId } = state.get();
  state.set({
    selectedSystemId,
    schoolSystemUrl: url,
    webViewProxyState: 'starting',
    proxyContext: { schoolId, educationalSystemUrl: url, educationalSystemId: selectedSystemId },
  });
  loadUrl(screen, url);
}

/** One choice, however often it's tapped. */
export function chooseSystem(screen: WebImport, { _id, url }: EducationalSystem) {
  if (url && screen.state.get().place.at === 'systemSelection') openSystem(screen, url, _id);
}

export function handleUrlInput(screen: WebImport) {
  Alert.prompt(
    translate('schedule.import.enterUrl'),
    undefined,
    [
      { text: translate('common.cancel'), style: 'cancel' },
      { text: translate('schedule.import.dontKnowButton'), onPress: () => void searchForSystem(screen) },
      { text: translate('common.confirm'), onPress: (typed = '') => openUrlInCurrentWebView(screen, typed) },
    ],
    'plain-text',
    '',
    'url',
  );
}

function openUrlInCurrentWebView(screen: WebImport, typed: string) {
  const address = readTypedAddress(typed);
  if (!address) return;
  screen.state.set({ selectedSystemId: '' });
  // Old systems speak plain HTTP only, and who copies an address may get it without its scheme.
  loadUrl(screen, address, /https?:/i.test(typed) ? undefined : address.replace(/^https:/, 'http:'));
}

/** Students who don't know the address find it by a search, whose page is made for phones. */
async function searchForSystem(screen: WebImport) {
  // The student may be quicker than the server that is asked about them.
  const known = screen.state.get().schoolName ? null : await stored.userInfo.get().catch(() => null);
  const { schoolName, mobileView, viewModeBeforeSearch = { mobileView } } = screen.state.get();
  screen.state.set({ viewModeBeforeSearch, mobileView: true });
  openUrlInCurrentWebView(screen, searchAddress(schoolName || known?.school_name || ''));
}
