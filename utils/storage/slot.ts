import AsyncStorage from '@react-native-async-storage/async-storage';

/** One place in the phone's store. `null` means that nothing readable is there. */
export interface Slot<Value> {
  readonly key: string;
  get(): Promise<Value | null>;
  set(value: Value): Promise<void>;
  remove(): Promise<void>;
  /** Reads, changes and writes back; changes to one slot run one after another. */
  update(change: (current: Value | null) => Value): Promise<void>;
  /**
   * The same place for what the server knows, too: a phone without room for it holds it until the app is closed, where any
   * other write fails.
   */
  evenWithoutRoom(): Slot<Value>;
  /** Whether that has happened: nothing of it is left then once the app is closed. */
  isHeld(): boolean;
}

/** The last change of each key, so that the next one waits for it. */
const queues = new Map<string, Promise<unknown>>();

/** Runs work of one key one after another. */
export function inTurn<Result>(key: string, work: () => Promise<Result>): Promise<Result> {
  const turn = (queues.get(key) ?? Promise.resolve()).then(work, work);
  queues.set(key, turn);
  const leave = () => {
    if (queues.get(key) === turn) queues.delete(key);
  };
  turn.then(leave, leave);
  return turn;
}

const put = (key: string, stored: string): Promise<void> => AsyncStorage.setItem(key, stored);

/** Android takes a value of more than 2 MB, but never gives it back: the next one replaces it. Another failure may pass. */
const find = (key: string): Promise<string | null> =>
  AsyncStorage.getItem(key).catch((error: Error) => {
    if (/too big|Couldn't read row/.test(error.message)) return null;
    throw error;
  });

/** What the phone had no room for, by its key. */
const held = new Map<string, string>();

async function putOrHold(key: string, stored: string) {
  try {
    await put(key, stored);
    held.delete(key);
  } catch {
    held.set(key, stored);
    await replace(key, stored).catch((error) => console.warn('The phone has no room left:', error));
  }
}

/** What lies there takes the room of the new, and mustn't come back at the next start. */
async function replace(key: string, stored: string) {
  await AsyncStorage.removeItem(key);
  await put(key, stored);
  held.delete(key);
}

function clear(key: string): Promise<void> {
  held.delete(key);
  return AsyncStorage.removeItem(key);
}

function slot<Value>(
  key: string,
  read: (stored: string) => Value | null,
  write: (value: Value) => string,
  store = put,
): Slot<Value> {
  const get = async () => {
    const stored = held.get(key) ?? (await find(key));
    return stored === null ? null : read(stored);
  };
  return {
    key,
    get,
    set: (value) => inTurn(key, () => store(key, write(value))),
    remove: () => inTurn(key, () => clear(key)),
    update: (change) => inTurn(key, async () => store(key, write(change(await get())))),
    evenWithoutRoom: () => slot(key, read, write, putOrHold),
    isHeld: () => held.has(key),
  };
}

/** A text kept as it is. */
export const text = <Value extends string = string>(key: string): Slot<Value> =>
  slot<Value>(key, (stored) => stored as Value, (value) => value);

/** A record kept as JSON; what isn't JSON counts as absent. */
export const json = <Value>(key: string): Slot<Value> =>
  slot<Value>(
    key,
    (stored) => {
      try {
        return JSON.parse(stored) as Value;
      } catch {
        return null;
      }
    },
    (value) => JSON.stringify(value),
  );

/**
 * Removes whatever lies at such places, also what is only being written. An app that is closed meanwhile has all of it or
 * nothing.
 */
export async function removeWhere(isMeant: (key: string) => boolean): Promise<void> {
  const all = new Set([...(await AsyncStorage.getAllKeys()), ...held.keys(), ...queues.keys()]);
  // In one order, so that two such removals never wait for each other.
  const keys = [...all].filter(isMeant).sort();
  const removeAll = () => {
    keys.forEach((key) => held.delete(key));
    return AsyncStorage.multiRemove(keys);
  };
  await keys.reduceRight((work, key) => () => inTurn(key, work), removeAll)();
}
