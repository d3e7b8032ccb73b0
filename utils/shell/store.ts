import { useSyncExternalStore } from 'react';

/** State that the parts of a screen share. A part is drawn again only when what it reads has changed. */
export function createStore<State extends object>(initial: State) {
  let state = initial;
  const listeners = new Set<() => void>();
  const get = () => state;
  const subscribe = (listener: () => void) => {
    listeners.add(listener);
    return () => void listeners.delete(listener);
  };
  return {
    get,
    subscribe,
    set(changes: Partial<State>) {
      state = { ...state, ...changes };
      listeners.forEach((listener) => listener());
    },
    /** `select` takes one value out of the state; a record or list that it makes anew never keeps still. */
    useValue: <Value>(select: (state: State) => Value): Value => useStoreValue({ get, subscribe }, select),
  };
}

/** `useValue` of a store that comes as a prop: React Compiler leaves out components that call a hook of a prop. */
export function useStoreValue<State, Value>(
  { get, subscribe }: { get: () => State; subscribe: (listener: () => void) => () => void },
  select: (state: State) => Value,
): Value {
  const getValue = () => select(get());
  return useSyncExternalStore(subscribe, getValue, getValue);
}
