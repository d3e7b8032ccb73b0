import { getTableList, scheduleApi, type TableConfig } from '@/api/schedule';
import { translate } from '@/i18n/lookup';
import { tokenManager } from '@/utils/http/request';
import { saved } from '@/utils/http/saved';
import { currentStudent } from '@/utils/http/session';
import type { LocalTableSettings, TableDetails } from '@/utils/schedule-storage';
import { stored } from '@/utils/storage/stored';
import { preferOnlyClasses } from '@/utils/timetable/default-table';
import {
  getOtherWeekCourseCompatibilitySettings,
  pickDisplaySettings,
  resolveOtherWeekCourseDisplayMode,
} from '@/utils/timetable/display-settings';
import { normalizeTableList } from '@/utils/timetable/table-list';
import { saveSettings, settleSettings } from '@/utils/timetable/unsent';
import { weekendWith } from '@/utils/timetable/weekend';
import { settleImport, type Preview } from './preview';
import { nameOfImport, type ImportSaveType } from './preview-payload';
import { holdsExactly } from './same-lessons';
import { coursesOf, meetingsOf, type StandardImport } from './standard-import';

/** Settings that a new table tells the server. */
function pickConfigSyncData(settings: LocalTableSettings): TableConfig {
  const { showCurrentTimeLine: _, ...display } = pickDisplaySettings(settings);
  const hasMode = display.otherWeekCourseDisplayMode !== undefined || typeof display.showOtherWeekCourse === 'boolean';
  return knownOnly({
    ...display,
    note: settings.note,
    timeNodes: settings.timeNodes,
    ...(hasMode && getOtherWeekCourseCompatibilitySettings(resolveOtherWeekCourseDisplayMode(display))),
  });
}

const knownOnly = <Fields extends object>(fields: Fields) =>
  Object.fromEntries(Object.entries(fields).filter(([, value]) => value !== undefined)) as Fields;

const daysWithClasses = (timetable: StandardImport) => weekendWith(meetingsOf(timetable).map(({ day }) => Number(day)));

/** A new table looks like the one shown until now, and has its period times when the import brings none. */
function settingsOfNewTable(
  shown: LocalTableSettings | null,
  timetable: StandardImport,
  fields: TableDetails,
): LocalTableSettings {
  const { scheduleConfig, timeNodes } = timetable;
  const times = [timeNodes, scheduleConfig?.timeNodes, shown?.timeNodes].find((nodes) => nodes?.length) ?? undefined;
  return knownOnly({
    ...pickDisplaySettings(shown ?? {}),
    ...scheduleConfig,
    ...daysWithClasses(timetable),
    ...fields,
    timeNodes: times,
  });
}

/** The target keeps its settings, but for a note that the import brings and, once a template is chosen, its period times. */
function changesOfTarget(timetable: StandardImport, hasTemplate: boolean): TableConfig {
  const { scheduleConfig, timeNodes } = timetable;
  const { note, showTableNote } = scheduleConfig ?? {};
  return {
    ...daysWithClasses(timetable),
    ...(note && { note, ...(typeof showTableNote === 'boolean' && { showTableNote }) }),
    ...(hasTemplate && { timeNodes: timeNodes ?? [] }),
  };
}

/** A new table whose student hasn't been told of it: its answer got lost, or its screen was left before. */
interface UntoldTable {
  /** Whose import it is, and what was read. */
  content: string;
  /** The tables that were there before it. */
  before: string[];
  /** What each try sent. */
  tries: { tableName: string; timetable: StandardImport }[];
  lastTry: number;
}

let untold: UntoldTable | undefined;

/** Later the same import is meant as another table. */
const ONE_GO = 10 * 60_000;

let saving: Promise<unknown> = Promise.resolve();

/**
 * Saves the import on the server and makes its table the one shown; answers with the number of courses. It goes on when
 * its screen is left, and the next one waits for it. Trying again, also after reading the same page once more, fills
 * the table that an earlier try has made, as long as nobody has changed it.
 */
