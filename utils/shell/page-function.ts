declare const takes: unique symbol;

/** A page inside the app's web view, with its way to speak to the app. */
export interface PageWindow extends Window {
  ReactNativeWebView?: { postMessage: (message: string) => void };
}

/** The text of a function that runs in a web page. */
export type PageFunction<Args extends unknown[]> = string & { readonly [takes]: Args };

/**
 * A function for a web page. It knows its arguments and the page, and nothing of the file it stands in: the build
 * puts its text in its place, because compiled functions have none.
 */
export const inPage = <Args extends unknown[]>(run: (...args: Args) => unknown) => String(run) as PageFunction<Args>;

/** A value as it can stand in any script, also in one that is written into a page. */
export const toPageValue = (value: unknown): string =>
  (JSON.stringify(value) ?? 'undefined').replace(
    /[<\u2028\u2029]/g,
    (sign) => `\\u${sign.charCodeAt(0).toString(16).padStart(4, '0')}`,
  );

/** A script that runs the function in the page. It ends in `true`, as the phone's web view expects. */
export const callInPage = <Args extends unknown[]>(run: PageFunction<Args>, ...args: Args): string =>
  `(${run})(${args.map(toPageValue).join(', ')});\ntrue;`;
