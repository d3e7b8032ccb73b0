import { userApi } from '@/api/user';
import { savedOrFound } from '@/utils/http/lost-answer';
import { saved } from '@/utils/http/saved';
import { createStore } from '@/utils/shell/store';

/** What was read last. The inbox shows it, also when the message was opened elsewhere, or at the second try. */
export const lastRead = createStore<{ id?: string }>({});

export async function markAsRead(id: string) {
  const isRead = async () => (await saved(userApi.getNotificationById(id))).data?.is_read || undefined;
  await savedOrFound(userApi.markNotificationAsRead(id), isRead);
  lastRead.set({ id });
}
