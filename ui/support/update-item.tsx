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
  const { progress, busy, isWaiting, check } = useAppUpdate();
  const title = t('settings.checkUpdate');

  const version = isWaiting ? '' : `v${Constants.expoConfig?.version ?? '0.0.1'}`;

  return (
    <MenuItem
      icon="cloud-download"
      color="#22c55e"
      title={title}
      value={progress || version}
      label={!progress && isWaiting ? `${title}, ${t('settings.updateWaiting')}` : undefined}
      disabled={busy}
      onPress={check}
    >
      {progress ? <ActivityIndicator size="small" /> : isWaiting ? <View style={styles.dot} /> : undefined}
    </MenuItem>
  );
}

const useStyles = makeStyles((theme) => ({
  dot: { width: 10, height: 10, borderRadius: 5, backgroundColor: theme.dangerFill },
}));
