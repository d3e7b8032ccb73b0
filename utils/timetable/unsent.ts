import { scheduleApi, type TableConfig } from '@/api/schedule';
import { translate } from '@/i18n/lookup';
import { Alert } from '@/utils/dialogs';
import { ENV } from '@/utils/http/config';
import { tokenManager } from '@/utils/http/request';
import { getRequestErrorMessage, isRefusal, noReply, type ApiResponse, type RequestError } from '@/utils/http/request-error';
import { saved } from '@/utils/http/saved';
import { currentStudent, isSignedOut } from '@/utils/http/session';
import {
  changeTableSettings,
  markTimetableChanged,
  noteChange,
  pickTableDetails,
  readTimetable,
  readUnsent,
  renameTable,
  type LocalTableSettings,
} from '@/utils/schedule-storage';
import { createStore } from '@/utils/shell/store';
import { inTurn } from '@/utils/storage/slot';
import { stored } from '@/utils/storage/stored';
import { untilMovesAreSent } from './moves';

/*
 * Everything that a student changes of a table goes through here: its name and calendar, its look, note, class periods and
 * reminders. What the server hasn't taken yet waits field by field and lies over whatever it answers, until it is sent.
 */

/** A save whose student still waits, and what became of it. */
interface Save {
  tableId: string;
  fields: LocalTableSettings;
  /** The server has refused them, or the session has ended. */
  failure?: unknown;
}

const saves = new Set<Save>();

/** The table whose settings this phone has changed last. Each change is told, also of the same one. */
export const changedTable = createStore<{ tableId?: string }>({});

