import type { PagedList, PageOf } from '@/api/documents';
import type { ApiResponse } from '@/utils/http/request';
import { noReply } from '@/utils/http/request-error';
import { saved } from '@/utils/http/saved';
import type { PageReply } from '@/utils/shell/use-paged-list';

/** A page for `usePagedList`, which goes on as long as the server counts further pages. */
export async function toPageReply<Item>(
  reply: ApiResponse<PageOf<Item>>,
  read: (reply: ApiResponse<PageOf<Item>>) => PagedList<Item> | undefined,
): Promise<PageReply<Item>> {
  await saved(Promise.resolve(reply));
  // Some servers have no list where there is nothing to list.
  if (!reply.data) return { success: true, data: [] };
  const found = read(reply);
  if (!found) throw noReply();
  const { list, page, limit, totalPages } = found;
  return { success: true, data: list, total: page < totalPages ? totalPages * limit : 0 };
}
