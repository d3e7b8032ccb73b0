import { use } from 'react';
import { StillContext } from './still';

interface AppSwitchProps {
  label: string;
  value: boolean;
  disabled?: boolean;
  onValueChange: (value: boolean) => void;
}

/** The browser's own box, in the shape of a phone's switch: see `switchLook`. */
export function AppSwitch({ label, value, disabled, onValueChange }: AppSwitchProps) {
  const isStill = use(StillContext);
  return (
    <input
      type="checkbox"
      role="switch"
      aria-label={label}
      checked={value}
      disabled={disabled}
      onChange={({ target }) => !isStill && onValueChange(target.checked)}
    />
  );
}