/**
 * Saves what a student has changed of a table: only those fields. It holds at once on this phone. True when the server has it,
 * false while it waits to be sent. A refusal is thrown and taken back here, and so is the end of the session, after which the
 * same student's changes still arrive. Without a line, a phone that has no room to keep them throws, too.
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
      new Promise<false>((giveUp) => (patience = setTimeout(giveUp, ENV.timeout, false))),
    ]);
    if (save.failure) throw save.failure;
    const waiting = await readUnsent(tableId);
    const isSent = isAnswered && !Object.keys(fields).some((key) => key in waiting);
    // Neither the server nor a full phone has it: its form stays open.
    if (!isSent && stored.unsent.isHeld()) throw noReply();
    return isSent;
  } finally {
    clearTimeout(patience);
    saves.delete(save);
  }
}

async function keep(tableId: string, fields: LocalTableSettings) {
  const student = await currentStudent();
  await stored.unsent.update((waiting) => ({
    ...waiting,
    student,
    tables: { ...waiting?.tables, [tableId]: { ...waiting?.tables[tableId], ...fields } },
  }));
  await renameTable(tableId, fields.tableName);
  await announce(tableId);
}

async function announce(tableId: string) {
  await markTimetableChanged();
  changedTable.set({ tableId });
}

/** Whether anything still waits on this phone. It goes when its student signs out. */
export async function hasUnsent(): Promise<boolean> {
  const { tables = {}, courses = [] } = (await stored.unsent.get().catch(() => null)) ?? {};
  return courses.length > 0 || Object.keys(tables).length > 0;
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

/** Until then a timetable as the server itself draws it may lack what was changed here. */
export const untilAllIsSent = () => Promise.all([untilMovesAreSent(), sendUnsent()]);

/** What was refused waits until its student has read so: whoever closes the app before hears of it at the next start. */
const unread = new Set<Pick<Save, 'tableId' | 'fields'>>();

/** One after another, so that an older setting never arrives after a newer one. */
const send = (tableId: string): Promise<void> =>
  inTurn(`send ${tableId}`, async () => {
    const told: LocalTableSettings = Object.assign({}, ...[...unread].map((one) => one.tableId === tableId && one.fields));
    const waiting = pickFields(await readUnsent(tableId), (value, key) => !isSame(value, told[key]));
    const details = pickTableDetails(waiting);
    const settings: TableConfig = pickFields(waiting, (_, key) => !(key in details));
    await Promise.all([
      sendFields(tableId, details, (some) => scheduleApi.updateTable(tableId, some)),
      sendFields(tableId, settings, (some) => scheduleApi.updateConfig(tableId, forServer(some))),
    ]);
  });

/** How much shines through a background is a matter of each phone. */
const forServer = (settings: TableConfig): TableConfig =>
  settings.tableBackgroundAlpha === undefined ? settings : { ...settings, tableBackgroundAlpha: 1 };

async function sendFields(
  tableId: string,
  fields: LocalTableSettings,
  call: (fields: LocalTableSettings) => Promise<ApiResponse>,
): Promise<void> {
  if (Object.keys(fields).length === 0) return;
  const session = await tokenManager.getToken();
  const isOver = async () => (await tokenManager.getToken()) !== session;
  try {
    await saved(call(fields));
    // Whoever has signed in since then finds nothing of it.
    if (await isOver()) return;
    await changeTableSettings(tableId, fields);
    await forget(tableId, fields);
  } catch (error) {
    if (!isRefusal(error) && !isSignedOut(error)) return;
    const words = wordsOf(fields);
    const others = pickFields(fields, (_, key) => !(key in words));
    // A student's own words may be refused; that mustn't cost what was changed beside them.
    if (isRefusal(error) && Object.keys(words).length > 0 && Object.keys(others).length > 0 && !(await isOver())) {
      await sendFields(tableId, words, call);
      if (!(await isOver())) await sendFields(tableId, others, call);
      return;
    }
    const waiting = [...saves].filter((save) => save.tableId === tableId && sharesSome(save.fields, fields));
    waiting.forEach((save) => (save.failure = error));
    if (isSignedOut(error) || (await isOver())) return;
    if (waiting.length === 0) return tellRefusal(tableId, fields, error);
    // What had waited beside them goes on doing so.
    await takeBack(tableId, pickFields(fields, (_, key) => waiting.some((save) => key in save.fields)));
  }
}

/** What a student writes themselves. */
const wordsOf = ({ tableName, semester, note }: LocalTableSettings) =>
  pickFields({ tableName, semester, note }, (value) => value !== undefined);

async function takeBack(tableId: string, fields: LocalTableSettings) {
  await forget(tableId, fields);
  if (fields.tableName) await renameTable(tableId, (await readTimetable(tableId))?.scheduleConfig.tableName);
  // An answer on its way was to lie below these fields.
  noteChange(tableId);
  await announce(tableId);
}

/** No form waits for the answer any more: the student reads why, and what they wrote. */
async function tellRefusal(tableId: string, fields: LocalTableSettings, error: unknown) {
  // A deleted timetable needs no settings any more.
  if ((error as Partial<RequestError>).response?.status === 404 && !fields.note) return takeBack(tableId, fields);
  const refused = { tableId, fields };
  unread.add(refused);
  const onRead = () => {
    unread.delete(refused);
    void takeBack(tableId, fields);
  };
  const reason = getRequestErrorMessage(error, translate('schedule.settings.saveFailed'));
  const message = [reason, ...Object.values(wordsOf(fields))].filter(Boolean).join('\n\n');
  Alert.alert(translate('schedule.settingsTitle'), message, [{ onPress: onRead }], { onDismiss: onRead });
}

const sharesSome = (some: LocalTableSettings, others: LocalTableSettings) =>
  Object.entries(some).some(([key, value]) => key in others && isSame(value, others[key as keyof LocalTableSettings]));

/** A field changed again in the meantime still waits. */
const forget = (tableId: string, sent: LocalTableSettings) => drop(tableId, (value, key) => isSame(value, sent[key]));

/**
 * An import or a skin tells the server of settings in another way, and answers with them. Older ones that still wait would
 * undo that; what is changed meanwhile is sent after it.
 */
export const settleSettings = (tableId: string, write: () => Promise<LocalTableSettings>): Promise<void> =>
  inTurn(`send ${tableId}`, async () => {
    const older = await readUnsent(tableId);
    const fields = await write();
    await changeTableSettings(tableId, fields);
    await drop(tableId, (value, key) => key in fields && isSame(value, older[key]));
  });

async function drop(tableId: string, isDone: (value: unknown, key: keyof LocalTableSettings) => boolean) {
  if (!(await stored.unsent.get())?.tables[tableId]) return;
  await stored.unsent.update((waiting) => {
    const { [tableId]: fields = {}, ...tables } = waiting?.tables ?? {};
    const left = pickFields(fields, (value, key) => !isDone(value, key));
    return { student: '', ...waiting, tables: { ...tables, ...(Object.keys(left).length > 0 && { [tableId]: left }) } };
  });
}

const isSame = (a: unknown, b: unknown) => JSON.stringify(a) === JSON.stringify(b);

const pickFields = <Fields extends object>(
  fields: Fields,
  isPicked: (value: unknown, key: keyof Fields) => boolean,
): Partial<Fields> =>
  Object.fromEntries(Object.entries(fields).filter(([key, value]) => isPicked(value, key as keyof Fields))) as Partial<Fields>;
