import { userApi } from '@/api/user';
import { saved } from '@/utils/http/saved';
import { createStore } from '@/utils/shell/store';

/** What was read last. The inbox shows it, also when the message was opened elsewhere, or at the second try. */
export const lastRead = createStore<{ id?: string }>({});

export async function markAsRead(id: string) {
  await saved(userApi.markNotificationAsRead(id));
  lastRead.set({ id });
}
