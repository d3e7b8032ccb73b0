import { scheduleApi, type TableConfig } from '@/api/schedule';
import { translate } from '@/i18n/lookup';
import { Alert } from '@/utils/dialogs';
import { tokenManager } from '@/utils/http/request';
import { getRequestErrorMessage, isRefusal, type ApiResponse, type RequestError } from '@/utils/http/request-error';
import { saved } from '@/utils/http/saved';
import { currentStudent, isSignedOut } from '@/utils/http/session';
import {
  changeTableSettings,
  markTimetableChanged,
  noteChange,
  pickTableDetails,
  readUnsent,
  renameTable,
  type LocalTableSettings,
} from '@/utils/schedule-storage';
import { createStore } from '@/utils/shell/store';
import { inTurn } from '@/utils/storage/slot';
import { stored } from '@/utils/storage/stored';

/*
 * Everything that a student changes of a table goes through here: its name and calendar, its look, note, class periods and
 * reminders. What the server hasn't taken yet waits field by field and lies over whatever it answers, until it is sent.
 */

/** Whoever has pressed "Save" waits so long for an answer. */
const PATIENCE = 15_000;
const CALL = { timeout: PATIENCE } as const;

/** A save whose student still waits, and what became of it. */
interface Save {
  tableId: string;
  fields: LocalTableSettings;
  failure?: unknown;
}

const saves = new Set<Save>();

export const unsent = createStore<{
  /** The table that was changed last on this phone, as a record of its own for each change. */
  changed?: { tableId: string };
  /** Notes that the server has refused. The Schedule tab opens them again. */
  refusedNotes: readonly RefusedNote[];
}>({ refusedNotes: [] });

export interface RefusedNote {
  tableId: string;
  typed: Pick<LocalTableSettings, 'note' | 'showTableNote'>;
}

/** For what is refused when its form isn't open any more: the student reads why, and a text that they wrote isn't lost. */
export function reportRefusal(tableId: string, fields: LocalTableSettings, error: unknown) {
  const isGone = (error as Partial<RequestError>).response?.status === 404;
  const { note, showTableNote } = fields;
  const isOfNote = note !== undefined || showTableNote !== undefined;
  const title = translate(isOfNote ? 'schedule.settings.tableNoteSection' : 'schedule.settingsTitle');
  // A deleted timetable needs no settings any more.
  if (isGone) return void (note && Alert.alert(title, translate('schedule.settings.tableNoteLost', { note })));
  const reopen = () =>
    isOfNote && unsent.set({ refusedNotes: [...unsent.get().refusedNotes, { tableId, typed: { note, showTableNote } }] });
  const reason = getRequestErrorMessage(error, translate('schedule.settings.saveFailed'));
  Alert.alert(title, reason, [{ onPress: reopen }], { onDismiss: reopen });
}

/**
 * Saves what a student has changed of a table: only those fields. It holds at once on this phone. True when the server has it,
 * false while it waits to be sent. A refusal is thrown and taken back here, and so is the end of the session, after which the
 * same student's changes still arrive.
 */
export async function saveSettings(tableId: string, fields: LocalTableSettings): Promise<boolean> {
  if (Object.keys(fields).length === 0) return true;
  const save: Save = { tableId, fields };
  saves.add(save);
  let patience: ReturnType<typeof setTimeout> | undefined;
  try {
    await keep(tableId, fields);
    const isAnswered = await Promise.race([
      send(tableId).then(() => true),
      new Promise<false>((giveUp) => (patience = setTimeout(giveUp, PATIENCE, false))),
    ]);
    if (isRefusal(save.failure) || isSignedOut(save.failure)) throw save.failure;
    return isAnswered && !save.failure;
  } finally {
    clearTimeout(patience);
    saves.delete(save);
  }
}

async function keep(tableId: string, fields: LocalTableSettings) {
  const student = await currentStudent();
  await stored.unsent.update((waiting) => ({
    student,
    tables: { ...waiting?.tables, [tableId]: { ...waiting?.tables[tableId], ...fields } },
  }));
  await renameTable(tableId, fields.tableName);
  await announce(tableId);
}

