import { use } from 'react';
import { Switch, type SwitchProps } from 'react-native';
import { useTheme } from '@/ui/providers/theme';
import { StillContext } from './still';

export interface AppSwitchProps extends Omit<SwitchProps, 'accessibilityLabel' | 'aria-label'> {
  /** What is switched, for the screen reader. */
  label: string;
}

export function AppSwitch({ label, ...rest }: AppSwitchProps) {
  const { theme } = useTheme();
  return (
    <Switch
      thumbColor="#ffffff"
      trackColor={{ false: theme.border, true: theme.brandFill }}
      {...rest}
      {...(use(StillContext) && { onValueChange: undefined })}
      accessibilityLabel={label}
    />
  );
}
