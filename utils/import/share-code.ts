import { scheduleApi } from '@/api/schedule';
import { tokenManager } from '@/utils/http/request';
import { isRefusal } from '@/utils/http/request-error';
import { saved } from '@/utils/http/saved';
import { askForTables } from '@/utils/timetable/table-list';

/** A code that was sent without an answer, and the tables that there were before. */
let unanswered: { what: string; before: string[] } | undefined;

const tableIds = async () => (await askForTables()).map(({ id }) => id);

/**
 * Adds a classmate's table and answers with its id. The server makes another copy each time that it's asked: whenever an
 * answer got lost, a new table in the student's list is what it was about.
 */
export async function addSharedTable(code: string): Promise<string | undefined> {
  const what = [await tokenManager.getToken(), code].join();
  const ids = await tableIds();
  if (unanswered?.what !== what) unanswered = { what, before: ids };
  const { before } = unanswered;
  const findAdded = (now: string[]) => now.find((id) => !before.includes(id));

  let tableId = findAdded(ids);
  try {
    tableId ??= (await saved(scheduleApi.importByShareCode(code))).data?.tableId;
  } catch (error) {
    if (isRefusal(error)) unanswered = undefined;
    else tableId = findAdded(await tableIds().catch(() => []));
    if (!tableId) throw error;
  }
  unanswered = undefined;
  return tableId;
}
