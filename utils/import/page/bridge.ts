import { callInPage, inPage, type PageWindow } from '@/utils/shell/page-function';

interface BridgeWindow extends PageWindow {
  ScheduleImportUI?: { isSupported?: unknown };
  __SCHEDULE_IMPORT_UI_RESOLVE__?: (requestId: string, result: unknown, errorMessage: string) => boolean;
}

/** What a school's script can ask of the student: which term it should read, for instance. */
export const installBridge = inPage((target: BridgeWindow, features: string[], toText: (message: object) => string) => {
  if (target.ScheduleImportUI && typeof target.ScheduleImportUI.isSupported === 'function') return;
  const pending: Record<string, { resolve: (result: unknown) => void; reject: (error: Error) => void }> = {};
  let count = 0;

  function channel() {
    for (const find of [() => target, () => target.parent, () => target.top]) {
      try {
        const found = (find() as BridgeWindow).ReactNativeWebView;
        if (found) return found;
      } catch {}
    }
    return undefined;
  }

  function ask(kind: string, options: unknown = {}) {
    const requestId = `schedule-import-ui-${Date.now()}-${++count}`;
    const type = kind === 'vadiAcademicOverview' ? 'vadiServiceRequest' : 'scriptInteractionRequest';
    return new Promise((resolve, reject) => {
      const app = channel();
      if (!app) return reject(new Error('ScheduleImportUI is unavailable'));
      pending[requestId] = { resolve, reject };
      app.postMessage(toText({ type, data: { requestId, kind, options: options || {} } }));
    });
  }

  target.__SCHEDULE_IMPORT_UI_RESOLVE__ = (requestId, result, errorMessage) => {
    const request = pending[requestId];
    if (!request) return false;
    delete pending[requestId];
    if (errorMessage) request.reject(new Error(errorMessage));
    else request.resolve(result);
    return true;
  };
  target.ScheduleImportUI = Object.freeze({
    version: 2,
    isSupported: (feature?: string) => !feature || features.indexOf(feature) >= 0,
    alert: (options?: unknown) => ask('dialog', options),
    dialog: (options?: unknown) => ask('dialog', options),
    prompt: (options?: unknown) => ask('prompt', options),
    select: (options?: unknown) => ask('select', options),
    multiSelect: (options?: unknown) => ask('multiSelect', options),
    getVadiAcademicOverview: () => ask('vadiAcademicOverview'),
  });
});

const answer = inPage((requestId: string, result: unknown, errorMessage: string) => {
  const seen: Window[] = [];
  function tell(target: BridgeWindow): boolean {
    if (seen.indexOf(target) >= 0) return false;
    seen.push(target);
    try {
      const resolve = target.__SCHEDULE_IMPORT_UI_RESOLVE__;
      if (resolve && resolve(requestId, result, errorMessage) === true) return true;
    } catch {}
    for (let at = 0; at < target.length; at++) {
      if (tell(target[at])) return true;
    }
    return false;
  }
  tell(window);
});

/** Answers what a school's script asked, in whichever frame it runs. With an `errorMessage` its wait fails. */
export const answerBridge = (requestId: string, result: unknown = null, errorMessage = '') =>
  callInPage(answer, requestId, result, errorMessage);
