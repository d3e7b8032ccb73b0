import { AppState } from 'react-native';
import type { QqLoginResult } from '@/modules/qq-login';

jest.mock('expo-constants', () => ({ expoConfig: { extra: { qqAppId: ' 1234 ', qqUniversalLink: '' } } }));

const both = { openId: 'lin', accessToken: 'secret' };
const init = jest.fn(async () => {});
let outcome: QqLoginResult;
let tell: (result: QqLoginResult) => void;

/** Stands for QQ on a phone. */
const QqLoginModule = {
  init,
  isQQInstalledAsync: async () => true,
  getLoginTokenInfo: async () => both,
  addListener(_: string, listener: typeof tell) {
    tell = listener;
    return { remove() {} };
  },
  login: async () => tell(outcome),
};

// Without a page there is nobody to come back to it.
jest.spyOn(AppState, 'addEventListener').mockReturnValue({ remove() {} });

async function askAndHear(result: QqLoginResult) {
  outcome = result;
  Object.assign(globalThis, { ExpoDomWebView: {}, expo: { modules: { QqLoginModule } } });
  const { askQq } = await import('./qq');
  return askQq('login.qqLoginIncomplete', () => {});
}

test('QQ is told who asks until it has taken it', async () => {
  init.mockRejectedValueOnce(new Error('Not now'));
  await expect(askAndHear(both)).rejects.toThrow('Not now');
  for (let visit = 0; visit < 2; visit++) expect(await askAndHear({ success: true, ...both })).toEqual(both);
  expect(init.mock.calls).toEqual([['1234', null], ['1234', null]]);
});

test('who agreed is known, even when QQ keeps it back at first; who turned back hears nothing', async () => {
  expect(await askAndHear({ success: true })).toEqual(both);
  expect(await askAndHear({ userCancelled: true, errorMessage: 'Left' })).toBeUndefined();
});

test.each([
  [{ errorMessage: 'No', errorDetail: 'busy', errorCode: 7 }, 'No（busy）'],
  [{ errorMessage: 'No', errorCode: 0 }, 'No（错误码：0）'],
  [{}, 'QQ login incomplete, please try again'],
])('a failure %j reads "%s"', async (result, text) => {
  await expect(askAndHear(result)).rejects.toThrow(text);
});
