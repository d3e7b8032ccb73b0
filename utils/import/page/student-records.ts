import { callInPage, inPage, type PageWindow } from '@/utils/shell/page-function';

const fetchBoth = inPage((requestId: string, rankingsAddress: string, studiesAddress: string) => {
  function post(type: string, data: object) {
    const app = (window as PageWindow).ReactNativeWebView;
    if (app) app.postMessage(JSON.stringify({ type, data: Object.assign({ requestId }, data) }));
  }

  /** Some of these systems answer a form only. */
  const read = (address: string) =>
    fetch(address, { credentials: 'include' })
      .then((reply) =>
        reply.status === 403 || reply.status === 405
          ? fetch(address, {
              method: 'POST',
              credentials: 'include',
              headers: {
                'Content-Type': 'application/x-www-form-urlencoded; charset=UTF-8',
                'X-Requested-With': 'XMLHttpRequest',
              },
              body: 'requestParamStr=%7B%7D',
            })
          : reply,
      )
      .then((reply) => {
        if (!reply.ok) throw new Error(`HTTP ${reply.status}`);
        return reply.text();
      });

  Promise.all([read(rankingsAddress), read(studiesAddress)]).then(
    ([rankingsText, studiesText]) => post('vadiServicePayload', { rankingsText, studiesText }),
    (error: Error) => post('vadiServicePayloadError', { message: String((error && error.message) || error) }),
  );
});

/** Fetches a student's rankings and studies from within the student service. */
export const requestRecords = (requestId: string, [rankings, studies]: string[]) =>
  callInPage(fetchBoth, requestId, rankings, studies);
