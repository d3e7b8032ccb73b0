import { translate } from '@/i18n/lookup';
import type { TextKey } from '@/i18n/texts';
import { ensureSignedIn } from '@/utils/account/access';
import { uploadBackgrounds, withSeenHeader, type PendingBackgrounds } from '@/utils/appearance/table-settings';
import { Alert, confirm, toastError, toastSuccess } from '@/utils/dialogs';
import { pickBackground } from '@/utils/editing/pick-background';
import { tokenManager } from '@/utils/http/request';
import { changesOf } from '@/utils/shell/changes-of';
import { askAboutChanges, isChanged } from '@/utils/shell/leave-question';
import { createStore } from '@/utils/shell/store';
import { tellFailure } from '@/utils/shell/tell-failure';
import { isClockTime } from '@/utils/timetable/breaks';
import { currentTable } from '@/utils/timetable/current-table';
import {
  DEFAULT_SCHEDULE_DISPLAY_SETTINGS,
  normalizeUserSettings,
  pickDisplaySettings,
  type UserSettings,
} from '@/utils/timetable/display-settings';
import { saveSettings } from '@/utils/timetable/unsent';
import { ensureTableKnown } from './access';
import { schedule } from './state';

interface DisplayEdit {
  /** The table whose look is being changed. */
  tableId?: string;
  /** The settings that the student began with. */
  before?: UserSettings;
  /** Then all of them are sent: what looks usual here may have been changed on another device. */
  isReset?: boolean;
  /** Backgrounds of this phone. They are uploaded when the student saves. */
  pending: PendingBackgrounds;
  isSaving: boolean;
}

/** What goes with the settings that a student tries out; the timetable shows `draft` of its own state meanwhile. */
export const displayEdit = createStore<DisplayEdit>({ pending: {}, isSaving: false });

// What was tried out on one table isn't meant for another. While its student signs in again there is none.
currentTable.subscribe(() => {
  const { tableId } = currentTable.get();
  if (schedule.get().draft && tableId && displayEdit.get().tableId !== tableId) close();
});

export async function openDisplaySettings() {
  if (schedule.get().draft || !(await ensureTableKnown())) return;
  const { tableId, settings } = currentTable.get();
  const draft = withHeaderColor(normalizeUserSettings(settings));
  displayEdit.set({ tableId, before: draft, isReset: false, pending: {}, isSaving: false });
  schedule.set({ draft });
}

export function changeDisplayDraft(changes: Partial<UserSettings>) {
  const { draft } = schedule.get();
  const isNew = Object.entries(changes).some(([key, value]) => draft?.[key as keyof UserSettings] !== value);
  if (draft) schedule.set({ draft: isNew ? { ...draft, ...changes } : draft, preview: undefined });
}

/** The timetable shows them until `changeDisplayDraft` is told where the finger has stopped. */
export function previewDisplayDraft(changes: Partial<UserSettings>) {
  const { draft } = schedule.get();
  if (draft) schedule.set({ preview: { ...draft, ...changes } });
}

/** The timetable shows it at once; it is uploaded when the student saves. */
export async function changeBackground(type: keyof PendingBackgrounds) {
  const media = await pickBackground(type);
  if (!media || !schedule.get().draft) return;
  displayEdit.set({ pending: { ...displayEdit.get().pending, [type]: media } });
  changeDisplayDraft({
    tableBackgroundType: type,
    [type === 'image' ? 'tableBackgroundImage' : 'tableBackgroundVideo']: media.uri,
  });
}

export async function resetDisplaySettings() {
  const isMeant = await confirm({
    title: translate('schedule.settings.resetDisplaySettingsTitle'),
    message: translate('schedule.settings.resetDisplaySettingsMessage'),
    confirmText: translate('schedule.resetToDefault'),
    destructive: true,
  });
  if (!isMeant) return;
  displayEdit.set({ pending: {}, isReset: true });
  changeDisplayDraft(DEFAULT_SCHEDULE_DISPLAY_SETTINGS);
}

/** Whether the display settings are closed; the student is asked before changes are lost. */
export async function leaveDisplaySettings(): Promise<boolean> {
  const { before, pending, isSaving } = displayEdit.get();
  const { draft } = schedule.get();
  if (!draft) return true;
  if (isSaving) return false;
  if (!isChanged({}, pending) && !isChanged(pickDisplaySettings(before ?? normalizeUserSettings()), pickDisplaySettings(draft))) {
    close();
    return true;
  }
  const answer = await askAboutChanges('schedule.settings.unsavedDisplaySettingsMessage');
  if (answer === 'save') await saveDisplaySettings();
  if (answer === 'discard') close();
  return !schedule.get().draft;
}

export const requestCloseDisplaySettings = () => void leaveDisplaySettings();

function close() {
  displayEdit.set({ before: undefined, pending: {} });
  schedule.set({ draft: undefined, preview: undefined });
}

/** Without a connection the settings hold on this phone, and the server gets them with the next load of the table. */
export async function saveDisplaySettings(): Promise<void> {
  const { draft } = schedule.get();
  const { tableId } = currentTable.get();
  const { before = {}, isReset, pending, isSaving } = displayEdit.get();
  if (!draft || isSaving) return;
  const { showMorningStudy, morningStudyStartTime, morningStudyEndTime } = draft;
  if (showMorningStudy && !(isClockTime(morningStudyStartTime) && isClockTime(morningStudyEndTime))) {
    return warn('schedule.settings.morningStudyTimeInvalid');
  }
  if (!tableId) return void ((await ensureSignedIn()) && toastError(translate('schedule.tableIdNotFound')));

  displayEdit.set({ isSaving: true });
  try {
    if (isChanged({}, pending) && !(await tokenManager.getToken())) return warn('profile.loginFirst');
    const settings = { ...withHeaderColor(draft), ...(await uploadBackgrounds(pending)) };
    if (currentTable.get().tableId !== tableId) return;
    // A second try needn't upload them again.
    displayEdit.set({ pending: {} });
    schedule.set({ draft: settings });

    // What wasn't changed here may be newer on the server.
    const changes = changesOf(pickDisplaySettings(isReset ? {} : before), pickDisplaySettings(settings));
    const isSent = await saveSettings(tableId, withSeenHeader(changes, settings));
    close();
    if (isSent) toastSuccess(translate('schedule.settings.saveSuccess'));
    else toastError(translate('schedule.settings.saveError'));
  } catch (error) {
    console.warn('保存显示设置失败:', error);
    tellFailure(error, translate('schedule.settings.saveFailed'));
  } finally {
    displayEdit.set({ isSaving: false });
  }
}

const withHeaderColor = (settings: UserSettings): UserSettings => ({
  ...settings,
  headerTextColor:
    settings.headerTextColor || settings.courseTextColor || DEFAULT_SCHEDULE_DISPLAY_SETTINGS.headerTextColor,
});

const warn = (text: TextKey) => Alert.alert(translate('common.warning'), translate(text));
