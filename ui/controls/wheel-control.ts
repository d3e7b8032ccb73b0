import type { ViewProps } from 'react-native';
import type { WheelControl } from './wheel';

/** The screen reader turns the wheel by swiping up and down on it. */
export const useWheelControl = ({ label, valueText, step }: WheelControl): ViewProps => ({
  accessible: true,
  accessibilityRole: 'adjustable',
  accessibilityLabel: label,
  accessibilityValue: { text: valueText },
  accessibilityActions: [{ name: 'increment' }, { name: 'decrement' }],
  onAccessibilityAction: ({ nativeEvent }) => step(nativeEvent.actionName === 'increment' ? 1 : -1),
});
