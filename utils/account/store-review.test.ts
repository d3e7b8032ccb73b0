import { isAvailableAsync, requestReview } from 'expo-store-review';
import { buildSettings } from '@/utils/shell/build-settings';
import { requestAutomaticStoreReview } from './store-review';

jest.mock('expo-store-review', () => ({ isAvailableAsync: jest.fn(), requestReview: jest.fn() }));

test('a build for Google Play asks within the app; a store that is missing or refuses was not asked', async () => {
  buildSettings.androidDistribution = 'GooglePlay';
  jest.spyOn(console, 'warn').mockImplementation();
  jest.mocked(isAvailableAsync).mockResolvedValueOnce(false).mockResolvedValue(true);
  jest.mocked(requestReview).mockRejectedValueOnce(new Error('No answer'));
  const ask = () => requestAutomaticStoreReview('debug_page');
  expect([await ask(), await ask(), await ask()]).toEqual([false, false, true]);
});
