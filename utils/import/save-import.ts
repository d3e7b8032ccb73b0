import { scheduleApi, type TableConfig } from '@/api/schedule';
import { translate } from '@/i18n/lookup';
import { saved } from '@/utils/http/saved';
import { mergeTableSettings, type LocalTableSettings } from '@/utils/schedule-storage';
import { stored } from '@/utils/storage/stored';
import {
  getOtherWeekCourseCompatibilitySettings,
  pickDisplaySettings,
  resolveOtherWeekCourseDisplayMode,
} from '@/utils/timetable/display-settings';
import { saveTableSettings } from '@/utils/timetable/loading';
import { normalizeTableList } from '@/utils/timetable/table-list';
import { settleImport, type Preview, type TableFields } from './preview';
import type { ImportSaveType } from './preview-payload';
import { coursesOf, meetingsOf, type StandardImport } from './standard-import';

/** Settings that a new table tells the server. */
function pickConfigSyncData(settings: LocalTableSettings): TableConfig {
  const { showCurrentTimeLine: _, ...display } = pickDisplaySettings(settings);
  const hasMode = display.otherWeekCourseDisplayMode !== undefined || typeof display.showOtherWeekCourse === 'boolean';
  return withoutGaps({
    ...display,
    note: settings.note,
    timeNodes: settings.timeNodes,
    ...(hasMode && getOtherWeekCourseCompatibilitySettings(resolveOtherWeekCourseDisplayMode(display))),
  });
}

const withoutGaps = <Fields extends object>(fields: Fields) =>
  Object.fromEntries(Object.entries(fields).filter(([, value]) => value !== undefined)) as Fields;

/** A new table looks like the one shown until now, and has its period times when the import brings none. */
function settingsOfNewTable(
  shown: LocalTableSettings | null,
  { scheduleConfig, timeNodes }: StandardImport,
  fields: TableFields,
): LocalTableSettings {
  const times = [timeNodes, scheduleConfig?.timeNodes, shown?.timeNodes].find((nodes) => nodes?.length) ?? undefined;
  return withoutGaps({ ...pickDisplaySettings(shown ?? {}), ...scheduleConfig, ...fields, timeNodes: times });
}

/** The target keeps its settings; its note and, once a template is chosen, its period times follow the import. */
const changesOfTarget = ({ scheduleConfig, timeNodes }: StandardImport, hasTemplate: boolean): TableConfig => ({
  note: typeof scheduleConfig?.note === 'string' ? scheduleConfig.note : '',
  ...(typeof scheduleConfig?.showTableNote === 'boolean' && { showTableNote: scheduleConfig.showTableNote }),
  ...(hasTemplate && { timeNodes: timeNodes ?? [] }),
});

/** The table that an import without a name gets. */
export const nameOfImport = ({ tableName }: TableFields): string => tableName || translate('schedule.import.title');

/**
 * Saves the import on the server and makes its table the one shown; answers with the number of courses. With the id of
 * a table that an earlier try has made already, that one is filled once more.
 */
export async function saveImport(preview: Preview, saveType: ImportSaveType, madeId?: string) {
  const { fields, target, template } = preview;
  const { timetable } = settleImport(preview);
  const name = nameOfImport(fields);
  const shown = target ? null : await readShownSettings();
  const settings = settingsOfNewTable(shown, timetable, fields);
  const changes = changesOfTarget(timetable, template !== undefined);
  const courseData = { ...timetable, scheduleConfig: settings };
  const targetId = target?.id ?? madeId;

  const { data } = await saved(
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

  const tableId = data?.tableId ? String(data.tableId) : undefined;
  if (tableId) {
    const local = target?.at === 'loaded' ? { ...target.config, ...changes, ...fields } : settings;
    await showTable(tableId, fields, local, !target).catch((error) =>
      console.warn('The imported table couldn’t be kept on this phone:', error),
    );
  }
  return { tableId, coursesCount: data?.coursesCount ?? 0 };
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

/** The student is waiting; settings that don't arrive in time are sent with the next load. */
const SOON = { silent: true, timeout: 10_000 };

async function showTable(tableId: string, fields: TableFields, settings: LocalTableSettings, isNew: boolean) {
  await mergeTableSettings(tableId, settings);
  await stored.tableMeta(tableId).set({ ...fields, timestamp: Date.now() });
  await stored.timetable(tableId).remove();
  await stored.scheduleTableList.remove();
  await stored.currentTableId.set(tableId);
  if (isNew) await saveTableSettings(tableId, pickConfigSyncData(settings), SOON);
}

/** Finds the table of a try whose answer was lost on the way: it bears one of the names and wasn't there before. */
export async function findMadeTable(
  names: readonly string[],
  before: readonly { id: string }[],
): Promise<string | undefined> {
  const { data } = await saved(scheduleApi.getTables(false, { silent: true }));
  const tried = names.map((name) => name.trim());
  return normalizeTableList(data, '-').find(
    ({ id, tableName }) => tried.includes(tableName) && !before.some((known) => known.id === id),
  )?.id;
}
