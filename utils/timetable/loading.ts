import { scheduleApi, type TableConfig } from '@/api/schedule';
import { tokenManager, type RequestError, type RequestOptions } from '@/utils/http/request';
import { saved } from '@/utils/http/saved';
import {
  chooseTimeNodes,
  keepTimetable,
  mergeTableSettings,
  toTableMeta,
  type LocalTableSettings,
  type TableMeta,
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
export async function findOrCreateCurrentTableId(options?: RequestOptions): Promise<string | null> {
  const known = await findCurrentTableId();
  if (known || !(await tokenManager.getToken())) return known;
  const id = getId(await scheduleApi.getOrCreateDefaultTable(options));
  if (!id) return null;
  await Promise.all([stored.currentTableId.set(id), stored.defaultTableId.set(id)]);
  return id;
}

interface LoadedTimetable {
  timetable: Timetable;
  /** What the table's settings on this phone take over from the server. */
  received: LocalTableSettings;
}

/**
 * Fetches a table and joins its records for the screens; `null` when the server has no such table. After an edit on
 * this phone, the table's details and settings kept here win over the server's.
 */
export async function fetchTimetable(
  tableId: string,
  { keepLocalDetails = false, ...options }: RequestOptions & { keepLocalDetails?: boolean } = {},
): Promise<LoadedTimetable | null> {
  await sendUnsentSettings(tableId, { silent: true }).catch(async (error) => {
    if (isRefusal(error)) await stored.unsentSettings(tableId).remove();
  });
  const { data } = await scheduleApi.getFullSchedule(tableId, options);
  if (!data?.table) return null;

  const [settings, copy, details, unsent] = await Promise.all([
    stored.tableSettings(tableId).get(),
    stored.timetable(tableId).get(),
    keepLocalDetails ? stored.tableMeta(tableId).get() : null,
    stored.unsentSettings(tableId).get(),
  ]);
  const { config } = data;
  const { timeNodes: localTimeNodes, ...local } = settings ?? {};
  const { timeNodes: unsentTimeNodes, ...unsentDisplay } = unsent ?? {};
  const timeNodes = unsentTimeNodes ?? config?.timeNodes;
  const { tableName, semester, startDate, weekStartsOn, maxWeek } = details ?? {};
  const fromServer = toTableMeta(data.table);
  const meta: TableMeta = {
    ...fromServer,
    tableName: tableName || fromServer.tableName,
    semester: semester || fromServer.semester,
    startDate: startDate || fromServer.startDate,
    weekStartsOn: weekStartsOn ?? fromServer.weekStartsOn,
    maxWeek: maxWeek || fromServer.maxWeek,
  };
  const display = normalizeUserSettings(
    keepLocalDetails ? local : withValues({ ...pickDisplaySettings(config ?? {}), note: config?.note, ...unsentDisplay }),
  );
  return {
    timetable: {
      tableId: meta.tableId || tableId,
      scheduleConfig: { ...display, ...meta },
      courses: toCourseEntries(data, meta),
      timeNodes: chooseTimeNodes(timeNodes, copy?.timeNodes, localTimeNodes),
    },
    received: {
      ...(config && !keepLocalDetails && display),
      ...(timeNodes?.length && { timeNodes }),
    },
  };
}

/** Keeps a table on this phone as the server gave it. */
export async function keepLoadedTimetable({ timetable, received }: LoadedTimetable): Promise<void> {
  await mergeTableSettings(timetable.tableId, received);
  await keepTimetable(timetable);
}

/**
 * Saves settings on this phone, then on the server. When the server can't take them now, the failure is raised, and
 * they are sent with the next load of the table.
 */
export async function saveTableSettings(
  tableId: string,
  fields: TableConfig,
  options?: RequestOptions,
): Promise<void> {
  await mergeTableSettings(tableId, fields);
  await stored.unsentSettings(tableId).update((unsent) => ({ ...unsent, ...fields }));
  if (await tokenManager.getToken()) await sendUnsentSettings(tableId, options);
}

async function sendUnsentSettings(tableId: string, options?: RequestOptions): Promise<void> {
  const unsent = await stored.unsentSettings(tableId).get();
  if (!unsent || Object.keys(unsent).length === 0) return;
  await saved(scheduleApi.updateConfig(tableId, unsent, options));
  // A setting changed again in the meantime still waits.
  await stored
    .unsentSettings(tableId)
    .update((waiting) => pickFields(waiting ?? {}, (value, key) => !isSame(value, unsent[key])));
}

/** The server won't ever take it; other failures pass. */
function isRefusal(error: unknown): boolean {
  const { response } = error as Partial<RequestError>;
  const status = response?.status ?? 400;
  return !!response && status < 500 && status !== 401 && status !== 429;
}

const isSame = (a: unknown, b: unknown) => JSON.stringify(a) === JSON.stringify(b);

const pickFields = <Fields extends object>(
  fields: Fields,
  isPicked: (value: unknown, key: keyof Fields) => boolean,
): Partial<Fields> =>
  Object.fromEntries(
    Object.entries(fields).filter(([key, value]) => isPicked(value, key as keyof Fields)),
  ) as Partial<Fields>;

const withValues = <Fields extends object>(fields: Fields) => pickFields(fields, (value) => value != null);
