import { callInPage, inPage, type PageWindow } from '@/utils/shell/page-function';

const parse = inPage((html: string, code: string) => {
  const post = (type: string, data: unknown) =>
    (window as PageWindow).ReactNativeWebView!.postMessage(JSON.stringify({ type, data }));
  try {
    const result = new Function('html', code)(html) as { scheduleConfig?: unknown; courses?: unknown } | undefined;
    if (!result || typeof result !== 'object') {
      throw new Error('解析代码必须 return 对象 { scheduleConfig, courses }');
    }
    if (!result.scheduleConfig || !Array.isArray(result.courses)) {
      throw new Error('返回对象须包含 scheduleConfig 与 courses 数组');
    }
    post('localParseResult', result);
  } catch (error) {
    post('localParseError', { message: (error as Error).message || String(error) });
  }
});

/** A page of its own in which a rule for a school's HTML is tried: it can reach neither the school nor the app. */
export const parserPage = (html: string, code: string): string =>
  `<!doctype html><html><head><meta charset="utf-8"></head><body><script>${callInPage(parse, html, code)}</script></body></html>`;
