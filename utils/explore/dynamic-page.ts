import type { ComponentType } from 'react';
import { router, type Href } from 'expo-router';
import { whenInFront, type Page } from '@/utils/shell/when-in-front';
import { isSafeAddress } from './auth-context';
import { TOOL_TIMERS, ToolReact } from './tool-callbacks';

/** A page that a script of the server's builds, as the configuration describes it. */
export interface DynamicPage {
  title: string;
  script?: string;
  /** Filled in, and as the server wrote it: only that says whose script it is. */
  scriptUrl?: { address: string; template: string };
  params: Record<string, unknown>;
}

let page: DynamicPage | undefined;

/** Opens a page. Its script is part of the app while it runs, so that it never comes from an address that anybody can write. */
export function openDynamicPage(next: DynamicPage) {
  page = next;
  router.navigate('/explore-dynamic');
}

export const getDynamicPage = () => page;

export function forgetDynamicPage() {
  page = undefined;
}

/** The script's text. Fails when the script isn't to be had, or would come from anybody but the owner of the tool. */
export async function loadPageScript({ script, scriptUrl }: DynamicPage): Promise<string> {
  if (script?.trim()) return script;
  if (!scriptUrl) throw new Error('missing scriptUrl or script');
  const { address, template } = scriptUrl;
  if (!isFromOwner(address, template)) throw new NoScript();
  const answer = await fetch(address);
  if (!isFromOwner(answer.url, template)) throw new NoScript();
  if (!answer.ok) throw new Error(`HTTP ${answer.status}`);
  const text = await answer.text();
  // A café's network, for instance, answers with its sign-in page.
  if (/^\s*</.test(text)) throw new NoScript();
  return text;
}

/** Its reason is nothing to show. */
class NoScript extends Error {
  override message = '';
}

/** The server names the host of its scripts itself. Neither a placeholder in it nor a redirection leads to another one. */
export function isFromOwner(address: string, template: string): boolean {
  if (!URL.canParse(address) || !URL.canParse(template)) return false;
  const [place, owner] = [new URL(address), new URL(template)];
  return isSafeAddress(place) && !/[{}]|%7b/i.test(owner.host) && place.host === owner.host;
}

interface HostOptions {
  initialParams?: Record<string, unknown>;
  navigate?: (path: string, params?: Record<string, unknown>) => void;
  goBack?: () => void;
  openWebView?: (page: { url: string; title: string; fullScreen: '0' | '1' }) => void;
}

type HostFetchOptions = RequestInit & { cookie?: string };

/** What a page script gets of the app. */
export function createHostApi({ initialParams = {}, navigate, goBack, openWebView }: HostOptions) {
  const ask = (url: string, { cookie, ...options }: HostFetchOptions = {}) => {
    if (cookie === undefined) return fetch(url, options);
    const headers = new Headers(options.headers);
    headers.set('Cookie', cookie);
    // A phone would send its own cookies of the site in place of these.
    const credentials = cookie ? 'omit' : options.credentials;
    return fetch(url, { ...options, headers, credentials });
  };
  return {
    getParam: (name: string) => (Object.hasOwn(initialParams, name) ? initialParams[name] : undefined),
    getAllParams: () => initialParams,
    /** The answer's status doesn't count: an error's body is an answer, too. */
    fetch: async (url: string, options?: HostFetchOptions): Promise<unknown> => (await ask(url, options)).json(),
    fetchText: async (url: string, options?: HostFetchOptions) => (await ask(url, options)).text(),
    navigate: (path: string, params?: Record<string, unknown>) => navigate?.(path, params),
    goBack: () => goBack?.(),
    openWebView: ({ url, title = '', fullScreen }: { url: string; title?: string; fullScreen?: unknown }) =>
      openWebView?.({ url, title, fullScreen: fullScreen ? '1' : '0' }),
    getWebViewCookies: async () => '',
  };
}

export type Host = ReturnType<typeof createHostApi>;

/** A tool that hears from its site late leads nobody away from the page that they have gone on to. */
export const appHost = (initialParams: Record<string, unknown>, navigation: Page): Host =>
  createHostApi({
    initialParams,
    navigate: (pathname, params) =>
      whenInFront(navigation, () =>
        router.push((params && Object.keys(params).length ? { pathname, params } : pathname) as Href),
      ),
    goBack: () => whenInFront(navigation, router.back),
    openWebView: (params) => whenInFront(navigation, () => router.push({ pathname: '/explore-webview-plus', params })),
  });

/** The script is one expression: a function that makes the page of what it is given. Nothing when it makes none. */
export function runExplorePageScript(script: string, components: object, host: Host): ComponentType | undefined {
  const expression = script.trim().replace(/;+$/, '');
  if (!expression) return undefined;
  try {
    const given = { React: ToolReact, RN: components, Host: host, ...TOOL_TIMERS };
    const make = new Function(...Object.keys(given), `'use strict'; return (${expression}\n)(React, RN, Host);`);
    const made: unknown = make(...Object.values(given));
    return typeof made === 'function' ? (made as ComponentType) : undefined;
  } catch (error) {
    console.error('[explore-runner]', error);
    return undefined;
  }
}
