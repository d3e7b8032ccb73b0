import { createContext, use, type ReactNode } from 'react';

interface UnreadCount {
  /** Unread server messages of the signed-in user. */
  count: number;
  refresh: () => Promise<void>;
}

const UnreadCountContext = createContext<UnreadCount>({ count: 0, refresh: async () => {} });

export function UnreadCountProvider({ children }: { children: ReactNode }) {
  return <UnreadCountContext value={{ count: 0, refresh: async () => {} }}>{children}</UnreadCountContext>;
}

export const useUnreadCount = () => use(UnreadCountContext);