async function announce(tableId: string) {
  await markTimetableChanged();
  unsent.set({ changed: { tableId } });
}

let sending: Promise<unknown> | undefined;

/** Sends all that waits, of whatever table. Never fails; true when nothing is left. */
export async function sendUnsent(): Promise<boolean> {
  const { tables = {} } = (await stored.unsent.get()) ?? {};
  if (Object.keys(tables).length === 0) return true;
  if (!(await tokenManager.getToken())) return false;
  sending ??= Promise.all(Object.keys(tables).map(send)).finally(() => (sending = undefined));
  await sending;
  return Object.keys((await stored.unsent.get())?.tables ?? {}).length === 0;
}

/** One after another, so that an older setting never arrives after a newer one. */
const send = (tableId: string): Promise<void> =>
  inTurn(`send ${tableId}`, async () => {
    const waiting = await readUnsent(tableId);
    const details = pickTableDetails(waiting);
    const settings: TableConfig = pickFields(waiting, (_, key) => !(key in details));
    await Promise.all([
      sendFields(tableId, details, () => scheduleApi.updateTable(tableId, details, CALL)),
      sendFields(tableId, settings, () => scheduleApi.updateConfig(tableId, forServer(settings), CALL)),
    ]);
  });

/** How much shines through a background is a matter of each phone. */
const forServer = (settings: TableConfig): TableConfig =>
  settings.tableBackgroundAlpha === undefined ? settings : { ...settings, tableBackgroundAlpha: 1 };

async function sendFields(tableId: string, fields: LocalTableSettings, call: () => Promise<ApiResponse>): Promise<void> {
  if (Object.keys(fields).length === 0) return;
  const session = await tokenManager.getToken();
  const isOver = async () => (await tokenManager.getToken()) !== session;
  try {
    await saved(call());
    // Whoever has signed in since then finds nothing of it.
    if (await isOver()) return;
    await changeTableSettings(tableId, fields);
    await forget(tableId, fields);
  } catch (error) {
    const waiting = [...saves].filter((save) => save.tableId === tableId && Object.keys(save.fields).some((key) => key in fields));
    waiting.forEach((save) => (save.failure = isRefusal(save.failure) ? save.failure : error));
    if (!isRefusal(error) || isSignedOut(error) || (await isOver())) return;
    await forget(tableId, fields);
    // An answer on its way was to lie below these fields.
    noteChange(tableId);
    await announce(tableId);
    if (waiting.length === 0) reportRefusal(tableId, fields, error);
  }
}

/** A field changed again in the meantime still waits. */
const forget = (tableId: string, sent: LocalTableSettings) => drop(tableId, (value, key) => isSame(value, sent[key]));

/** The server has got these fields in another way, by an import or a skin; older ones that still wait would undo that. */
export async function settleSettings(tableId: string, fields: LocalTableSettings): Promise<void> {
  await changeTableSettings(tableId, fields);
  await drop(tableId, (_, key) => key in fields);
}

async function drop(tableId: string, isDone: (value: unknown, key: keyof LocalTableSettings) => boolean) {
  if (!(await stored.unsent.get())?.tables[tableId]) return;
  await stored.unsent.update((waiting) => {
    const { [tableId]: fields = {}, ...tables } = waiting?.tables ?? {};
    const left = pickFields(fields, (value, key) => !isDone(value, key));
    return { student: waiting?.student ?? '', tables: { ...tables, ...(Object.keys(left).length > 0 && { [tableId]: left }) } };
  });
}

const isSame = (a: unknown, b: unknown) => JSON.stringify(a) === JSON.stringify(b);

const pickFields = <Fields extends object>(
  fields: Fields,
  isPicked: (value: unknown, key: keyof Fields) => boolean,
): Partial<Fields> =>
  Object.fromEntries(Object.entries(fields).filter(([key, value]) => isPicked(value, key as keyof Fields))) as Partial<Fields>;
