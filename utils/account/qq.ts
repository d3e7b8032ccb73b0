import type { QqAuthorisation } from '@/api/user';
import { translate } from '@/i18n/lookup';
import type { TextKey } from '@/i18n/texts';
import { qqLogin, type QqLoginResult } from '@/modules/qq-login';
import { buildSettings } from '@/utils/shell/build-settings';
import { whileAway } from './while-away';

const PATIENCE = 60_000;

export const isQqNativeSdkAvailable = () => !!qqLogin;

/** QQ is told who we are once, and again when it didn't take it. */
let isIntroduced = false;

/**
 * Leads the student to QQ, and answers with what our server can check; with nothing when they turned back there. The
 * error of anything else can be shown; `fallback` stands in where QQ gave no reason. `onReturn` tells that they are back
 * and may begin anew.
 */
export async function askQq(fallback: TextKey, onReturn: () => void): Promise<QqAuthorisation | undefined> {
  const { qqAppId = '', qqUniversalLink = '' } = buildSettings;
  if (!qqLogin) throw new Error(translate('login.qqUnavailable'));
  if (!qqAppId.trim()) throw new Error(translate('login.qqNotConfigured'));
  if (!isIntroduced) await qqLogin.init(qqAppId.trim(), qqUniversalLink.trim() || null);
  isIntroduced = true;
  if (!(await qqLogin.isQQInstalledAsync())) throw new Error(translate('login.qqOpenFailed'));

  const result = await whileAway(visitQq(qqLogin), onReturn);
  const { openId, accessToken } = result;
  if (result.success && openId && accessToken) return { openId, accessToken };
  // Some versions of QQ keep them back until they are asked.
  const kept = result.success ? await qqLogin.getLoginTokenInfo().catch(() => null) : null;
  if (kept?.openId && kept.accessToken) return { openId: kept.openId, accessToken: kept.accessToken };
  if (result.userCancelled) return undefined;
  throw new Error(reasonOf(result) ?? translate(fallback));
}

/** Ends the visit that the student hasn't come back from: the next answer belongs to the next one. */
let giveUpLastVisit = () => {};

function visitQq(qq: NonNullable<typeof qqLogin>): Promise<QqLoginResult> {
  giveUpLastVisit();
  return new Promise<QqLoginResult>((resolve, reject) => {
    const end = () => {
      clearTimeout(timer);
      watch.remove();
    };
    giveUpLastVisit = () => {
      end();
      resolve({ userCancelled: true });
    };
    const timer = setTimeout(() => {
      end();
      reject(new Error(translate('login.qqTimeout')));
    }, PATIENCE);
    const watch = qq.addListener('onLoginFinished', (result) => {
      end();
      resolve(result);
    });
    qq.login(['get_user_info']).catch((error) => {
      end();
      reject(error);
    });
  });
}

function reasonOf({ errorMessage, errorDetail, errorCode }: QqLoginResult): string | undefined {
  const detail = errorDetail || (errorCode == null ? '' : `错误码：${errorCode}`);
  return errorMessage && (detail ? `${errorMessage}（${detail}）` : errorMessage);
}
