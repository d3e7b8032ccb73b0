import { Linking } from 'react-native';
import { translate } from '@/i18n/lookup';
import { toastInfo } from '@/utils/dialogs';

/** Opens the app's own page in the system's settings; false when the phone has none, which the student is told. */
export const openSettings = (): Promise<boolean> =>
  Linking.openSettings().then(
    () => true,
    () => {
      toastInfo(translate('common.openSettingsNotSupported'));
      return false;
    },
  );
