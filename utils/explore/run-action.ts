import * as Clipboard from 'expo-clipboard';
import { router, type Href } from 'expo-router';
import type { ExploreAction, ExploreInput, ExploreItem } from '@/api/explore';
import { translate } from '@/i18n/lookup';
import type { LanguageCode } from '@/i18n/languages';
import { resolveRemoteText } from '@/i18n/remote-text';
import type { TextKey } from '@/i18n/texts';
import { askForText, toastError, toastInfo, toastSuccess } from '@/utils/dialogs';
import { trackEvent } from '@/utils/shell/analytics';
import { openOutside } from '@/utils/shell/open-outside';
import { openSettings } from '@/utils/shell/open-settings';
import { stored } from '@/utils/storage/stored';
import { appendWebViewAuthContext, handOverAddress } from './auth-context';
import { openDynamicPage } from './dynamic-page';
import { explore } from './explore';
import { appendActionParams, encodeForScript, fillTemplate, type InputValues } from './templates';

/** Ends a tool's run without more words: the student went back, or has read what is missing. */
class GivenUp extends Error {}

function giveUp(reason: TextKey): never {
  toastInfo(translate(reason));
  throw new GivenUp(reason);
}

/** What an item of the Efficiency tab promises. Every failure ends in a message, unless the student has gone on meanwhile. */
export async function runExploreAction(item: ExploreItem, language: LanguageCode, isHere: () => boolean): Promise<void> {
  const { id, action, is_advanced: isAdvanced } = item;
  const title = resolveRemoteText(item.title, language);
  if (!action) return;
  try {
    await RUNS[action.type](action, { title, language, isHere });
    trackEvent('explore_action', { id, title, type: action.type, isAdvanced: String(isAdvanced === true) });
  } catch (error) {
    console.warn(`The tool ${id} has stopped:`, error);
    if (!(error instanceof GivenUp) && isHere()) toastError(translate('common.operationFailed'));
  }
}

interface Run {
  title: string;
  language: LanguageCode;
  isHere: () => boolean;
}

const RUNS: Record<ExploreAction['type'], (action: ExploreAction, run: Run) => unknown> = {
  async clipboard_save() {
    await saveClipboardHistory((await Clipboard.getStringAsync()) || giveUp('common.clipboardEmpty'));
    toastSuccess(translate('common.savedToClipboard'));
  },

  async clipboard_open_url({ baseUrl = '', fallbackUrl }) {
    const text = (await Clipboard.getStringAsync()) || giveUp('common.clipboardEmptyHint');
    await openExternalUrl(baseUrl + encodeURIComponent(text), fallbackUrl);
  },

  async open_url(action, { language }) {
    await openExternalUrl(await addressOf(action, language), action.fallbackUrl);
  },

  async open_webview(action, { title, language, isHere }) {
    let url = await addressOf(action, language);
    if (action.appendAuthContext === true) {
      const { authContextDomainWhitelist } = explore.get().config;
      const signed = await appendWebViewAuthContext(url, language, authContextDomainWhitelist);
      // A slow site may take seconds, and would open above whatever is being done by then.
      if (!isHere()) throw new GivenUp('LEFT');
      url = handOverAddress(signed, authContextDomainWhitelist);
    }
    router.navigate({
      pathname: '/explore-webview-plus',
      params: {
        url,
        title: resolveRemoteText(action.title, language) || title,
        fullScreen: [true, 'true', 1, '1'].includes(action.fullScreen ?? false) ? '1' : '0',
        marketplaceMessaging: action.marketplaceMessaging === true ? '1' : '0',
      },
    });
  },

  async copy_text({ text }, { language }) {
    await Clipboard.setStringAsync(resolveRemoteText(text, language) || giveUp('common.noContentToCopy'));
    toastSuccess(translate('common.copiedToClipboard'));
  },

  async open_settings() {
    if (!(await openSettings())) throw new GivenUp();
  },

  async app_route({ path, inputs, params = {} }, { language }) {
    const values = await collectActionInputs(inputs, language);
    const pathname = fillTemplate(path || giveUp('common.pathInvalid'), values);
    const given = Object.entries(params).map(([name, value]) => [
      name,
      typeof value === 'string' ? fillTemplate(value, values) : value,
    ]);
    router.navigate((given.length ? { pathname, params: Object.fromEntries(given) } : pathname) as Href);
  },

  async dynamic_page(action, { title, language }) {
    const { inputs, script, scriptUrl, params } = action;
    const values = await collectActionInputs(inputs, language);
    if (!script && !scriptUrl) giveUp('explore.dynamicPageScriptMissing');
    openDynamicPage({
      title: resolveRemoteText(action.title, language) || title,
      script: script && fillTemplate(script, values, encodeForScript),
      scriptUrl: scriptUrl ? { address: fillTemplate(scriptUrl, values), template: scriptUrl } : undefined,
      params: { ...params, ...values },
    });
  },
};

async function addressOf({ inputs, urlTemplate, url, params }: ExploreAction, language: LanguageCode) {
  const values = await collectActionInputs(inputs, language);
  return appendActionParams(fillTemplate(urlTemplate || url || giveUp('common.urlInvalid'), values), params, values);
}

async function openExternalUrl(address: string, fallbackAddress?: string) {
  if (await openOutside(address)) return;
  if (fallbackAddress && (await openOutside(fallbackAddress))) return;
  toastInfo(translate('messages.actionOpenFailed'));
}

/** What a tool needs to know, asked for one after another. */
async function collectActionInputs(inputs: unknown, language: LanguageCode): Promise<InputValues> {
  const values: InputValues = {};
  for (const input of Array.isArray(inputs) ? (inputs as ExploreInput[]) : []) {
    if (typeof input?.name !== 'string' || !input.name.trim()) continue;
    const source = Object.hasOwn(SOURCES, input.source) && SOURCES[input.source];
    if (!source) continue;
    const value = await source.read(input, language);
    if (!value && input.required !== false) giveUp(source.missing);
    values[input.name] = value;
  }
  return values;
}

const SOURCES: Record<
  ExploreInput['source'],
  { read: (input: ExploreInput, language: LanguageCode) => string | Promise<string>; missing: TextKey }
> = {
  clipboard: { read: async () => (await Clipboard.getStringAsync()) || '', missing: 'common.clipboardEmptyHint' },
  fixed: { read: ({ value }, language) => resolveRemoteText(value, language), missing: 'common.paramsMissing' },
  prompt: {
    async read({ prompt }, language) {
      const typed = await askForText({
        title: resolveRemoteText(prompt?.title, language) || translate('common.info'),
        message: resolveRemoteText(prompt?.message, language),
        placeholder: resolveRemoteText(prompt?.placeholder, language),
        text: resolveRemoteText(prompt?.defaultValue, language),
      });
      if (typed === undefined) throw new GivenUp('INPUT_CANCELLED');
      return typed;
    },
    missing: 'common.pleaseEnterContent',
  },
};

const LONGEST_HISTORY = 50;

async function saveClipboardHistory(content: string) {
  const now = new Date();
  const entry = { id: String(now.getTime()), content, createdAt: now.toISOString() };
  await stored.clipboardHistory.update((kept) =>
    [entry, ...(Array.isArray(kept) ? kept : [])].slice(0, LONGEST_HISTORY),
  );
}
