import Constants from 'expo-constants';
import { ActivityIndicator, View } from 'react-native';
import { MenuItem } from '@/ui/controls/menu';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';
import { useAppUpdate } from './use-app-update';

/** The version of the app and the check for a newer one; a red dot says that one is waiting. */
export function UpdateItem() {
  const { t } = useLanguage();
  const styles = useStyles();
  const { step, busy, isWaiting, check } = useAppUpdate();
  const title = t('settings.checkUpdate');

  const values = {
    resting: isWaiting ? '' : `v${Constants.expoConfig?.version ?? '0.0.1'}`,
    checking: t('settings.updateChecking'),
    downloading: t('settings.updateDownloading'),
  };
  const percent = step.at === 'downloading' && step.percent !== undefined ? ` ${step.percent}%` : '';
  const signs = {
    resting: isWaiting ? <View style={styles.dot} /> : undefined,
    checking: <ActivityIndicator size="small" />,
    downloading: <ActivityIndicator size="small" />,
  };

  return (
    <MenuItem
      icon="cloud-download"
      color="#22c55e"
      title={title}
      value={values[step.at] + percent}
      label={step.at === 'resting' && isWaiting ? `${title}, ${t('settings.updateWaiting')}` : undefined}
      disabled={busy}
      onPress={check}
    >
      {signs[step.at]}
    </MenuItem>
  );
}

const useStyles = makeStyles((theme) => ({
  dot: { width: 10, height: 10, borderRadius: 5, backgroundColor: theme.dangerFill },
}));
