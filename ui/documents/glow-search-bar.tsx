import { useEffect, useState } from 'react';
import { View } from 'react-native';
import Animated, {
  cancelAnimation,
  useAnimatedStyle,
  useReducedMotion,
  useSharedValue,
  withRepeat,
  withSpring,
  withTiming,
} from 'react-native-reanimated';
import { SearchField } from '@/ui/controls/search-field';
import { makeStyles } from '@/ui/providers/styles';

/** How the light comes and goes. */
const COMING = { mass: 1, stiffness: 303, damping: 25, overshootClamping: true };
const GOING = { mass: 1, stiffness: 375, damping: 31, overshootClamping: true };

interface GlowSearchBarProps {
  value: string;
  onChangeText: (text: string) => void;
  onSubmitEditing: () => void;
  onClear: () => void;
  placeholder?: string;
}

/** A search field with a light around it, which breathes while words are typed. */
export function GlowSearchBar({ value, onChangeText, onSubmitEditing, onClear, placeholder = 'Search...' }: GlowSearchBarProps) {
  const styles = useStyles();
  const isCalm = useReducedMotion();
  const [focused, setFocused] = useState(false);
  const light = useSharedValue(0);
  const pulse = useSharedValue(0);

  useEffect(() => {
    light.set(withSpring(focused ? 1 : 0, focused ? COMING : GOING));
    if (focused && !isCalm) {
      pulse.set(0);
      pulse.set(withRepeat(withTiming(1, { duration: 2000 }), -1, true));
    } else cancelAnimation(pulse);
  }, [focused, isCalm, light, pulse]);

  const edge = useAnimatedStyle(() => ({ opacity: light.get() }));
  const halo = useAnimatedStyle(() => ({ opacity: light.get() * (0.15 + 0.2 * pulse.get()) }));

  return (
    <View style={styles.place}>
      <Animated.View style={[styles.light, styles.halo, halo]} />
      <Animated.View style={[styles.light, styles.edge, edge]} />
      <SearchField
        label={placeholder}
        text={value}
        onChange={onChangeText}
        onSubmit={onSubmitEditing}
        onClear={onClear}
        onFocusChange={setFocused}
        style={styles.field}
      />
    </View>
  );
}

const useStyles = makeStyles((theme) => ({
  place: { flex: 1 },
  field: { height: 44, borderRadius: 22 },
  light: { position: 'absolute', inset: -2, borderRadius: 24, pointerEvents: 'none' },
  edge: { backgroundColor: theme.brand },
  halo: { boxShadow: `0 0 16px ${theme.brand}` },
}));
