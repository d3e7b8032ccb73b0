import { ActivityIndicator, type StyleProp, type ViewStyle } from 'react-native';
import type { Theme } from '@/ui/providers/palette';
import { makeStyles } from '@/ui/providers/styles';
import { useTheme } from '@/ui/providers/theme';
import { Icon, type IconName } from './icon';
import { Pressable } from './pressable';
import { Text } from './text';

export interface ButtonProps {
  title: string;
  onPress?: () => void;
  variant?: 'primary' | 'secondary' | 'soft' | 'ghost' | 'quiet' | 'success' | 'destructive';
  size?: 'regular' | 'small';
  icon?: IconName;
  /** Work is under way: it turns and can't be pressed. */
  busy?: boolean;
  disabled?: boolean;
  /** For the screen reader, when the title alone doesn't say it. */
  label?: string;
  /** Place and width; colours belong to the variant. */
  style?: StyleProp<ViewStyle>;
  testID?: string;
}

export function Button({
  title,
  onPress,
  variant = 'primary',
  size = 'regular',
  icon,
  busy = false,
  disabled = false,
  label = title,
  style,
  testID,
}: ButtonProps) {
  const styles = useStyles();
  const { theme } = useTheme();
  const colour = theme[looks[variant].text];
  return (
    <Pressable
      label={label}
      onPress={onPress}
      disabled={disabled || busy}
      aria-busy={busy}
      testID={testID}
      style={[
        styles.button,
        size === 'small' && styles.small,
        { backgroundColor: looks[variant].fill && theme[looks[variant].fill] },
        disabled && styles.disabled,
        style,
      ]}
    >
      {busy ? (
        <ActivityIndicator size="small" color={colour} />
      ) : (
        icon && <Icon name={icon} size={size === 'small' ? 16 : 20} color={looks[variant].text} />
      )}
      <Text style={[styles.title, size === 'small' && styles.smallTitle, { color: colour }]}>{title}</Text>
    </Pressable>
  );
}

const looks: Record<NonNullable<ButtonProps['variant']>, { fill?: keyof Theme; text: keyof Theme }> = {
  primary: { fill: 'brandFill', text: 'onBrand' },
  secondary: { fill: 'fill', text: 'text' },
  soft: { fill: 'brandSoft', text: 'brandText' },
  ghost: { text: 'brandText' },
  quiet: { text: 'textSecondary' },
  success: { fill: 'successFill', text: 'onBrand' },
  destructive: { fill: 'dangerFill', text: 'onBrand' },
};

const useStyles = makeStyles(() => ({
  button: {
    minHeight: 48,
    paddingHorizontal: 20,
    paddingVertical: 10,
    borderRadius: 12,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 8,
  },
  small: { minHeight: 44, paddingHorizontal: 14, paddingVertical: 6, gap: 6 },
  disabled: { opacity: 0.45 },
  title: { fontSize: 16, lineHeight: 22, fontWeight: '600', textAlign: 'center', flexShrink: 1 },
  smallTitle: { fontSize: 14, lineHeight: 20 },
}));
