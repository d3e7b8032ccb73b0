import { Linking } from 'react-native';
import { translate } from '@/i18n/lookup';
import { toastInfo } from '@/utils/dialogs';

/** Opens the app's own page in the system's settings, or says that the phone has none. */
export const openSettings = (): Promise<void> =>
  Linking.openSettings().catch(() => toastInfo(translate('common.openSettingsNotSupported')));
