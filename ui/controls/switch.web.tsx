interface AppSwitchProps {
  label: string;
  value: boolean;
  disabled?: boolean;
  onValueChange: (value: boolean) => void;
}

/** The browser's own box, in the shape of a phone's switch: see `switchLook`. */
export const AppSwitch = ({ label, value, disabled, onValueChange }: AppSwitchProps) => (
  <input
    type="checkbox"
    role="switch"
    aria-label={label}
    checked={value}
    disabled={disabled}
    onChange={({ target }) => onValueChange(target.checked)}
  />
);
