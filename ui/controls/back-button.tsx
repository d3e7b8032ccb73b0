import { View } from 'react-native';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';
import { useTheme } from '@/ui/providers/theme';
import { Icon, type IconName } from './icon';
import { Pressable } from './pressable';

interface BackButtonProps {
  onPress: () => void;
  /** For a header whose background has colours of its own. */
  color?: string;
}

/** The way back at the top left of a screen. */
export function BackButton({ onPress, color }: BackButtonProps) {
  const { t } = useLanguage();
  return <RoundButton icon="chevron-back" size={24} label={t('common.back')} onPress={onPress} color={color} />;
}

interface RoundButtonProps extends BackButtonProps {
  icon: IconName;
  size?: number;
  label: string;
}

/** A button at the top of a screen, on half-white ground. */
export function RoundButton({ icon, size = 22, label, onPress, color }: RoundButtonProps) {
  const { isDark } = useTheme();
  const styles = useStyles();
  return (
    <Pressable label={label} style={styles.button} onPress={onPress}>
      <View style={styles.circle}>
        <Icon name={icon} size={size} color={color ?? (isDark ? '#fff' : '#303133')} />
      </View>
    </Pressable>
  );
}

const useStyles = makeStyles((_, isDark) => ({
  /** Reaches 44 around what is seen. */
  button: { padding: 2, margin: -2 },
  circle: {
    width: 40,
    height: 40,
    borderRadius: 20,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: isDark ? 'rgba(255,255,255,0.1)' : 'rgba(255,255,255,0.5)',
  },
}));
