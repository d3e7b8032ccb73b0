import AsyncStorage from '@react-native-async-storage/async-storage';
import { isHapticFeedbackEnabled, setHapticFeedbackEnabled } from './haptics';

test('a change made while the setting is still being read wins, and a failed one is taken back', async () => {
  const firstRead = isHapticFeedbackEnabled();
  await setHapticFeedbackEnabled(false);
  expect(await firstRead).toBe(false);

  jest.mocked(AsyncStorage.setItem).mockRejectedValueOnce(new Error('full'));
  const failing = setHapticFeedbackEnabled(true);
  expect(await isHapticFeedbackEnabled()).toBe(true);
  await expect(failing).rejects.toThrow('full');
  expect(await isHapticFeedbackEnabled()).toBe(false);
});
