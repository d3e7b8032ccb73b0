import { inPage, toPageValue, type PageWindow } from '@/utils/shell/page-function';
import { installBridge } from './bridge';

interface RuleWindow extends PageWindow {
  Function: FunctionConstructor;
}

const runRule = inPage(
  (
    install: (target: Window, features: string[], toText: (message: object) => string) => void,
    features: string[],
    attempt: number,
    rule: string,
    isBody?: boolean,
  ) => {
    const page = window as unknown as RuleWindow;

    /** Old pages have a library that makes a text of every list. */
    const toText = (message: object) =>
      JSON.stringify(message, function (this: Record<string, unknown>, key, value) {
        return Array.isArray(this[key]) ? this[key] : value;
      });
    function post(type: string, data: unknown) {
      const app = page.ReactNativeWebView || (page.parent as RuleWindow).ReactNativeWebView;
      if (app) app.postMessage(toText({ type, attempt, data }));
    }
    function fail(error: { message?: string; isUserCancelled?: unknown } | undefined) {
      const message = (error && error.message) || String(error);
      post('injectionError', { message, cancelled: !!error && error.isUserCancelled === true });
    }
    function finish(result: { courses?: unknown[] } | undefined, waited: boolean) {
      const keys = result && typeof result === 'object' ? Object.keys(result) : [];
      const coursesLen = (result && result.courses && result.courses.length) || 0;
      post('injectionDebug', waited ? { keys, coursesLen } : { __rUndefined: result === undefined, keys });
      post('injectionResult', result);
    }

    /** Schools show the timetable in a frame; its usual name is `rightFrame`. */
    function findWindow(): RuleWindow {
      let first: RuleWindow | undefined;
      for (const frame of Array.from(document.querySelectorAll<HTMLIFrameElement>('iframe, frame'))) {
        try {
          const inner = frame.contentWindow as unknown as RuleWindow;
          const { protocol, host } = inner.location;
          if (protocol !== location.protocol || host !== location.host || !inner.document) continue;
          if (frame.name === 'rightFrame' || frame.id === 'rightFrame') return inner;
          first = first || inner;
        } catch {}
      }
      return first || page;
    }

    try {
      const target = findWindow();
      install(target, features, toText);
      const text = rule.trim();
      const body = isBody || text.indexOf('return') === 0 ? text : `return (${text}\n)`;
      // The frame's own evaluator: `document` and all globals are the frame's.
      const result = target.Function(body).call(target);
      if (result && typeof result.then === 'function') {
        result.then((settled: { courses?: unknown[] }) => finish(settled, true)).catch(fail);
      } else {
        finish(result, false);
      }
    } catch (error) {
      fail(error as Error);
    }
  },
);

/** What a school's script can ask for. */
const FEATURES = ['alert', 'dialog', 'prompt', 'select', 'multiSelect', 'vadiAcademicOverview'];

/** Stands around a rule's text, written as a JSON text, so that it runs in the page and answers with messages. */
export const createJsInjectWrapper = (attempt: number) => ({
  prefix: `(${runRule})(${installBridge}, ${toPageValue(FEATURES)}, ${attempt}, `,
  suffix: ');\ntrue;',
});

/** Runs a school's script in the page that is open. The answer carries the attempt's number. */
export function wrapRule(attempt: number, rule: string): string {
  const { prefix, suffix } = createJsInjectWrapper(attempt);
  return prefix + toPageValue(rule) + suffix;
}

/** The same for a script that is just being written: it stands as it is, and has to return by itself. */
export function wrapDraft(attempt: number, code: string): string {
  const { prefix, suffix } = createJsInjectWrapper(attempt);
  return `${prefix}${toPageValue(code)}, true${suffix}`;
}