export function saveImport(preview: Preview, saveType: ImportSaveType): Promise<number> {
  const result = saving.then(async () => {
    const madeId = preview.target ? undefined : await findMadeTable(preview);
    return send(preview, saveType, madeId);
  });
  saving = result.catch(() => {});
  return result;
}

/** The student knows of the table: from now on an import makes another one. */
export function finishImport() {
  untold = undefined;
}

/**
 * The table that an earlier try has made, perhaps without the app hearing of it. It holds exactly what was sent: a table
 * too many can be deleted, but another one of the same name, or one that was added to since, couldn't be brought back.
 */
async function findMadeTable(preview: Preview): Promise<string | undefined> {
  const tables = normalizeTableList(await getTableList(), '-');
  const content = JSON.stringify([await currentStudent(), preview.received]);
  if (untold?.content !== content || Date.now() - untold.lastTry > ONE_GO) {
    untold = { content, before: tables.map(({ id }) => id), tries: [], lastTry: 0 };
  }
  const { before, tries } = untold;
  let made: string | undefined;
  for (const { id, tableName } of tables) {
    const sent = tries.filter((one) => one.tableName === tableName && !before.includes(id));
    if (!sent.length) continue;
    const { data } = await saved(scheduleApi.getFullSchedule(id));
    if (sent.some(({ timetable }) => holdsExactly(data, timetable))) made = id;
  }
  tries.push({ tableName: nameOfImport(preview.fields), timetable: settleImport(preview).timetable });
  untold.lastTry = Date.now();
  return made;
}

async function send(preview: Preview, saveType: ImportSaveType, madeId?: string): Promise<number> {
  const { target, template } = preview;
  const { timetable } = settleImport(preview);
  const name = nameOfImport(preview.fields);
  const fields = { ...preview.fields, tableName: target ? preview.fields.tableName.trim() : name };
  const shown = target ? null : await readShownSettings();
  const settings = settingsOfNewTable(shown, timetable, fields);
  const changes = changesOfTarget(timetable, template !== undefined);
  const courseData = { ...timetable, scheduleConfig: settings };
  const targetId = target?.id ?? madeId;
  const token = await tokenManager.getToken();

  const { success, data } = await saved(
    targetId
      ? scheduleApi.saveParseResult(courseData, name, {
          mode: 'overwrite',
          targetTableId: targetId,
          tableUpdates: fields,
          configUpdates: changes,
        })
      : saveType === 'parse'
        ? scheduleApi.saveParseResult(courseData, name, { mode: 'create' })
        : scheduleApi.importAsNewTable({
            tableName: name,
            scheduleConfig: settings,
            courseList: coursesOf(timetable),
            courseSchedules: meetingsOf(timetable),
          }),
  );
  if (!success) throw new Error(translate('schedule.import.networkError'));

  // Whoever has signed out meanwhile leaves nothing on this phone.
  if (data?.tableId && (await tokenManager.getToken()) === token) {
    const local = target?.at === 'loaded' ? { ...target.config, ...changes, ...fields } : settings;
    await showTable(String(data.tableId), fields, local, !target).catch((error) =>
      console.warn('The imported table couldn’t be kept on this phone:', error),
    );
  }
  return data?.coursesCount ?? 0;
}

async function readShownSettings(): Promise<LocalTableSettings | null> {
  try {
    const tableId = await stored.currentTableId.get();
    return tableId ? await stored.tableSettings(tableId).get() : null;
  } catch (error) {
    console.warn('A new table starts without the settings of the last one:', error);
    return null;
  }
}

async function showTable(tableId: string, fields: TableDetails, settings: LocalTableSettings, isNew: boolean) {
  await settleSettings(tableId, settings);
  await stored.tableMeta(tableId).set({ ...fields, timestamp: Date.now() });
  await stored.timetable(tableId).remove();
  await stored.scheduleTableList.remove();
  await stored.currentTableId.set(tableId);
  // Where nobody has chosen, the server reminds of the default table alone, and that one may be empty.
  const isChosen = !isNew && settings.enablePushReminder != null;
  if (!isChosen) await saveSettings(tableId, { ...(isNew && pickConfigSyncData(settings)), enablePushReminder: true });
  void preferOnlyClasses(tableId);
}
