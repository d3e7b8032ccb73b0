import type { ViewStyle } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

/** The content of a list that fills the page below the tabs. */
export const useListStyle = (): ViewStyle => ({
  flexGrow: 1,
  padding: 16,
  paddingBottom: useSafeAreaInsets().bottom + 24,
  width: '100%',
  maxWidth: 720,
  alignSelf: 'center',
});
