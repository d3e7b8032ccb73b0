import { translate } from '@/i18n/lookup';
import { type ApiResponse, RequestError, serverWords } from './request-error';

/**
 * The reply of a call, once the server has agreed. A refusal may come with a successful status:
 * `success` false always is a failure, and its error carries the server's own words.
 */
export async function saved<Reply>(call: Promise<Reply>): Promise<Reply> {
  const reply = await call;
  const refusal = reply as Partial<ApiResponse> | null | undefined;
  if (refusal?.success === false) {
    throw new RequestError(serverWords(refusal) ?? translate('server.request.serverErrorRetry'), { data: refusal });
  }
  return reply;
}
