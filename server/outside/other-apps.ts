import { randomBytes } from 'node:crypto';
import type { AuthorisationCode, QqAuthorisation } from '@/api/user';
import { Refusal } from '../reply';
import type { Account, Data } from '../store';

export type OtherApp = 'wechat' | 'douyin' | 'qq';

interface PersonThere {
  id: string;
  name: string;
}

/** Who is signed in to the other apps, all invented. A fresh server knows the first one of Douyin and of QQ. */
export const PEOPLE_THERE: Record<OtherApp, PersonThere[]> = {
  wechat: [
    { id: 'wechat-qingshan', name: '青山' },
    { id: 'wechat-mika', name: 'Mika' },
  ],
  douyin: [
    { id: 'douyin-hana', name: 'はな' },
    { id: 'douyin-nova', name: 'Nova' },
  ],
  qq: [
    { id: 'qq-lin', name: '林晓' },
    { id: 'qq-kite', name: '风筝' },
  ],
};

interface WechatBinding {
  accountId: string;
  at: number;
  status: 'pending' | 'done' | 'error';
  errorMessage?: string;
}

const TEN_MINUTES = 600_000;
const random = () => randomBytes(16).toString('hex');

/** What we and the other apps know of each other while a student is on the way between them, for ten minutes. */
export function createOtherApps(now: () => Date) {
  const tickets = new Map<string, { meaning: string; at: number }>();
  const wechatBindings = new Map<string, WechatBinding>();
  const isFresh = ({ at }: { at: number }) => now().getTime() - at < TEN_MINUTES;

  /** A random text that stands for `meaning`, once. */
  function issue(meaning: string): string {
    const ticket = random();
    tickets.set(ticket, { meaning, at: now().getTime() });
    return ticket;
  }

  function redeem(ticket: string): string | undefined {
    const known = tickets.get(ticket);
    tickets.delete(ticket);
    return known && isFresh(known) ? known.meaning : undefined;
  }

  return {
    douyin: {
      askState: () => issue('state'),
      /** Douyin's code belongs to the state that it was asked with. */
      allow: (person: string, state: string) => ({ state, code: issue(`${state} ${person}`) }),
      personOf({ code, state }: AuthorisationCode): string {
        const isOurs = redeem(state) === 'state';
        const [askedWith, person] = redeem(code)?.split(' ') ?? [];
        if (!isOurs || askedWith !== state) throw new Refusal(200, '抖音授权结果无效，请重试');
        return person;
      },
    },
    qq: {
      allow: (person: string) => ({ openId: person, accessToken: issue(person) }),
      personOf({ openId, accessToken }: QqAuthorisation): string {
        if (redeem(accessToken) !== openId) throw new Refusal(200, 'QQ 授权结果无效，请重试');
        return openId;
      },
    },
    wechat: {
      ask(accountId: string): string {
        const requestId = random();
        wechatBindings.set(requestId, { accountId, at: now().getTime(), status: 'pending' });
        return requestId;
      },
      /** Nothing when it has expired. */
      find(requestId: string): WechatBinding | undefined {
        const binding = wechatBindings.get(requestId);
        return binding && isFresh(binding) ? binding : undefined;
      },
    },
  };
}

export type OtherApps = ReturnType<typeof createOtherApps>;

export const ownerOf = ({ accounts }: Data, app: OtherApp, person: string) =>
  accounts.find(({ bound }) => bound?.[app] === person);

/** Somebody there opens one account here. */
export function bind(data: Data, account: Account, app: OtherApp, person: string) {
  const owner = ownerOf(data, app, person);
  if (owner && owner !== account) throw new Refusal(200, '该账号已绑定其他用户');
  account.bound = { ...account.bound, [app]: person };
}
