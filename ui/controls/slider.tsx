import PlatformSlider from '@react-native-community/slider';
import { useTheme } from '@/ui/providers/theme';
import type { SliderProps } from './form';

export function Slider({ label, value, min, max, step, text, onSlide, onChange }: SliderProps) {
  const { theme } = useTheme();
  return (
    <PlatformSlider
      accessibilityLabel={label}
      accessibilityValue={{ text }}
      value={value}
      minimumValue={min}
      maximumValue={max}
      step={step}
      onValueChange={onSlide}
      onSlidingComplete={onChange}
      minimumTrackTintColor={theme.brand}
      maximumTrackTintColor={theme.border}
      thumbTintColor={theme.brand}
      style={{ height: 44, marginHorizontal: -8 }}
    />
  );
}
