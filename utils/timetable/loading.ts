import { getTableList, scheduleApi, type FullSchedule, type TableConfig } from '@/api/schedule';
import { translate } from '@/i18n/lookup';
import { RequestError, tokenManager, type RequestOptions } from '@/utils/http/request';
import { isRefusal, type ApiResponse } from '@/utils/http/request-error';
import { saved } from '@/utils/http/saved';
import {
  askAbout,
  changeTableSettings,
  chooseTimeNodes,
  forgetTimetable,
  keepTimetable,
  noteChange,
  pickTableDetails,
  toTableMeta,
  type LocalTableSettings,
  type TableMeta,
  type Timetable,
} from '@/utils/schedule-storage';
import { inTurn } from '@/utils/storage/slot';
import { stored } from '@/utils/storage/stored';
import { normalizeUserSettings, pickDisplaySettings } from './display-settings';
import { getId, toCourseEntries } from './rows';

/** The table a student looks at, else the account's default one, which then is the one looked at. */
export async function findCurrentTableId(): Promise<string | null> {
  const current = await stored.currentTableId.get();
  if (current) return current;
  const byDefault = await stored.defaultTableId.get();
  if (byDefault) await stored.currentTableId.set(byDefault);
  return byDefault;
}

/** As above; a signed-in student without any table gets one. */
export async function findOrCreateCurrentTableId(options?: RequestOptions): Promise<string | null> {
  const [known, session] = await Promise.all([findCurrentTableId(), tokenManager.getToken()]);
  if (known || !session) return known;
  const id = getId(await scheduleApi.getOrCreateDefaultTable(options));
  // Whoever has signed in since then has tables of their own.
  if (!id || (await tokenManager.getToken()) !== session) return null;
  await Promise.all([stored.currentTableId.set(id), stored.defaultTableId.set(id)]);
  return id;
}

export interface LoadOptions extends RequestOptions {
  /** After an edit on this phone: the table's details and settings kept here win over the server's. */
  keepLocalDetails?: boolean;
  /** False once nobody waits for the answer any more; it isn't kept then. */
  isWanted?: () => boolean;
}

/**
 * Fetches a table, joins its records for the screens and keeps it on this phone; `null` when the server has no such
 * table any more. When the table was changed while the answer was on its way, the server is asked once more.
 */
export async function loadTimetable(tableId: string, options: LoadOptions = {}): Promise<Timetable | null> {
  const { keepLocalDetails = false, isWanted = () => true, ...call } = options;
  const question = askAbout(tableId);
  // What still waits for the server lies over its answer, so that both can be asked for at once.
  const unsent = await stored.unsentSettings(tableId).get();
  const [answer] = await Promise.all([
    askForTable(tableId, call),
    sendUnsentSettings(tableId, { silent: 'failures' }).catch(() => {}),
  ]);
  const [settings, copy, details] = await Promise.all([
    stored.tableSettings(tableId).get(),
    stored.timetable(tableId).get(),
    keepLocalDetails ? stored.tableMeta(tableId).get() : null,
  ]);
  if (question.isOver() || !isWanted()) throw new Error('Nobody waits for this timetable any more.');
  if (!question.isUpToDate()) return loadTimetable(tableId, options);
  if (!answer) {
    await forgetTimetable(tableId);
    return null;
  }

  const { config } = answer;
  const { timeNodes: localTimeNodes, ...local } = settings ?? {};
  const { timeNodes: unsentTimeNodes, ...unsentDisplay } = unsent ?? {};
  const timeNodes = unsentTimeNodes ?? config?.timeNodes;
  const { tableName, semester, startDate, weekStartsOn, maxWeek } = details ?? {};
  const fromServer = { ...toTableMeta(answer.table), ...pickTableDetails(unsent ?? {}) };
  const meta: TableMeta = {
    ...fromServer,
    tableName: tableName || fromServer.tableName,
    semester: semester || fromServer.semester,
    startDate: startDate || fromServer.startDate,
    weekStartsOn: weekStartsOn ?? fromServer.weekStartsOn,
    maxWeek: maxWeek || fromServer.maxWeek,
  };
  const display = normalizeUserSettings({
    ...withValues({ ...pickDisplaySettings(config ?? {}), note: config?.note, ...unsentDisplay }),
    ...(keepLocalDetails && local),
  });
  const timetable: Timetable = {
    tableId: meta.tableId || tableId,
    scheduleConfig: { ...display, ...meta },
    courses: toCourseEntries(answer, meta),
    timeNodes: chooseTimeNodes(timeNodes, copy?.timeNodes, localTimeNodes),
  };
  question.settle();
  await Promise.all([
    keepTimetable(timetable),
    stored.tableSettings(tableId).update((known) => ({
      ...known,
      ...(config && !keepLocalDetails && display),
      ...(timeNodes?.length && { timeNodes }),
    })),
  ]);
  return timetable;
}

