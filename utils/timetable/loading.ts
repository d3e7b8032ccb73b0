import { getTableList, scheduleApi, type FullSchedule } from '@/api/schedule';
import { translate } from '@/i18n/lookup';
import { PATIENCE } from '@/utils/http/config';
import { RequestError, tokenManager, type RequestOptions } from '@/utils/http/request';
import { saved } from '@/utils/http/saved';
import {
  askAbout,
  forgetTimetable,
  keepTimetable,
  pickTableDetails,
  readTimetable,
  readUnsent,
  resolveTimeNodes,
  toTableMeta,
  withUnsent,
  type Timetable,
} from '@/utils/schedule-storage';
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
export async function findOrCreateCurrentTableId(): Promise<string | null> {
  const [known, session] = await Promise.all([findCurrentTableId(), tokenManager.getToken()]);
  if (known || !session) return known;
  const id = getId(await scheduleApi.getOrCreateDefaultTable());
  // Whoever has signed in since then has tables of their own.
  if (!id || (await tokenManager.getToken()) !== session) return null;
  await stored.defaultTableId.set(id);
  // Another one may have been imported or chosen meanwhile.
  return findCurrentTableId();
}

export interface LoadOptions extends RequestOptions {
  /** False once nobody waits for the answer any more; it isn't kept then. */
  isWanted?: () => boolean;
}

/**
 * Fetches a table, joins its records for the screens and keeps it on this phone; `null` when the server has no such
 * table any more. What still waits for the server lies over its answer. When the table was changed while that was on its
 * way, the server is asked once more.
 */
export async function loadTimetable(tableId: string, options: LoadOptions = {}): Promise<Timetable | null> {
  const { isWanted = () => true, ...call } = options;
  const question = askAbout(tableId);
  const answer = await askForTable(tableId, call);
  const unsent = pickTableDetails(await readUnsent(tableId));
  const timeNodes = await resolveTimeNodes(answer?.config?.timeNodes);
  if (question.isOver() || !isWanted()) throw new Error('Nobody waits for this timetable any more.');
  if (!question.isUpToDate()) return loadTimetable(tableId, options);
  if (!answer) {
    await forgetTimetable(tableId);
    return null;
  }

  const { config } = answer;
  const meta = toTableMeta(answer.table);
  const display = normalizeUserSettings(withValues({ ...pickDisplaySettings(config ?? {}), note: config?.note }));
  const timetable: Timetable = {
    tableId: meta.tableId || tableId,
    scheduleConfig: { ...display, ...meta },
    courses: toCourseEntries(answer, { ...meta, ...unsent }),
    timeNodes,
  };
  question.settle();
  await Promise.all([
    keepTimetable(timetable),
    stored.tableSettings(tableId).update((known) => ({
      ...known,
      ...(config && display),
      ...(config?.timeNodes?.length && { timeNodes: config.timeNodes }),
    })),
  ]);
  return withUnsent(timetable);
}

/** As this phone knows the table, or else the server. */
export const findTimetable = async (tableId: string, options?: LoadOptions): Promise<Timetable | null> =>
  (await readTimetable(tableId)) ?? (await loadTimetable(tableId, options));

/** The same the other way round: what this phone knows of a table that it doesn't show may be weeks old. */
export async function findNewestTimetable(tableId: string): Promise<Timetable | null> {
  try {
    return await loadTimetable(tableId, { timeout: PATIENCE });
  } catch (error) {
    const copy = await readTimetable(tableId);
    if (!copy) throw error;
    return copy;
  }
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

export const withValues = <Fields extends object>(fields: Fields): Partial<Fields> =>
  Object.fromEntries(Object.entries(fields).filter(([, value]) => value != null)) as Partial<Fields>;
