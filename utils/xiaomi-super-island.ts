import { isRunningInExpoGo } from 'expo';
import { userApi } from '@/api/user';
import { translate } from '@/i18n/lookup';
import {
  cancelSuperIslandAsync,
  getSuperIslandDiagnosticsAsync,
  showSuperIslandAsync,
  type SuperIslandDiagnostics,
} from '@/modules/xiaomi-push-sdk/src';
import { tokenManager } from '@/utils/http/request';
import { isRefusal, noReply } from '@/utils/http/request-error';
import { saved } from '@/utils/http/saved';
import { getLiveActivityEnabled } from './notifications/live-activity-setting';
import { computeLiveActivityState, type LiveCourseState, type LiveTable } from './notifications/live-course-state';
import { toPushEndpoint } from './notifications/push-registration';
import { OWN_PROVIDER_PATIENCE, runAndroidPushTokenProbe } from './notifications/push-token';
import { inTurn } from './storage/slot';
import { stored } from './storage/stored';

/** The island says anew where the student stands so often. */
const UPDATE_PAUSE = 30_000;
/** So long the end of the day's classes stays. */
const FAREWELL = 300_000;
/** Tables that come right after each other make one showing. */
const START_DELAY = 200;
const REFRESH_PAUSE = 1500;

async function diagnose(question: string): Promise<SuperIslandDiagnostics | null> {
  try {
    const diagnostics = await getSuperIslandDiagnosticsAsync();
    console.log(`[XiaomiSuperIsland] ${question}`, diagnostics);
    return diagnostics;
  } catch (error) {
    console.log(`[XiaomiSuperIsland] ${question}异常`, error);
    return null;
  }
}

/** Whether this phone has a super island; null when it can't be told. */
export const getXiaomiSuperIslandSupportStatus = async (): Promise<boolean | null> =>
  isRunningInExpoGo() ? null : ((await diagnose('超级岛支持检测'))?.supported ?? null);

/** Whether the island can be shown now: the student may have forbidden it in the system's settings. */
export async function isXiaomiSuperIslandAvailable(): Promise<boolean> {
  const phone = await diagnose('超级岛可用性检测');
  return !!phone?.supported && phone.focusPermissionGranted && phone.notificationsEnabled !== false;
}

/** What the phone draws of a state: a title and one line. */
export function buildPayload(state: LiveCourseState) {
  const [title, text] = describe(state);
  return {
    title,
    text,
    ticker: title,
    hint: text,
    aodTitle: title,
    ...state,
    highlightColor: '#1677FF',
    ongoing: state.status !== 'after_class',
    enableFloat: false,
    islandFirstFloat: state.status === 'before_class' || state.status === 'in_class',
  };
}

function describe(state: LiveCourseState): [title: string, text: string] {
  const { status, currentCourseName, nextCourseName, nextCourseStart: startTime, nextCourseRoom } = state;
  const roomSegment = nextCourseRoom && ` · ${nextCourseRoom}`;
  if (status === 'in_class') {
    const progress = `${Math.round(state.progress * 100)}%`;
    const room = state.currentCourseRoom || translate('xiaomiSuperIsland.roomPending');
    return [
      currentCourseName || translate('xiaomiSuperIsland.statusInClass'),
      [`${state.periodStart}-${state.periodEnd}`, progress, room].join(' · '),
    ];
  }
  if (status === 'break') {
    const next = { courseName: nextCourseName, startTime, roomSegment };
    const title = translate('xiaomiSuperIsland.breakRest');
    return [title, nextCourseName ? translate('xiaomiSuperIsland.nextClassText', next) : title];
  }
  if (status === 'before_class') {
    return [
      nextCourseName || currentCourseName || translate('xiaomiSuperIsland.statusBeforeClass'),
      translate('xiaomiSuperIsland.startsAtText', { startTime, roomSegment }),
    ];
  }
  if (status === 'after_class') {
    return [translate('xiaomiSuperIsland.courseEnded'), translate('xiaomiSuperIsland.statusAfterClass')];
  }
  const next = { courseName: nextCourseName, startTime };
  const title = translate('xiaomiSuperIsland.statusBetweenSessions');
  return [title, nextCourseName ? translate('xiaomiSuperIsland.afternoonClassText', next) : title];
}

/** Whatever touches the island runs one after another, so that the last wish wins. */
const touch = <Result>(work: () => Promise<Result>) => inTurn('xiaomiSuperIsland', work);

/** The newest table that a screen has handed over. Every showing takes it. */
let table: LiveTable = { courses: [], timeSlots: [] };
/** The half of the day that the island shows. */
let shownSession: LiveCourseState['sessionKey'];
/** The table for which the server was last told that the island is on. */
let reportedTableId: string | undefined;

let updates: ReturnType<typeof setInterval> | undefined;
let farewell: ReturnType<typeof setTimeout> | undefined;

function endFarewell() {
  clearTimeout(farewell);
  farewell = undefined;
}

function stopUpdates() {
  clearInterval(updates);
  endFarewell();
}

/** `force` shows it before the setting is stored. Nobody's classes are shown to a guest. */
const mayShow = async (force = false): Promise<boolean> =>
  (force || (await getLiveActivityEnabled())) &&
  (await isXiaomiSuperIslandAvailable()) &&
  (await tokenManager.getToken()) !== null;

