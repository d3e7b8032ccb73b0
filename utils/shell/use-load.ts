import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { PATIENCE } from '@/utils/http/config';
import { type ApiResponse, noReply } from '@/utils/http/request-error';
import { saved } from '@/utils/http/saved';
import { tokenManager, useAccountNumber, useSessionNumber } from '@/utils/http/session';
import { createRuns } from './runs';
import { tellFailure } from './tell-failure';

/** What a load found: of a server's reply its data, anything else as it is. */
type Found<Answer> = Answer extends ApiResponse<infer Data> ? Data : Answer;

interface Outcome<Data> {
  /** The load and the attempt that this came from. */
  key: string;
  attempt: number;
  data?: Data;
  error?: unknown;
  guest?: boolean;
}

/** Ids and short texts: with another one it is another load. */
export type LoadDeps = readonly (string | number | boolean | null | undefined)[];

export interface LoadOptions {
  /** Asks nothing for a guest, who is `guest` instead, and asks anew after signing in. */
  needsAccount?: boolean;
  /** Answers a guest, too, but each student otherwise: asks anew after signing in and out. */
  isPersonal?: boolean;
}

/** What tells one load from another: what an account sees is nobody else's. */
export function useLoadKey(deps: LoadDeps, needsAccount: boolean): string {
  const account = useAccountNumber();
  return JSON.stringify(needsAccount ? [account, ...deps] : deps);
}

/** After each signing in and out the server may answer otherwise. What is there stays until it has. */
export function useNewSession(reload: () => void) {
  const session = useSessionNumber();
  const [last, remember] = useState(session);
  if (last === session) return;
  remember(session);
  reload();
}

async function find<Answer>(
  load: () => Promise<Answer>,
  needsAccount: boolean,
): Promise<Pick<Outcome<Found<Answer>>, 'data' | 'error' | 'guest'>> {
  try {
    if (needsAccount && !(await tokenManager.getToken())) return { guest: true };
    const answer = await load();
    return { data: (isReply(answer) ? (await saved(Promise.resolve(answer))).data : answer) as Found<Answer> };
  } catch (error) {
    return { error };
  }
}

/**
 * Loads what a screen shows when it opens, and again when one of `deps` is another one:
 * `const post = useLoad(() => postsApi.get(id), [id])`. A refusal of the server is an `error`. What is there stays on
 * the screen while it is loaded anew, and when that fails: whoever asked for it with `reload` is told, and `renew` is for
 * what the screen does by itself. `Screen` draws all of it: `<Screen state={post}>`.
 */
export function useLoad<Answer>(
  load: () => Promise<Answer>,
  deps: LoadDeps = [],
  { needsAccount = false, isPersonal = false }: LoadOptions = {},
) {
  const key = useLoadKey(deps, needsAccount);
  const [attempt, setAttempt] = useState(0);
  const [outcome, setOutcome] = useState<Outcome<Found<Answer>>>();
  const [runs] = useState(createRuns);
  const isAsked = useRef(false);
  /** As it is by now: whoever calls `change` may have begun before this load. */
  const isUnderWay = useRef(false);

  const shown = outcome?.key === key ? outcome : undefined;

  const begin = useEffectEvent(() => {
    const run = runs.start();
    const isKnown = shown?.data !== undefined;
    const tells = isAsked.current && isKnown;
    isAsked.current = false;
    isUnderWay.current = true;
    const patience = setTimeout(() => {
      if (run.isCurrent() && !isKnown) setOutcome({ key, attempt, error: noReply(true) });
    }, PATIENCE);
    void find(load, needsAccount).then((found) => {
      clearTimeout(patience);
      if (!run.isCurrent()) return;
      isUnderWay.current = false;
      if (tells && found.error) tellFailure(found.error);
      setOutcome((shown) => ({ ...(shown?.key === key && { data: shown.data }), ...found, key, attempt }));
    });
  });

  useEffect(() => {
    begin();
    return runs.stop;
  }, [runs, key, attempt]);

  const loading = shown?.attempt !== attempt;
  const renew = () => setAttempt((last) => last + 1);
  function reload() {
    isAsked.current = true;
    renew();
  }
  useNewSession(() => (needsAccount || isPersonal || shown?.error) && renew());

  /** Shows what the server has agreed to meanwhile. */
  function change(edit: (data: Found<Answer>) => Found<Answer>) {
    setOutcome((last) => (last?.key === key && last.data !== undefined ? { ...last, data: edit(last.data) } : last));
    // An answer on its way doesn't know of the change yet.
    if (isUnderWay.current) renew();
  }

  return {
    data: shown?.data,
    error: loading ? undefined : shown.error,
    loading,
    guest: !loading && !!shown.guest,
    reload,
    renew,
    change,
  };
}

const isReply = (answer: unknown): answer is ApiResponse =>
  typeof answer === 'object' && answer !== null && typeof (answer as ApiResponse).success === 'boolean';
