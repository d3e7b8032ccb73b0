import { AppState, Linking } from 'react-native';
import { userApi, type WechatBindRequest } from '@/api/user';
import { translate } from '@/i18n/lookup';
import { tokenManager } from '@/utils/http/request';
import { saved } from '@/utils/http/saved';
import { getSafeNotificationsAsync } from '@/utils/notifications/notifications';
import { getPreferredPushTokenAsync } from '@/utils/notifications/push-token';
import { whileAway } from './while-away';

const PATIENCE = 180_000;

/** Opens a page of a mini program in WeChat. False without WeChat. */
export async function openWechatMiniProgram({
  appid,
  path,
  query = '',
  envVersion = 'release',
}: WechatBindRequest): Promise<boolean> {
  if (!appid || !path) return false;
  const page = encodeURIComponent(path).replace(/%2F/g, '/');
  const link = 'weixin://dl/business/';
  // Whoever confirms the request that the query names binds their own WeChat to this account.
  console.info('[wechat-mini-program] launch url:', link);
  const url =
    `${link}?appid=${encodeURIComponent(appid)}&path=${page}` +
    `&query=${encodeURIComponent(query)}&env_version=${encodeURIComponent(envVersion)}`;
  if (!(await Linking.canOpenURL(url))) return false;
  await Linking.openURL(url);
  return true;
}

/**
 * Leads the student to WeChat, where they confirm that it is theirs. True once the server says that it is bound; the
 * error of anything else can be shown. `onReturn` is called when they are back and nothing says so yet: they can still
 * confirm, or begin anew, which ends this attempt with false.
 */
export async function bindWechat(onReturn: () => void): Promise<boolean> {
  const push = await getPreferredPushTokenAsync().catch(() => null);
  const endpoint = push && { provider: push.provider, token: push.token, channel: push.channel, platform: 'android' as const };
  const reply = await saved(userApi.requestBindWechat(endpoint ?? undefined));
  const { requestId, appid, path, query, envVersion, appEnv } = reply.data ?? reply;
  // What the server says of its yes is no reason for a failure.
  const cannotOpen = () => new Error(reply.errorMessage || translate('accountSettings.wechatOpenFailed'));
  if (!requestId || !appid || !path) throw cannotOpen();

  const wait = whileAway(waitForBinding(requestId), onReturn);
  const isOpen = await openWechatMiniProgram({
    appid,
    path,
    query: query ?? `action=confirm-bind&requestId=${requestId}`,
    envVersion: envVersion ?? (appEnv === 'development' ? 'develop' : 'release'),
  }).catch(() => false);
  if (isOpen) return wait;
  giveUpLastWait();
  throw cannotOpen();
}

let giveUpLastWait = () => {};

/**
 * Asks the server when the student comes back, when it sends word, and once more at the end. A phone that has just come
 * back is often without a network for a moment: no answer says nothing.
 */
function waitForBinding(requestId: string): Promise<boolean> {
  giveUpLastWait();
  return new Promise<boolean>((resolve, reject) => {
    const ends: (() => void)[] = [];
    const end = (settle: () => void) => {
      ends.forEach((stop) => stop());
      settle();
    };
    const fail = (message: string) => end(() => reject(new Error(message)));
    giveUpLastWait = () => end(() => resolve(false));

    const session = tokenManager.getToken();
    async function ask(isLast: boolean) {
      // Whoever has signed out meanwhile has nothing to bind.
      if ((await tokenManager.getToken()) !== (await session)) return giveUpLastWait();
      const result = await userApi.getBindWechatResult(requestId).catch(() => undefined);
      if (result?.success && result.bindSuccess) end(() => resolve(true));
      else if (result?.status === 'expired' || result?.status === 'error') {
        fail(result.errorMessage || translate('accountSettings.bindFailed'));
      } else if (isLast) fail(translate('accountSettings.wechatTimeout'));
    }

    const timer = setTimeout(ask, PATIENCE, true);
    const states = AppState.addEventListener('change', (state) => state === 'active' && void ask(false));
    ends.push(() => clearTimeout(timer), () => states.remove());

    void getSafeNotificationsAsync().then((notifications) => {
      const watch = notifications?.addNotificationReceivedListener(({ request }) => {
        if (request.content.data?.type === 'wechat-bind-success') void ask(false);
      });
      if (watch) ends.push(() => watch.remove());
    });
  });
}
