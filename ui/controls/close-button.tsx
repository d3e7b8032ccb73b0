import { View } from 'react-native';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';
import { Icon } from './icon';
import { Pressable } from './pressable';

/** The cross at the top right of a sheet. */
export function CloseButton({ onPress, disabled }: { onPress: () => void; disabled?: boolean }) {
  const { t } = useLanguage();
  const styles = useStyles();
  return (
    <Pressable label={t('schedule.import.localParseClose')} disabled={disabled} onPress={onPress} style={styles.button}>
      <View style={styles.circle}>
        <Icon name="close" size={20} color="textSecondary" />
      </View>
    </Pressable>
  );
}

const useStyles = makeStyles((theme) => ({
  button: { width: 44, height: 44, alignItems: 'center', justifyContent: 'center' },
  circle: { width: 32, height: 32, borderRadius: 16, alignItems: 'center', justifyContent: 'center', backgroundColor: theme.fill },
}));
