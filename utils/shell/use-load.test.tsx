/** @jest-environment jsdom */
import { act } from 'react';
import { createRoot } from 'react-dom/client';
import { handleExpiredSession, tokenManager } from '@/utils/http/session';
import { useLoad } from './use-load';

Object.assign(globalThis, { IS_REACT_ACT_ENVIRONMENT: true });

test('a screen shows the newest answer of its own record, and keeps it when a reload fails', async () => {
  const calls: { id: string; answer: (data: string) => void; refuse: (message: string) => void }[] = [];
  const get = (id: string) =>
    new Promise<{ success: boolean; data: string; message?: string }>((resolve) => {
      calls.push({
        id,
        answer: (data) => resolve({ success: true, data }),
        refuse: (message) => resolve({ success: false, data: '', message }),
      });
    });

  let seen!: ReturnType<typeof useLoad<{ success: boolean; data: string }>>;
  function Screen({ id }: { id: string }) {
    seen = useLoad(() => get(id), [id]);
    return null;
  }

  const root = createRoot(document.createElement('div'));
  const show = (id: string) => act(async () => root.render(<Screen id={id} />));
  await show('a');
  await show('b');
  expect(seen).toMatchObject({ data: undefined, loading: true });
  await act(async () => calls[1].answer('B'));
  await act(async () => calls[0].answer('A'));
  expect(seen).toMatchObject({ data: 'B', loading: false });

  await act(async () => seen.reload());
  expect(seen).toMatchObject({ data: 'B', loading: true });
  await act(async () => calls[2].refuse('No'));
  expect(seen).toMatchObject({ data: 'B', loading: false, error: { message: 'No' } });

  // A save that began before the reload ends during it.
  const { change } = seen;
  await act(async () => seen.reload());
  await act(async () => change(() => 'B, changed'));
  await act(async () => calls[3].answer('B'));
  expect(seen).toMatchObject({ data: 'B, changed', loading: true });

  await show('c');
  expect(seen.data).toBeUndefined();
  expect(calls.map((call) => call.id)).toEqual(['a', 'b', 'b', 'b', 'b', 'c']);
  act(() => root.unmount());
});

test('what a student sees stays while they sign in again, and is gone for another one', async () => {
  let load = async () => 'mine';
  let seen!: ReturnType<typeof useLoad<string>>;
  function Screen() {
    seen = useLoad(() => load(), [], { needsAccount: true });
    return null;
  }
  const signIn = async (token: string, _id: string) => void (await tokenManager.setToken(token, { _id }));

  await signIn('first', 'lin');
  const root = createRoot(document.createElement('div'));
  await act(async () => root.render(<Screen />));
  await act(() => handleExpiredSession('first'));
  expect(seen).toMatchObject({ data: 'mine', guest: true });
  await act(() => signIn('second', 'lin'));
  expect(seen).toMatchObject({ data: 'mine', guest: false });

  await act(() => handleExpiredSession('second'));
  load = () => new Promise(() => {});
  await act(() => signIn('third', 'noor'));
  expect(seen).toMatchObject({ data: undefined, loading: true });
  act(() => root.unmount());
});

test('a guest’s 401 begins no load anew: it would be answered the same without end', async () => {
  await tokenManager.removeToken();
  const load = jest.fn(async () => {
    await handleExpiredSession(null);
    throw new Error('Who are you?');
  });
  function Screen() {
    useLoad(load);
    return null;
  }
  const root = createRoot(document.createElement('div'));
  await act(async () => root.render(<Screen />));
  await act(() => new Promise((later) => setTimeout(later, 50)));
  expect(load).toHaveBeenCalledTimes(1);
  act(() => root.unmount());
});
