import { applicationId } from 'expo-application';
import Constants from 'expo-constants';
import { requireOptionalNativeModule } from 'expo';

export type TimetableWidgetProvider =
  | 'NativeTimetable2x2WidgetProvider'
  | 'NativeTimetable2x4WidgetProvider'
  | 'NativeTimetableWeekWidgetProvider';

type Answer<Value> = Value | Promise<Value>;

/** The home-screen widgets of the phone. Older builds lack the optional operations. */
interface TimetableWidgets {
  setWidgetData(envelope: string, packageName: string): Answer<unknown>;
  setCurrentTimetableWidgetTable(tableId: string, packageName: string): Answer<unknown>;
  hasTimetableWidgets?(packageName: string): Answer<boolean>;
  setWidgetLanguageCode(code: string, packageName: string): Answer<unknown>;
  requestPinTimetableWidget(packageName: string, provider: TimetableWidgetProvider): Answer<boolean>;
  isRequestPinTimetableWidgetSupported(packageName: string, provider: TimetableWidgetProvider): Answer<boolean>;
  isTimetableWidgetTextScaleSupported(): Answer<boolean>;
  isTimetableWidgetCornerRadiusSupported(): Answer<boolean>;
  clearTimetableWidgetData(packageName: string): Answer<unknown>;
  playPickerSelectionSound?(): void;
  clearLegacyLiveActivity?(): Answer<unknown>;
  endLiveActivity?(): Answer<unknown>;
}

const RETRY_PAUSE = 100;
const LANGUAGE_PAUSE = 100;

const wait = (milliseconds: number) => new Promise((resolve) => setTimeout(resolve, milliseconds));

/** False when the phone has no widgets, and whenever a call fails: without them nothing else may suffer. */
async function ask(call: (widgets: TimetableWidgets, packageName: string) => Answer<boolean>): Promise<boolean> {
  try {
    const widgets = requireOptionalNativeModule<TimetableWidgets>('TimetableWidgetsModule');
    // A browser has no package; whatever plays the widgets there needs no name either.
    const packageName = applicationId ?? Constants.expoConfig?.android?.package ?? '';
    return !!widgets && !!(await call(widgets, packageName));
  } catch {
    return false;
  }
}

/** A call whose answer says nothing: it worked unless it failed. */
const tell = (call: (widgets: TimetableWidgets, packageName: string) => Answer<unknown>) =>
  ask(async (widgets, packageName) => {
    await call(widgets, packageName);
    return true;
  });

/** What the widgets show now, so that they aren't handed the same again. */
let delivered: string | undefined;

/** Every delivery and every clearing, in the order in which they were called for. */
let calls = 0;
let newest = 0;
let queue: Promise<boolean> = Promise.resolve(true);

const inTurn = (work: () => Promise<boolean>) => (queue = queue.then(work));

/**
 * Begins a delivery; call what it answers with as soon as the table is there. When the widgets have been given or
 * relieved of something by a later call since then, it stays as it is.
 */
export function startWidgetDelivery() {
  const call = ++calls;
  return (envelope: string, tableId?: string): Promise<boolean> =>
    inTurn(async () => {
      if (call < newest) return true;
      newest = call;
      return deliver(envelope, tableId);
    });
}

async function deliver(envelope: string, tableId?: string): Promise<boolean> {
  if (envelope === delivered) return true;
  // Half a delivery is none: the next one begins anew.
  delivered = undefined;
  if (!(await callSetWidgetData(envelope))) return false;
  if (tableId && !(await callSetCurrentTimetableWidgetTable(tableId))) return false;
  delivered = envelope;
  return true;
}

async function callSetWidgetData(envelope: string, retries = 2): Promise<boolean> {
  if (!requireOptionalNativeModule('TimetableWidgetsModule')) return false;
  if (await tell((widgets, packageName) => widgets.setWidgetData(envelope, packageName))) return true;
  if (retries === 0) return false;
  await wait(RETRY_PAUSE);
  return callSetWidgetData(envelope, retries - 1);
}

const callSetCurrentTimetableWidgetTable = (tableId: string) =>
  tell((widgets, packageName) => widgets.setCurrentTimetableWidgetTable(tableId, packageName));

/** Deliveries that have begun before come to nothing. */
export function clearTimetableWidgetData(): Promise<boolean> {
  newest = ++calls;
  return inTurn(async () => {
    const isCleared = await tell((widgets, packageName) => widgets.clearTimetableWidgetData(packageName));
    if (isCleared) delivered = undefined;
    return isCleared;
  });
}

/** Whether any of the app's widgets is placed; a build that can't tell may have some. */
export const hasTimetableWidgets = () =>
  ask((widgets, packageName) => widgets.hasTimetableWidgets?.(packageName) ?? true);

export const requestPinTimetableWidget = (provider: TimetableWidgetProvider = 'NativeTimetable2x2WidgetProvider') =>
  ask((widgets, packageName) => widgets.requestPinTimetableWidget(packageName, provider));

export const isRequestPinTimetableWidgetSupported = (
  provider: TimetableWidgetProvider = 'NativeTimetable2x2WidgetProvider',
) => ask((widgets, packageName) => widgets.isRequestPinTimetableWidgetSupported(packageName, provider));

export const isTimetableWidgetTextScaleSupported = () =>
  ask((widgets) => widgets.isTimetableWidgetTextScaleSupported());

export const isTimetableWidgetCornerRadiusSupported = () =>
  ask((widgets) => widgets.isTimetableWidgetCornerRadiusSupported());

let appliedLanguage: string | undefined;
let languageCall: { code: string; result: Promise<boolean> } | undefined;
let lastLanguageCall = 0;

/** The widgets speak the app's language. A change right after another one is dropped. */
export function setWidgetLanguageCode(code: string): Promise<boolean> {
  if (code === appliedLanguage) return Promise.resolve(true);
  if (code === languageCall?.code) return languageCall.result;
  const now = Date.now();
  if (now - lastLanguageCall < LANGUAGE_PAUSE) return languageCall?.result ?? Promise.resolve(false);
  lastLanguageCall = now;

  const result = tell((widgets, packageName) => widgets.setWidgetLanguageCode(code, packageName));
  const call = { code, result };
  languageCall = call;
  return result.then((isApplied) => {
    if (isApplied) appliedLanguage = code;
    if (languageCall === call) languageCall = undefined;
    return isApplied;
  });
}

/** The tick of a wheel picker. */
export function playPickerSelectionSound(): void {
  void tell((widgets) => widgets.playPickerSelectionSound?.());
}

/** Ends the live status that earlier versions of the app may have left on the phone. */
export const clearLegacyLiveActivity = () =>
  tell((widgets) => (widgets.clearLegacyLiveActivity ?? widgets.endLiveActivity)?.call(widgets));
