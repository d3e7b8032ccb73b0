import { AppState } from 'react-native';
import { translate } from '@/i18n/lookup';
import { Alert } from '@/utils/dialogs';

/** A phone that has just woken up is often still without a connection; that isn't worth an alert. */
const START_GRACE = 3_000;
const FOREGROUND_GRACE = 2_500;
const NETWORK_ALERT_INTERVAL = 15_000;

const startedAt = Date.now();
let inForegroundSince = startedAt;
let mutedUntil = 0;
let lastNetworkAlert = 0;
let alertIsOpen = false;

let lastState = AppState.currentState;
AppState.addEventListener('change', (state) => {
  if (state === 'active' && lastState !== 'active') inForegroundSince = Date.now();
  lastState = state;
});

/** Handing over to another app looks like a lost connection; no alert for that long. */
export function suppressNetworkErrorAlertsFor(milliseconds: number) {
  mutedUntil = Math.max(mutedUntil, Date.now() + Math.max(0, milliseconds));
}

/** One alert at a time: what fails while one is open has mostly failed for the same reason. */
export function showErrorAlert(message: string, title = translate('common.error')) {
  if (alertIsOpen) return;
  alertIsOpen = true;
  const onClose = () => {
    alertIsOpen = false;
  };
  Alert.alert(title, message, [{ text: translate('common.confirm'), onPress: onClose }], { onDismiss: onClose });
}

export function alertLostConnection() {
  const now = Date.now();
  if (now - startedAt < START_GRACE || now - inForegroundSince < FOREGROUND_GRACE) return;
  if (now < mutedUntil || now - lastNetworkAlert < NETWORK_ALERT_INTERVAL) return;
  lastNetworkAlert = now;
  showErrorAlert(translate('common.networkConnectionFailed'));
}
