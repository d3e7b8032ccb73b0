import { translate } from '@/i18n/lookup';
import { Alert } from '@/utils/dialogs';

let alertIsOpen = false;

/** One alert at a time: what fails while one is open has mostly failed for the same reason. */
export function showErrorAlert(message: string, title = translate('common.error')) {
  if (alertIsOpen) return;
  alertIsOpen = true;
  const onClose = () => {
    alertIsOpen = false;
  };
  Alert.alert(title, message, [{ text: translate('common.confirm'), onPress: onClose }], { onDismiss: onClose });
}
