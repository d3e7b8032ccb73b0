import { getTableList, scheduleApi } from '@/api/schedule';
import { createOnce } from '@/utils/http/lost-answer';
import { accountNumber } from '@/utils/http/session';
import { getId } from '@/utils/timetable/rows';

const once = createOnce();

/**
 * Adds a classmate's table and answers with its id. The server makes another copy each time that it's asked: whenever an
 * answer got lost, a new table in the student's list is what it was about.
 */
export async function addSharedTable(code: string): Promise<string | undefined> {
  let tableId: string | undefined;
  const answer = await once({
    place: `${accountNumber()} ${code}`,
    write: () => scheduleApi.importByShareCode(code),
    list: getTableList,
    idOf: getId,
    isIt: (table) => !!(tableId = getId(table)),
  });
  return answer ? answer.data?.tableId : tableId;
}
