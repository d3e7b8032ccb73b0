import { Vibration } from 'react-native';
import { exploreConfigApi } from '@/api/explore';
import type { LanguageCode } from '@/i18n/languages';
import { translate } from '@/i18n/lookup';
import { resolveRemoteText } from '@/i18n/remote-text';
import { withoutSession } from '@/utils/browser/session-address';
import { textOf, type PageMessage } from '@/utils/browser/visit';
import { sendOrCopy } from '@/utils/shell/share-text';
import { tellFailure } from '@/utils/shell/tell-failure';
import { appendWebViewAuthContext, handOverAddress, routeMarketplaceConversation } from './auth-context';

/**
 * What the market may ask of the app: to share an offer, and to say that a message has come. Pages that it leads to, and
 * the frames in it, may not: `sender` is the site that a message comes from.
 */
export async function handleMarketplaceMessage(market: string, message: PageMessage, sender: string) {
  if (!isSameSite(sender, market)) return;
  if (message.type === 'MARKETPLACE_MESSAGE_ALERT') Vibration.vibrate(220);
  if (message.type !== 'SHARE_MARKETPLACE_LISTING') return;

  const url = textOf(message.url);
  const text = textOf(message.message).slice(0, 5000);
  if (!text || !isSameSite(url, market)) return;
  try {
    // Phones share one text: the address has to stand in it.
    const address = withoutSession(url);
    const shared = text.includes(url) ? text.replaceAll(url, address) : `${text}\n${address}`;
    await sendOrCopy(shared, textOf(message.title).slice(0, 200));
  } catch (error) {
    tellFailure(error, translate('common.loadFailed'));
  }
}

const isSameSite = (one: string, other: string) =>
  URL.canParse(one) && URL.canParse(other) && new URL(one).origin === new URL(other).origin;

/** The way to one conversation of the market, as the browser's screen takes it. */
export async function findMarketplaceConversation(conversationId: string, language: LanguageCode) {
  const id = conversationId.trim();
  if (!/^[0-9a-f]{24}$/i.test(id)) throw new Error('INVALID_CONVERSATION_ID');
  const { data } = await exploreConfigApi.getExploreConfig();
  const market = data?.items.find(
    ({ action }) => action?.type === 'open_webview' && action.marketplaceMessaging === true,
  );
  if (!market?.action) throw new Error('MARKETPLACE_ENTRY_NOT_FOUND');

  const { urlTemplate, url, params, appendAuthContext, title, fullScreen } = market.action;
  const entry = String(urlTemplate || url || '').trim();
  if (!entry || appendAuthContext !== true) throw new Error('MARKETPLACE_ENTRY_INVALID');
  const page = new URL(entry);
  for (const [name, value] of Object.entries(params ?? {})) page.searchParams.set(name, String(value ?? ''));
  const whitelist = data?.authContextDomainWhitelist;
  const signed = await appendWebViewAuthContext(page.href, language, whitelist);
  return {
    url: handOverAddress(routeMarketplaceConversation(signed, id), whitelist),
    title: resolveRemoteText(title ?? market.title, language),
    fullScreen: fullScreen ? '1' : '0',
    marketplaceMessaging: '1',
  };
}
