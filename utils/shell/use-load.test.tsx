/** @jest-environment jsdom */
import { act } from 'react';
import { createRoot } from 'react-dom/client';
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

  await show('c');
  expect(seen.data).toBeUndefined();
  expect(calls.map((call) => call.id)).toEqual(['a', 'b', 'b', 'c']);
  act(() => root.unmount());
});
