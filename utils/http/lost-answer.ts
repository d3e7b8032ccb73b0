import { isRefusal, type ApiResponse, type RequestError } from './request-error';
import { reaches, saved } from './saved';
import { isSignedOut } from './session';

/** So long the server may take to say what it has: the student has waited for an answer already. */
const PATIENCE = 5_000;

/**
 * `saved` for a write whose answer may get lost after the server has done it. Without a yes `find` looks for what it has
 * brought about, and answers with that or with nothing:
 *
 *     await savedOrFound(userApi.markNotificationAsRead(id), isRead);
 *
 * `find` is told of the failure: after a refusal, what it finds may be somebody else's doing.
 */
export async function savedOrFound<Answer, Found>(
  write: Promise<Answer>,
  find: (error: unknown) => Promise<Found | undefined>,
): Promise<Answer | Found> {
  try {
    return await saved(write);
  } catch (error) {
    const found = isSignedOut(error) ? undefined : await inTime(find(error));
    if (found === undefined) throw error;
    return found;
  }
}

/** Deletes a record. One that the server has no more is deleted, whoever did it. */
export const deleted = (remove: Promise<ApiResponse>, read: () => Promise<ApiResponse>) =>
  savedOrFound(remove, async () => ((await reaches(read())) ? undefined : true));

const inTime = <Found>(answer: Promise<Found>) =>
  new Promise<Found | undefined>((settle) => {
    const patience = setTimeout(() => settle(undefined), PATIENCE);
    void answer.catch(() => undefined).then((found) => {
      clearTimeout(patience);
      settle(found);
    });
  });

interface NewRecord<Answer, Item> {
  /** Tells apart the lists in which one form writes. */
  place?: string;
  write: () => Promise<Answer>;
  /** Where it will stand. */
  list: () => Promise<Item[]>;
  /** What stood there when the student began, where the page knows it: else the server is asked before anything is sent. */
  before?: Item[];
  idOf: (item: Item) => unknown;
  isIt: (item: Item) => boolean;
}

const ARRIVED = Symbol('arrived');

/** Nothing when the server can't tell: then nothing is taken for the new record. Without a line there is nothing to send. */
const ifTold = <Items>(list: Promise<Items>) =>
  list.catch((error: RequestError) => {
    if (!error.response || isSignedOut(error)) throw error;
    return undefined;
  });

/**
 * The same for a new record, over all tries of one form, also when it opens again: nothing stands there twice, because a
 * later try first looks whether an earlier one has arrived. Answers with the server's reply; with nothing when that got
 * lost, so that the list has to be read anew.
 */
export function createOnce() {
  /** By place: what stood there before the first try that had no answer. */
  const tries = new Map<string, ReadonlySet<unknown>>();

  return async function once<Answer, Item>({ place = '', write, list, before, idOf, isIt }: NewRecord<Answer, Item>) {
    const tried = tries.get(place);
    const there = tried ? undefined : (before ?? (await ifTold(list())));
    const known = tried ?? (there && new Set(there.map(idOf)));
    const find = async () => ((await list()).some((item) => !known!.has(idOf(item)) && isIt(item)) ? ARRIVED : undefined);
    const earlier = tried && (await find());
    if (known) tries.set(place, known);
    try {
      const answer = earlier ?? (await (known ? savedOrFound(write(), find) : saved(write())));
      tries.delete(place);
      return answer === ARRIVED ? undefined : answer;
    } catch (error) {
      if (isRefusal(error)) tries.delete(place);
      throw error;
    }
  };
}

export type Once = ReturnType<typeof createOnce>;
