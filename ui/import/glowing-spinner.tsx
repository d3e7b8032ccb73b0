import { useEffect } from 'react';
import { StyleSheet } from 'react-native';
import Animated, {
  cancelAnimation,
  Easing,
  useAnimatedStyle,
  useSharedValue,
  withRepeat,
  withTiming,
} from 'react-native-reanimated';
import Svg, { Circle, LinearGradient, Stop } from 'react-native-svg';

const VIOLET = 'rgb(186, 66, 255)';
const CYAN = 'rgb(0, 225, 255)';

/** A ring that turns for as long as it is shown. */
export function GlowingSpinner() {
  const turn = useSharedValue(0);
  useEffect(() => {
    turn.set(withRepeat(withTiming(360, { duration: 1700, easing: Easing.linear }), -1));
    return () => {
      cancelAnimation(turn);
      turn.set(0);
    };
  }, [turn]);
  const turned = useAnimatedStyle(() => ({ transform: [{ rotate: `${turn.get()}deg` }] }));

  return (
    <Animated.View style={[styles.ring, turned]} role="progressbar">
      <Svg width={100} height={100}>
        <LinearGradient id="ring" x1="0" y1="0" x2="0" y2="1">
          <Stop offset="0" stopColor={VIOLET} />
          <Stop offset="1" stopColor={CYAN} />
        </LinearGradient>
        <Circle cx={50} cy={50} r={45} stroke="url(#ring)" strokeWidth={10} strokeLinecap="round" fill="none" />
      </Svg>
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  ring: { width: 100, height: 100, borderRadius: 50, boxShadow: '0 0 24px rgba(186, 66, 255, 0.35)' },
});
