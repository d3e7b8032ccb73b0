import { Image } from 'expo-image';
import { DeviceMotion } from 'expo-sensors';
import { useEffect } from 'react';
import { Platform, StyleSheet, useWindowDimensions } from 'react-native';
import Animated, { useAnimatedStyle, useReducedMotion, useSharedValue } from 'react-native-reanimated';
import { useIsSeen } from '@/utils/shell/use-is-foreground';
import { createTiltFollower } from '@/utils/timetable/tilt';

const READING_PAUSE = 32;

/** A picture behind the whole screen. It drifts a little when the phone is tilted, unless motion is reduced. */
export default function PictureBackground({ uri, onError }: { uri: string; onError: () => void }) {
  const { width, height } = useWindowDimensions();
  const prefersStill = useReducedMotion();
  // Browsers don't tell how the phone is held.
  const isStill = prefersStill || Platform.OS === 'web';
  const isSeen = useIsSeen();
  const x = useSharedValue(0);
  const y = useSharedValue(0);

  useEffect(() => {
    if (isStill || !isSeen) return;
    const follow = createTiltFollower(width, height);
    let reading: { remove: () => void } | undefined;
    let isOver = false;
    DeviceMotion.setUpdateInterval(READING_PAUSE);
    DeviceMotion.isAvailableAsync().then(
      (available) => {
        if (!available || isOver) return;
        reading = DeviceMotion.addListener(({ rotation, orientation }) => {
          if (!rotation) return;
          const place = follow({ ...rotation, orientation });
          x.set(place.x);
          y.set(place.y);
        });
      },
      () => {},
    );
    return () => {
      isOver = true;
      reading?.remove();
      x.set(0);
      y.set(0);
    };
  }, [isStill, isSeen, width, height, x, y]);

  // A little larger than the screen, so that no edge shows while it drifts.
  const drift = useAnimatedStyle(() => ({
    transform: [{ scale: 1.05 }, { translateX: x.get() }, { translateY: y.get() }],
  }));
  return (
    <Animated.View style={[StyleSheet.absoluteFill, drift]}>
      <Image source={uri} style={StyleSheet.absoluteFill} contentFit="cover" onError={onError} />
    </Animated.View>
  );
}
