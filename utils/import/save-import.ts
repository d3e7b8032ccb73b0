import { getTableList, scheduleApi, type TableConfig } from '@/api/schedule';
import { createOnce, savedOrFound } from '@/utils/http/lost-answer';
import { tokenManager } from '@/utils/http/request';
import { saved } from '@/utils/http/saved';
import type { LocalTableSettings, TableDetails } from '@/utils/schedule-storage';
import { stored } from '@/utils/storage/stored';
import { putFirstIfFree } from '@/utils/timetable/default-table';
import {
  getOtherWeekCourseCompatibilitySettings,
  pickDisplaySettings,
  resolveOtherWeekCourseDisplayMode,
} from '@/utils/timetable/display-settings';
import { loadTimetable } from '@/utils/timetable/loading';
import { getId } from '@/utils/timetable/rows';
import { saveSettings, settleSettings } from '@/utils/timetable/unsent';
import { weekendWith } from '@/utils/timetable/weekend';
import { settleImport, type OverwriteTarget, type Preview } from './preview';
import { nameOfImport, type ImportSaveType } from './preview-payload';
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

/**
 * The target keeps its settings, but for its period times where it has none or a template is chosen. What the import has to
 * say, as of a course without a time, stands below the student's own note.
 */
function changesOfTarget(timetable: StandardImport, target: TableConfig, hasTemplate: boolean): TableConfig {
  const { scheduleConfig, timeNodes } = timetable;
  const { note, showTableNote } = scheduleConfig ?? {};
  const own = target.note ?? '';
  const news = note?.split('\n').filter((line) => !own.includes(line));
  return {
    ...daysWithClasses(timetable),
    ...(news?.length && {
      note: [own, ...news].filter(Boolean).join('\n'),
      ...(typeof showTableNote === 'boolean' && { showTableNote }),
    }),
    ...((hasTemplate || !target.timeNodes?.length) && { timeNodes: timeNodes ?? [] }),
  };
}

/**
 * Saves the import on the server and makes its table the one shown; answers with the number of courses. It goes on when
 * its screen is left.
 */
export async function saveImport(preview: Preview, saveType: ImportSaveType, once = createOnce()): Promise<number> {
  const { target, template } = preview;
  const { timetable } = settleImport(preview);
  const name = nameOfImport(preview.fields);
  const fields = { ...preview.fields, tableName: target ? preview.fields.tableName.trim() : name };
  const shown = target ? null : await readShownSettings();
  const settings = settingsOfNewTable(shown, timetable, fields);
  const changes = changesOfTarget(timetable, target?.at === 'loaded' ? target.config : {}, template !== undefined);
  const courseData = { ...timetable, scheduleConfig: settings };
  const token = await tokenManager.getToken();

  const create = () =>
    saveType === 'parse'
      ? scheduleApi.saveParseResult(courseData, name, { mode: 'create' })
      : scheduleApi.importAsNewTable({
          tableName: name,
          scheduleConfig: settings,
          courseList: coursesOf(timetable),
          courseSchedules: meetingsOf(timetable),
        });
  let tableId = target?.id;
  const answer = target
    ? await savedOrFound(
        scheduleApi.saveParseResult(courseData, name, {
          mode: 'overwrite',
          targetTableId: target.id,
          tableUpdates: fields,
          configUpdates: changes,
        }),
        () => findReplaced(target),
      )
    : await once({
        // With other words or periods it is another table. The school's times may come after a first try, and are sent below.
        place: JSON.stringify([fields, preview.removal]),
        write: create,
        list: getTableList,
        idOf: getId,
        isIt: (table) => table.tableName === name && !!(tableId = getId(table)),
      });
  tableId = answer?.data?.tableId ?? tableId;

  // Whoever has signed out meanwhile leaves nothing on this phone.
  if (tableId && (await tokenManager.getToken()) === token) {
    const local = target?.at === 'loaded' ? { ...target.config, ...changes, ...fields } : settings;
    await showTable(String(tableId), fields, local, !target).catch((error) =>
      console.warn('The imported table couldn’t be kept on this phone:', error),
    );
  }
  return answer?.data?.coursesCount ?? coursesOf(timetable).length;
}

/** Every course of an import is a new record: where none of the old ones is left, it has arrived. */
async function findReplaced(target: OverwriteTarget): Promise<{ data?: undefined } | undefined> {
  const before = target.at === 'loaded' ? target.courses.map(getId) : [];
  const { courses } = (await saved(scheduleApi.getFullSchedule(target.id))).data;
  return courses.length > 0 && !courses.some((course) => before.includes(getId(course))) ? {} : undefined;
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
  await settleSettings(tableId, async () => settings);
  await stored.tableMeta(tableId).set({ ...fields, timestamp: Date.now() });
  await stored.timetable(tableId).remove();
  await stored.scheduleTableList.remove();
  await stored.currentTableId.set(tableId);
  // Where nobody has chosen, the server reminds of the default table alone, and that one may be empty.
  const isChosen = !isNew && settings.enablePushReminder != null;
  if (!isChosen) await saveSettings(tableId, { ...(isNew && pickConfigSyncData(settings)), enablePushReminder: true });
  void putFirstIfFree(tableId);
  // The line may break before the student turns to the timetable.
  void loadTimetable(tableId).catch((error) => console.warn('The imported classes aren’t on this phone yet:', error));
}
