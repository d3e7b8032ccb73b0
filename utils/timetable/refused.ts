import { translate } from '@/i18n/lookup';
import type { TextKey } from '@/i18n/texts';
import { Alert } from '@/utils/dialogs';
import { openPeriodTimes } from '@/utils/editing/period-times';
import { getRequestErrorMessage, type RequestError } from '@/utils/http/request-error';
import { DEFAULT_REMINDER_SETTINGS } from '@/utils/notifications/reminder-settings';
import { pickTableDetails, type LocalTableSettings } from '@/utils/schedule-storage';
import { reopenForm } from '@/utils/shell/left-forms';
import { createStore } from '@/utils/shell/store';
import { stored, type Refused } from '@/utils/storage/stored';
import { DEFAULT_SCHEDULE_DISPLAY_SETTINGS, pickDisplaySettings } from './display-settings';
import { withValues } from './loading';

/*
 * A table's settings that the server has refused when their form wasn't open any more. The student reads why, and finds in
 * the form what they wrote. Until then it is kept: whoever closes the app before hears of it at the next start.
 */

/** The forms in which a table's settings are changed, and how they are opened with what was refused. */
const FORMS = {
  note: { title: 'schedule.settings.tableNoteSection' },
  table: {
    title: 'schedule.settingsTitle',
    pathname: '/schedule-settings',
    typed: (fields) => ({ details: pickTableDetails(fields), edited: withValues(pickDisplaySettings(fields)) }),
  },
  times: {
    title: 'schedule.settings.timeSettingsTitle',
    pathname: '/time-settings',
    typed: (times) => openPeriodTimes(times, translate('schedule.settings.defaultTimeTable')),
  },
  reminders: {
    title: 'schedule.settings.reminderSettings',
    pathname: '/notification-settings',
    typed: ({ enablePushReminder: isOn, ...moved }, tableId) => ({
      moved,
      movedTables: isOn === undefined ? {} : { [tableId]: isOn },
    }),
  },
} satisfies Record<string, Form>;

interface Form {
  title: TextKey;
  /** Without one it isn't a page: the Schedule tab opens the note. */
  pathname?: string;
  typed?: (fields: LocalTableSettings, tableId: string) => unknown;
}

function formOf(field: string): keyof typeof FORMS {
  if (field === 'note' || field === 'showTableNote') return 'note';
  if (field in DEFAULT_REMINDER_SETTINGS || field === 'enablePushReminder') return 'reminders';
  const isOfTable = field in DEFAULT_SCHEDULE_DISPLAY_SETTINGS || field in pickTableDetails({ [field]: true });
  return isOfTable ? 'table' : 'times';
}

/** The settings by the form in which they are changed. */
export function splitByForm(fields: LocalTableSettings): LocalTableSettings[] {
  const fieldsOf = (form: string) => Object.entries(fields).filter(([field]) => formOf(field) === form);
  return Object.keys(FORMS).map(fieldsOf).filter(({ length }) => length > 0).map(Object.fromEntries);
}

/** Notes whose reason was read. The Schedule tab opens them again. */
export const refusedNotes = createStore<{ waiting: readonly Refused[] }>({ waiting: [] });

/** `fields` are those of one form. */
export async function reportRefusal(tableId: string, fields: LocalTableSettings, error: unknown) {
  const isGone = (error as Partial<RequestError>).response?.status === 404;
  const { note } = fields;
  // A deleted timetable needs no settings any more.
  if (isGone && !note) return;
  const refused = { tableId, fields };
  await changeKept((kept) => [...kept, refused]);
  const form = formOf(Object.keys(fields)[0]);
  function goOn() {
    if (form === 'note' && !isGone) return refusedNotes.set({ waiting: [...refusedNotes.get().waiting, refused] });
    void takeRefused(refused);
    const { pathname, typed }: Form = FORMS[form];
    if (pathname) reopenForm({ pathname, params: { tableId } }, typed?.(fields, tableId));
  }
  const reason = isGone
    ? translate('schedule.settings.tableNoteLost', { note })
    : getRequestErrorMessage(error, translate('schedule.settings.saveFailed'));
  Alert.alert(translate(FORMS[form].title), reason, [{ onPress: goOn }], { onDismiss: goOn });
}

const changeKept = (change: (kept: Refused[]) => Refused[]) =>
  stored.unsent.update((unsent) => ({ student: '', tables: {}, ...unsent, refused: change(unsent?.refused ?? []) }));

/** The student has it back. */
export const takeRefused = (refused: Refused) =>
  changeKept((kept) => kept.filter((one) => JSON.stringify(one) !== JSON.stringify(refused)));

/** For the start of the app: what nobody has read yet waits for the server once more. */
export async function retryRefused() {
  if (!(await stored.unsent.get())?.refused?.length) return;
  await stored.unsent.update((unsent) => {
    const { student = '', tables = {}, refused = [] } = unsent ?? {};
    const retried = { ...tables };
    for (const { tableId, fields } of refused) retried[tableId] = { ...fields, ...retried[tableId] };
    return { ...unsent, student, tables: retried, refused: [] };
  });
}
