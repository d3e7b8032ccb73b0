import { tokenManager } from '@/utils/http/request';
import { readTimetable } from '@/utils/schedule-storage';
import { createRuns } from '@/utils/shell/runs';
import { currentTable } from '@/utils/timetable/current-table';
import { loadScheduleFromServer } from '@/utils/timetable/current-table-loading';
import { loadTimetable } from '@/utils/timetable/loading';
import { askForTables } from '@/utils/timetable/table-list';
import { toBundle } from '@/utils/timetable-widget';
import { changeSources, home, type SourceTable } from './home';
import { CURRENT_TABLE_SOURCE_ID, resolveSourceIds, withoutSource } from './sources';

/** The newest load of each table. */
const loads = new Map<string, ReturnType<typeof createRuns>>();

/** The chosen tables beside the current one. */
function getSourceIds(): string[] {
  const { todayScheduleTableIds, timelineTableIds } = home.get().sources;
  const ids = resolveSourceIds([...todayScheduleTableIds, ...timelineTableIds], currentTable.get().tableId);
  return ids.filter((id) => id !== CURRENT_TABLE_SOURCE_ID);
}

const showTable = (tableId: string, table: SourceTable) =>
  home.set({ sourceTables: { ...home.get().sourceTables, [tableId]: table } });

/** Loads the chosen tables that aren't there yet, and lets go of those no longer chosen. */
export function completeSourceTables() {
  const ids = getSourceIds();
  const { sourceTables } = home.get();
  const missing = ids.filter((id) => !sourceTables[id]);
  if (missing.length === 0 && Object.keys(sourceTables).length === ids.length) return;
  // From here on they count as there, so that nobody loads them a second time.
  home.set({ sourceTables: Object.fromEntries(ids.map((id) => [id, sourceTables[id] ?? {}])) });
  missing.forEach((id) => void loadSourceTable(id));
}

export const reloadSourceTables = () => Promise.all(getSourceIds().map(loadSourceTable));

/** Shows another table of the account: first the phone's own copy, then what the server says. */
async function loadSourceTable(tableId: string): Promise<void> {
  const runs = loads.get(tableId) ?? createRuns();
  loads.set(tableId, runs);
  const run = runs.start();
  const isWanted = () => run.isCurrent() && !!home.get().sourceTables[tableId];
  try {
    const copy = await readTimetable(tableId);
    if (!isWanted()) return;
    // This try is waited for; what came of the last one is no longer true.
    showTable(tableId, { bundle: copy ? toBundle(copy) : home.get().sourceTables[tableId].bundle });
    if (!(await tokenManager.getToken())) return;
    const timetable = await loadTimetable(tableId, { isWanted });
    if (!isWanted()) return;
    if (timetable) showTable(tableId, { bundle: toBundle(timetable) });
    else changeSources(withoutSource(home.get().sources, tableId, currentTable.get().tableId));
  } catch (error) {
    if (!isWanted()) return;
    console.warn('A further timetable of Home could not be loaded:', error);
    showTable(tableId, { ...home.get().sourceTables[tableId], isUnreachable: true });
  }
}

/** Pulled down, the page loads all that it shows anew. */
export async function refreshHome() {
  home.set({ pulls: home.get().pulls + 1 });
  // A card without classes says itself why there are none.
  const isAsked = currentTable.get().isKnown;
  await Promise.all([loadScheduleFromServer({ isAsked }), reloadSourceTables()]);
}

/** The account's tables, to choose from. */
export async function loadHomeTableList() {
  try {
    const session = await tokenManager.getToken();
    const tableList = session ? await askForTables() : [];
    // Whoever has signed in since then has tables of their own.
    if ((await tokenManager.getToken()) === session) home.set({ tableList });
  } catch (error) {
    console.warn('The timetables to choose from could not be loaded:', error);
  }
}
