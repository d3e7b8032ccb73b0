/** Stands for the table that the Schedule tab shows, whichever that is. */
export const CURRENT_TABLE_SOURCE_ID = '__current__';

/** The tables that feed two modules: their ids, or the sign for the current one. */
export interface HomeModuleSourceSettings {
  todayScheduleTableIds: string[];
  timelineTableIds: string[];
}

export type SourcedModule = 'todaySchedule' | 'timeline';

export const SOURCE_LISTS = {
  todaySchedule: 'todayScheduleTableIds',
  timeline: 'timelineTableIds',
} as const satisfies Record<SourcedModule, keyof HomeModuleSourceSettings>;

export const DEFAULT_HOME_MODULE_SOURCE_SETTINGS: HomeModuleSourceSettings = {
  todayScheduleTableIds: [CURRENT_TABLE_SOURCE_ID],
  timelineTableIds: [CURRENT_TABLE_SOURCE_ID],
};

const orCurrent = (ids: string[]): string[] => (ids.length > 0 ? ids : [CURRENT_TABLE_SOURCE_ID]);

/** The stored choice; early versions kept a single table for each module. */
export function mergeHomeModuleSourceSettings(storedText: string | null): HomeModuleSourceSettings {
  let value: Record<string, unknown> | null = null;
  try {
    value = JSON.parse(storedText ?? '') as typeof value;
  } catch {
    // What can't be read counts as nothing chosen.
  }
  const read = (list: keyof HomeModuleSourceSettings, single: string) => {
    const ids: unknown[] = Array.isArray(value?.[list]) ? value[list] : [value?.[single]];
    return orCurrent(ids.filter((id) => typeof id === 'string'));
  };
  return {
    todayScheduleTableIds: read('todayScheduleTableIds', 'todayScheduleTableId'),
    timelineTableIds: read('timelineTableIds', 'timelineTableId'),
  };
}

/** The tables in use: each once, the current one by its sign also where its id was chosen. */
export const resolveSourceIds = (ids: readonly string[], currentTableId: string | undefined): string[] => [
  ...new Set(orCurrent([...ids]).map((id) => (!id || id === currentTableId ? CURRENT_TABLE_SOURCE_ID : id))),
];

/**
 * Alone, the current table is whichever the Schedule tab shows. Among several it is kept by its own id, too: a new term
 * is there at once, and none disappears when the student looks at another one.
 */
function settleSources(ids: readonly string[], currentTableId = CURRENT_TABLE_SOURCE_ID): string[] {
  const isCurrent = (id: string) => id === CURRENT_TABLE_SOURCE_ID || id === currentTableId;
  if (ids.every(isCurrent)) return [CURRENT_TABLE_SOURCE_ID];
  return [...new Set(ids.flatMap((id) => (isCurrent(id) ? [CURRENT_TABLE_SOURCE_ID, currentTableId] : id)))];
}

/** Adds a table to a list or takes it out; a list never stays empty. */
export function toggleSource(ids: readonly string[], tableId: string, currentTableId: string | undefined): string[] {
  // The current one may also have been chosen by its id.
  const isIt = (id: string) => id === tableId || (tableId === CURRENT_TABLE_SOURCE_ID && id === currentTableId);
  return settleSources(ids.some(isIt) ? ids.filter((id) => !isIt(id)) : [...ids, tableId], currentTableId);
}

/** A table that the server no longer has feeds nothing. */
export function withoutSource(
  { todayScheduleTableIds, timelineTableIds }: HomeModuleSourceSettings,
  tableId: string,
  currentTableId: string | undefined,
): HomeModuleSourceSettings {
  const leave = (ids: string[]) =>
    ids.includes(tableId) ? settleSources(ids.filter((id) => id !== tableId), currentTableId) : ids;
  return { todayScheduleTableIds: leave(todayScheduleTableIds), timelineTableIds: leave(timelineTableIds) };
}
