import PlatformSlider from '@react-native-community/slider';
import { use, useRef } from 'react';
import { useTheme } from '@/ui/providers/theme';
import type { SliderProps } from './form';
import { StillContext } from './still';

export function Slider({ label, value, min, max, step, text, onSlide, onChange }: SliderProps) {
  const { theme } = useTheme();
  const isHeld = useRef(false);
  return (
    <PlatformSlider
      accessibilityLabel={label}
      accessibilityValue={{ text }}
      value={value}
      minimumValue={min}
      maximumValue={max}
      step={step}
      disabled={use(StillContext)}
      onSlidingStart={() => {
        isHeld.current = true;
      }}
      // A screen reader and a keyboard move the thumb without holding it, and never let it go.
      onValueChange={(next) => (isHeld.current ? onSlide : onChange)?.(next)}
      onSlidingComplete={(next) => {
        isHeld.current = false;
        onChange(next);
      }}
      minimumTrackTintColor={theme.brand}
      maximumTrackTintColor={theme.border}
      thumbTintColor={theme.brand}
      style={{ height: 44, marginHorizontal: -8 }}
    />
  );
}
