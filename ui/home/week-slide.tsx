import { useDeferredValue, useLayoutEffect, useRef, useState, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { Gesture, GestureDetector } from 'react-native-gesture-handler';
import Animated, { useAnimatedStyle, useReducedMotion, useSharedValue, withTiming } from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';
import { weeksBetween } from '@/utils/home/calendar';
import { Framed, Inside } from './frame';

interface WeekSlideProps {
  /** The chosen day; its week is seen. */
  date: Date;
  width: number;
  onTurn: (weeks: -1 | 1) => void;
  /** By so many weeks away from the shown one. */
  renderWeek: (weeks: number) => ReactNode;
}

const SLIDE = { duration: 220 };

/** In points a second: so fast, a short swipe turns the week too. */
const FLICK = 500;

/**
 * One week that is swiped to the next. Every week keeps its place on an endless strip, so that nothing has to be moved
 * back to the middle after a swipe.
 */
export function WeekSlide({ date, width, onTurn, renderWeek }: WeekSlideProps) {
  const [origin] = useState(date);
  const at = weeksBetween(origin, date);
  const isStill = useReducedMotion();
  const x = useSharedValue(0);
  /** Where the strip stands when nobody moves it. */
  const rest = useSharedValue(0);
  /** Where the finger came down. */
  const touched = useSharedValue(0);
  const shown = useRef({ at, width });

  useLayoutEffect(() => {
    const before = shown.current;
    shown.current = { at, width };
    const isNext = before.width === width && Math.abs(before.at - at) === 1;
    rest.set(-at * width);
    x.set(isNext && !isStill ? withTiming(-at * width, SLIDE) : -at * width);
  }, [at, width, isStill, x, rest]);

  const swipe = Gesture.Pan()
    // Whoever scrolls the page doesn't turn a week.
    .activeOffsetX([-10, 10])
    .failOffsetY([-10, 10])
    .onBegin(({ absoluteX }) => {
      touched.set(absoluteX);
    })
    .onUpdate(({ translationX }) => {
      x.set(rest.get() + Math.max(-width, Math.min(width, translationX)));
    })
    .onEnd(({ absoluteX, velocityX }, succeeded) => {
      // While the phone is busy, a swipe comes as a single movement, which the translation leaves out.
      const way = absoluteX - touched.get();
      const isFlick = way * velocityX > 0 && Math.abs(velocityX) > FLICK;
      // From the edge of the screen, Android may take a swipe for its own "back".
      if (succeeded && (isFlick || Math.abs(way) > width / 2)) scheduleOnRN(onTurn, way < 0 ? 1 : -1);
      else x.set(withTiming(rest.get(), SLIDE));
    });

  // The shown week comes first and alone; its neighbours follow before a finger needs them.
  const near = useDeferredValue<number | null>(at, null);
  const drawn = near === null ? [at] : [...new Set([near - 1, near, near + 1, at])].sort((a, b) => a - b);

  const strip = useAnimatedStyle(() => ({ transform: [{ translateX: x.get() }] }));
  const frame = (
    <GestureDetector gesture={swipe} touchAction="pan-y">
      {/* Stays where the finger is; the strip is far away after a few weeks. */}
      <View style={styles.frame}>
        <Animated.View style={[styles.frame, strip]}>
          <Inside />
        </Animated.View>
      </View>
    </GestureDetector>
  );
  return (
    <Framed frame={frame}>
      {drawn.map((week) => {
        const isHidden = week !== at;
        const hidden = { inert: isHidden, 'aria-hidden': isHidden };
        return (
          <View key={week} {...hidden} style={[styles.week, { left: week * width, width }]}>
            {renderWeek(week - at)}
          </View>
        );
      })}
    </Framed>
  );
}

const styles = StyleSheet.create({ frame: { height: '100%' }, week: { position: 'absolute', top: 0 } });
