import { Switch, type SwitchProps } from 'react-native';
import { useTheme } from '@/ui/providers/theme';

export interface AppSwitchProps extends Omit<SwitchProps, 'accessibilityLabel' | 'aria-label'> {
  /** What is switched, for the screen reader. */
  label: string;
}

/** Browsers colour the thumb of a switch that is on separately. */
const thumb = { thumbColor: '#ffffff', activeThumbColor: '#ffffff' };

export function AppSwitch({ label, ...rest }: AppSwitchProps) {
  const { theme } = useTheme();
  return (
    <Switch
      {...thumb}
      trackColor={{ false: theme.border, true: theme.brandFill }}
      {...rest}
      accessibilityLabel={label}
    />
  );
}