/** `null` when the table is gone. A refusal doesn't prove that, and a page of the Wi-Fi's even less: the list does. */
async function askForTable(tableId: string, options: RequestOptions): Promise<FullSchedule | null> {
  let failure: unknown;
  try {
    const { data } = await saved(scheduleApi.getFullSchedule(tableId, options));
    if (data?.table) return data;
    failure = new RequestError(translate('server.request.serverErrorRetry'));
  } catch (error) {
    const { status, data } = (error as Partial<RequestError>).response ?? {};
    if (status === 404 && data?.success === false) return null;
    const isRefused = status === 404 || (!status && data?.success === false);
    if (!isRefused) throw error;
    failure = error;
  }
  if (await isListed(tableId, options)) throw failure;
  return null;
}

const isListed = async (tableId: string, options: RequestOptions) =>
  (await getTableList(options)).some((table) => getId(table) === tableId);

/**
 * Saves settings on this phone, then on the server. When the server can't take them now, the failure is raised, and
 * they are sent with the next load of the table.
 */
export async function saveTableSettings(
  tableId: string,
  fields: LocalTableSettings,
  options?: RequestOptions,
): Promise<void> {
  // In this order: a load that begins from now on finds them waiting, an older one is out of date.
  await stored.unsentSettings(tableId).update((unsent) => ({ ...unsent, ...fields }));
  await changeTableSettings(tableId, fields);
  if (await tokenManager.getToken()) await sendUnsentSettings(tableId, options);
}

/** One after another, so that an older setting never arrives after a newer one. */
export const sendUnsentSettings = (tableId: string, options?: RequestOptions): Promise<void> =>
  inTurn(`send ${tableId}`, async () => {
    const unsent = (await stored.unsentSettings(tableId).get()) ?? {};
    const details = pickTableDetails(unsent);
    const settings: TableConfig = pickFields(unsent, (_, key) => !(key in details));
    const results = await Promise.allSettled([
      send(tableId, details, () => scheduleApi.updateTable(tableId, details, options)),
      send(tableId, settings, () => scheduleApi.updateConfig(tableId, forServer(settings), options)),
    ]);
    const failures = results.flatMap((result) => (result.status === 'rejected' ? [result.reason] : []));
    if (failures.length > 0) throw failures.find(isRefusal) ?? failures[0];
  });

/** How much shines through a background is a matter of each phone. */
const forServer = (settings: TableConfig): TableConfig =>
  settings.tableBackgroundAlpha === undefined ? settings : { ...settings, tableBackgroundAlpha: 1 };

async function send(tableId: string, fields: LocalTableSettings, call: () => Promise<ApiResponse>): Promise<void> {
  if (Object.keys(fields).length === 0) return;
  try {
    await saved(call());
  } catch (error) {
    // What the server won't ever take needn't wait for it any longer; after other failures it does.
    if (isRefusal(error)) {
      await forgetSent(tableId, fields);
      // An answer on its way was to lie below these settings.
      noteChange(tableId);
    }
    throw error;
  }
  await forgetSent(tableId, fields);
}

/** A setting changed again in the meantime still waits. */
const forgetSent = (tableId: string, sent: LocalTableSettings) =>
  stored
    .unsentSettings(tableId)
    .update((waiting) => pickFields(waiting ?? {}, (value, key) => !isSame(value, sent[key])));

const isSame = (a: unknown, b: unknown) => JSON.stringify(a) === JSON.stringify(b);

const pickFields = <Fields extends object>(
  fields: Fields,
  isPicked: (value: unknown, key: keyof Fields) => boolean,
): Partial<Fields> =>
  Object.fromEntries(
    Object.entries(fields).filter(([key, value]) => isPicked(value, key as keyof Fields)),
  ) as Partial<Fields>;

export const withValues = <Fields extends object>(fields: Fields): Partial<Fields> => pickFields(fields, (value) => value != null);
