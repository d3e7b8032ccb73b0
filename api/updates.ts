import { request } from '@/utils/http/request';

/** Whether a newer app must be installed, and where it is. */
export interface UpdateCheckReply {
  redirectToStore?: unknown;
  latestNativeVersion?: string | number | null;
  storeUrl?: string;
  /** A page for the case that the store can't be opened. */
  fallbackUrl?: string;
}

/** No copy of an older answer will do. */
export const NO_CACHE = { 'Cache-Control': 'no-cache, no-store, max-age=0', Pragma: 'no-cache', Expires: '0' };

export const updatesApi = {
  checkUpdate: (appVersion: string) =>
    request.post<(UpdateCheckReply & { data?: UpdateCheckReply }) | undefined>(
      '/api/upgrade/checkUpdate',
      { platform: 'android', appVersion },
      { headers: { 'X-Platform': 'android', ...NO_CACHE } },
    ),
};
