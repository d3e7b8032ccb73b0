import { createContext, use, useCallback, useState, type ReactNode } from 'react';
import { userApi } from '@/api/user';
import { tokenManager } from '@/utils/http/request';
import { createRuns } from '@/utils/shell/runs';

interface UnreadCount {
  /** Unread server messages of the signed-in student. */
  count: number;
  /** Asks the server again. */
  refresh: () => Promise<void>;
}

const UnreadCountContext = createContext<UnreadCount>({ count: 0, refresh: async () => {} });

async function fetchCount(): Promise<number> {
  if (!(await tokenManager.getToken())) return 0;
  const { success, data } = await userApi.getUnreadCount();
  return success && typeof data?.count === 'number' ? data.count : 0;
}

/** Stands above the stack of screens: the tab bar shows the number, the inbox changes it. */
export function UnreadCountProvider({ children }: { children: ReactNode }) {
  const [count, setCount] = useState(0);
  const [runs] = useState(createRuns);

  const refresh = useCallback(async () => {
    const run = runs.start();
    const fresh = await fetchCount().catch(() => 0);
    if (run.isCurrent()) setCount(fresh);
  }, [runs]);

  return <UnreadCountContext value={{ count, refresh }}>{children}</UnreadCountContext>;
}

export const useUnreadCount = () => use(UnreadCountContext);
