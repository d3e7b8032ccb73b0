import { use, type Ref } from 'react';
import {
  Platform,
  Pressable as PlatformPressable,
  type AccessibilityRole,
  type PressableProps as PlatformPressableProps,
  type StyleProp,
  type View,
  type ViewStyle,
} from 'react-native';
import { StillContext } from './still';

export interface PressableProps
  extends Omit<PlatformPressableProps, 'accessibilityLabel' | 'accessibilityRole' | 'aria-label' | 'role' | 'style'> {
  /** What a press does, for the screen reader. */
  label: string;
  /** "button" unless something else is said. */
  role?: AccessibilityRole;
  /** For tabs and choices. */
  selected?: boolean;
  /** For check boxes and radio buttons. */
  checked?: boolean;
  /** For what opens and closes. */
  expanded?: boolean;
  /** How much of it is seen while it is held. */
  pressedOpacity?: number;
  style?: StyleProp<ViewStyle>;
  ref?: Ref<View>;
}

const NOTHING = { onPress: undefined, onLongPress: undefined, onAccessibilityAction: undefined };

/** Anything that can be pressed. It dims while it is held. */
export function Pressable({
  label,
  role = 'button',
  selected,
  checked,
  expanded,
  pressedOpacity = 0.7,
  style,
  disabled,
  ...rest
}: PressableProps) {
  return (
    <PlatformPressable
      {...(role === 'button' && Platform.OS === 'web' ? { 'aria-pressed': selected } : { 'aria-selected': selected })}
      aria-checked={checked}
      aria-expanded={expanded}
      {...rest}
      {...(use(StillContext) && NOTHING)}
      disabled={disabled}
      accessibilityRole={role}
      accessibilityLabel={label}
      {...(Platform.OS === 'web' && role !== 'button' && role !== 'link' && pressBySpace(rest as object))}
      style={({ pressed }) => [style, pressed && { opacity: pressedOpacity }]}
    />
  );
}

/** The browser's press handling knows the space bar for buttons only, not for what is ticked or chosen. */
const pressBySpace = ({ onKeyDown }: { onKeyDown?: (event: KeyPress) => void } & object) => ({
  onKeyDown(event: KeyPress) {
    onKeyDown?.(event);
    if (event.key !== ' ') return;
    event.preventDefault();
    if (!event.repeat) event.currentTarget.click();
  },
});

interface KeyPress {
  key: string;
  repeat: boolean;
  preventDefault: () => void;
  currentTarget: { click: () => void };
}
