import { useEffect, useEffectEvent, useState } from 'react';
import { saved } from '@/utils/http/saved';
import type { ApiResponse } from '@/utils/http/request-error';
import { createRuns } from './runs';

/** What a load found: of a server's reply its data, anything else as it is. */
type Found<Answer> = Answer extends ApiResponse<infer Data> ? Data : Answer;

interface Outcome<Data> {
  /** The load and the attempt that this came from. */
  key: string;
  attempt: number;
  data?: Data;
  error?: unknown;
}

/**
 * Loads what a screen shows when it opens, and again when one of `deps` (ids and short texts) is
 * another one: `const post = useLoad(() => postsApi.get(id), [id])`. A refusal of the server is an
 * `error`. What is there stays on the screen while `reload` runs, and when it fails.
 */
export function useLoad<Answer>(
  load: () => Promise<Answer>,
  deps: readonly (string | number | boolean | null | undefined)[] = [],
) {
  const key = JSON.stringify(deps);
  const [attempt, setAttempt] = useState(0);
  const [outcome, setOutcome] = useState<Outcome<Found<Answer>>>();
  const [runs] = useState(createRuns);

  const begin = useEffectEvent(async () => {
    const run = runs.start();
    const show = (result: Partial<Outcome<Found<Answer>>>) => {
      if (!run.isCurrent()) return;
      setOutcome((shown) => ({ ...(shown?.key === key && { data: shown.data }), ...result, key, attempt }));
    };
    try {
      const answer = await saved(load());
      show({ data: (isReply(answer) ? answer.data : answer) as Found<Answer> });
    } catch (error) {
      show({ error });
    }
  });

  useEffect(() => {
    void begin();
    return runs.stop;
  }, [runs, key, attempt]);

  const shown = outcome?.key === key ? outcome : undefined;
  const loading = shown?.attempt !== attempt;
  return {
    data: shown?.data,
    error: loading ? undefined : shown.error,
    loading,
    reload: () => setAttempt((last) => last + 1),
  };
}

const isReply = (answer: unknown): answer is ApiResponse =>
  typeof answer === 'object' && answer !== null && typeof (answer as ApiResponse).success === 'boolean';
