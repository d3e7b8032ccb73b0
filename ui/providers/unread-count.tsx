import { createContext, use, useCallback, useState, type ReactNode } from 'react';
import { userApi } from '@/api/user';
import { tokenManager } from '@/utils/http/request';
import { accountNumber, useAccountNumber } from '@/utils/http/session';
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
  const [known, setKnown] = useState({ account: 0, count: 0 });
  const [runs] = useState(createRuns);
  const count = known.account === useAccountNumber() ? known.count : 0;

  const refresh = useCallback(async () => {
    const run = runs.start();
    const account = accountNumber();
    // Without an answer nobody knows better than before.
    const fresh = await fetchCount().catch(() => undefined);
    if (run.isCurrent() && fresh !== undefined) setKnown({ account, count: fresh });
  }, [runs]);

  return <UnreadCountContext value={{ count, refresh }}>{children}</UnreadCountContext>;
}

export const useUnreadCount = () => use(UnreadCountContext);
