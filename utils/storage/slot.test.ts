import AsyncStorage from '@react-native-async-storage/async-storage';
import { removeWhere, text } from './slot';

test('on a full phone the new takes the room of the old, so that the next start finds it', async () => {
  const { setItem } = AsyncStorage;
  const table = text('table').evenWithoutRoom();
  await table.set('old');
  AsyncStorage.setItem = async (key, value) => {
    if (await AsyncStorage.getItem(key)) throw new Error('database or disk is full');
    await setItem(key, value);
  };
  await table.set('new');
  AsyncStorage.setItem = setItem;
  expect([await table.get(), await AsyncStorage.getItem('table')]).toEqual(['new', 'new']);
});

test('a value that Android can never read back gives way to the next one, and any other stays', async () => {
  const { getItem } = AsyncStorage;
  const table = text('table');
  const addAfter = async (failure: string) => {
    await table.set('old');
    AsyncStorage.getItem = () => Promise.reject(new Error(failure));
    await table.update((last) => `${last} new`).catch(() => {});
    AsyncStorage.getItem = getItem;
    return table.get();
  };
  expect(await addAfter('Row too big to fit into CursorWindow requiredPos=0, totalRows=1')).toBe('null new');
  expect(await addAfter('Could not allocate CursorWindow')).toBe('old');
});

test('whoever signs out while a timetable is being kept for the first time leaves nothing of it', async () => {
  const table = text('new table');
  await Promise.all([table.set('mine'), removeWhere((key) => key === table.key)]);
  expect(await table.get()).toBeNull();
});
