import AsyncStorage from '@react-native-async-storage/async-storage';
import { text } from './slot';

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
