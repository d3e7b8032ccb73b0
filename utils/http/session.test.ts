import AsyncStorage from '@react-native-async-storage/async-storage';
import { stored } from '@/utils/storage/stored';
import { tokenManager } from './session';

jest.mock('expo-router', () => ({}));

test.each([
  ['in', () => tokenManager.setToken('next', { _id: 'noor' }), ['last lin t1', '  ', ' noor ', 'next noor ']],
  ['out', () => tokenManager.removeToken(), ['last lin t1', '  ']],
])('an app that is closed while somebody signs %s has no session without its student, and no timetable without a session', async (_, sign, expected) => {
  const { multiSet, multiRemove } = AsyncStorage;
  const found = new Set<string>();
  for (let closedAfter = 0; closedAfter < 9; closedAfter++) {
    await tokenManager.setToken('last', { _id: 'lin' });
    await stored.currentTableId.set('t1');
    let writes = 0;
    const isClosed = () => writes++ >= closedAfter;
    AsyncStorage.multiSet = async (...given) => void (isClosed() || (await multiSet(...given)));
    AsyncStorage.multiRemove = async (...given) => void (isClosed() || (await multiRemove(...given)));
    await sign();
    Object.assign(AsyncStorage, { multiSet, multiRemove });
    const [token, user, tableId] = await Promise.all([stored.token.get(), stored.userInfo.get(), stored.currentTableId.get()]);
    found.add([token, user?._id, tableId].join(' '));
  }
  expect([...found]).toEqual(expected);
});