async function show(): Promise<boolean> {
  const state = computeLiveActivityState(table);
  const { status, sessionKey } = state;
  if (status !== 'after_class') endFarewell();
  if (status === 'no_class' || status === 'before_start_window') {
    shownSession = undefined;
    await cancelSuperIslandAsync();
    return true;
  }
  // The afternoon begins with an island of its own.
  if (shownSession && sessionKey && shownSession !== sessionKey) await cancelSuperIslandAsync();
  if (!(await showSuperIslandAsync(buildPayload(state)))) return false;
  shownSession = sessionKey ?? shownSession;
  if (status === 'after_class') farewell ??= setTimeout(cancelLocalXiaomiSuperIsland, FAREWELL);
  return true;
}

async function remove(): Promise<boolean> {
  stopUpdates();
  shownSession = undefined;
  return cancelSuperIslandAsync().then(
    () => true,
    () => false,
  );
}

/** Another account's classes are handed over anew, so the updates end with the session. */
async function startUpdates() {
  const session = await tokenManager.getToken();
  stopUpdates();
  const update = async () => {
    const isSameStudent = (await tokenManager.getToken()) === session;
    if (isSameStudent && (await mayShow())) await show();
    else await remove();
  };
  // A failed one is made up for by the next.
  updates = setInterval(() => touch(update).catch(() => {}), UPDATE_PAUSE);
}

/** "unheard" when the server couldn't be asked; it may agree another time. */
type Answer = 'agreed' | 'refused' | 'unheard';

/** Tells the server whether to keep the island up to date from afar, and for which table. */
async function report(isOn: boolean, tableId = ''): Promise<Answer> {
  const answer = await tellServer(isOn, tableId).catch((error) => (isRefusal(error) ? 'refused' : 'unheard'));
  if (answer === 'agreed') {
    reportedTableId = tableId || undefined;
    await stored.superIslandOptOutPending.remove().catch(() => {});
  } else if (!isOn) {
    await stored.superIslandOptOutPending.set('true').catch(() => {});
  }
  return answer;
}

async function tellServer(isOn: boolean, tableId: string): Promise<Answer> {
  // A guest's report would end on the sign-in page.
  const token = (await tokenManager.getToken()) && (await runAndroidPushTokenProbe('xiaomi', OWN_PROVIDER_PATIENCE));
  if (!token) return 'refused';
  const metadata = { xiaomiSuperIslandEnabled: isOn, xiaomiSuperIslandTableId: tableId };
  await saved(userApi.savePushEndpoint({ ...toPushEndpoint(token), metadata }));
  return 'agreed';
}

const wait = (milliseconds: number) => new Promise((resolve) => setTimeout(resolve, milliseconds));

/** A start or refresh that hasn't begun yet: until then a later table takes the place of an earlier one. */
let nextStart: Promise<boolean> | undefined;
let isNextForced = false;
let nextRefresh: Promise<void> | undefined;
let lastRefresh = 0;

/**
 * Shows a table and keeps it up to date. False when that isn't allowed, or when the server doesn't agree. Fails when a student
 * has only just asked for it and the server can't be reached.
 */
export function startScheduleXiaomiSuperIsland(newest: LiveTable, force = false): Promise<boolean> {
  table = newest;
  isNextForced ||= force;
  nextStart ??= touch(async () => {
    await wait(START_DELAY);
    const isForced = isNextForced;
    nextStart = undefined;
    isNextForced = false;
    if (!(await mayShow(isForced)) || !(await show())) return false;
    const answer = await report(true, table.tableId);
    // Without a network the classes stay, unless the student has only just asked for them.
    if (answer === 'refused' || (answer === 'unheard' && isForced)) {
      await cancelSuperIslandAsync().catch(() => {});
      if (answer === 'unheard') throw noReply();
      return false;
    }
    await startUpdates();
    return true;
  });
  return nextStart;
}

/** The same for a table that is shown already; whether the server agrees doesn't matter. */
export function refreshScheduleXiaomiSuperIsland(newest: LiveTable): Promise<void> {
  table = newest;
  const pause = Math.min(REFRESH_PAUSE, Math.max(0, lastRefresh + REFRESH_PAUSE - Date.now()));
  nextRefresh ??= wait(pause).then(() =>
    touch(async () => {
      nextRefresh = undefined;
      lastRefresh = Date.now();
      if (!(await mayShow())) return;
      await show();
      const { tableId } = table;
      if (tableId && tableId !== reportedTableId) await report(true, tableId);
      await startUpdates();
    }),
  );
  return nextRefresh;
}

/** Takes the island off the phone. False when the phone fails to; never fails itself. */
export const cancelLocalXiaomiSuperIsland = (): Promise<boolean> => touch(remove);

/** The same, and the server is told. What it can't be told now is owed to it. */
export const stopXiaomiSuperIsland = (): Promise<boolean> =>
  touch(async () => {
    const isRemoved = await remove();
    return (await report(false)) === 'agreed' && isRemoved;
  });

export const retryPendingXiaomiSuperIslandOptOut = (): Promise<boolean> =>
  touch(async () => {
    const isOwed = (await stored.superIslandOptOutPending.get().catch(() => null)) === 'true';
    return !isOwed || (await report(false)) === 'agreed';
  });
