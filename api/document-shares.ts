import { request, type RequestOptions } from '@/utils/http/request';

/** Documents that were opened on a web page first. */
export const documentSharesApi = {
  /** Whether the web page's session is signed in. */
  getSession: (options: RequestOptions) =>
    request.get<{ isLoggedIn: boolean }>('/api/document-shares/session', options),
};
