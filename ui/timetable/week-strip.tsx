import { ImpactFeedbackStyle } from 'expo-haptics';
import { useLayoutEffect, useRef, useState } from 'react';
import { ScrollView, useWindowDimensions, View, type NativeScrollEvent, type NativeSyntheticEvent } from 'react-native';
import { triggerImpactHaptic } from '@/utils/shell/haptics';
import type { WeekStripProps } from './week-pager';

/** So long nothing moves, then no finger holds the strip any more. */
const STILL = 2_000;

/** The phone slides the weeks by itself and rests on whole ones. */
export function WeekStrip(props: WeekStripProps) {
  // Not rounded: a week must fill the screen to the pixel, else the last weeks of a term rest askew.
  const { width } = useWindowDimensions();
  // Another width or number of weeks lays them out anew, on the one that is seen. Told to go to a week that has only just
  // come, a phone sets off before that is there, and ends at the last one of before.
  return width > 0 && <Strip key={`${width} ${props.weeks}`} width={width} {...props} />;
}

function Strip({ width, week, weeks, onWeekChange, renderWeek }: WeekStripProps & { width: number }) {
  /** Stays as it was: told of another place, the phone would jump there in the middle of a swipe. */
  const [start] = useState({ x: (week - 1) * width, y: 0 });
  const strip = useRef<ScrollView>(null);
  /** The week that the strip stands on; while it moves, the nearest one. */
  const seen = useRef(week);
  const settled = useRef(week);
  const pause = useRef<ReturnType<typeof setTimeout>>(undefined);

  // Before another touch is heard: after two quick swipes the first one's week must not come back.
  useLayoutEffect(() => {
    if (seen.current === week) return;
    seen.current = settled.current = week;
    strip.current?.scrollTo({ x: (week - 1) * width, animated: false });
  }, [week, width]);

  /** From the edge of the screen, Android takes a swipe for its own "back", and leaves the strip between two weeks. */
  const straighten = () => strip.current?.scrollTo({ x: (seen.current - 1) * width, animated: true });

  const weekAt = ({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) =>
    Math.min(weeks, Math.max(1, Math.round(nativeEvent.contentOffset.x / width) + 1));

  return (
    <ScrollView
      ref={strip}
      horizontal
      pagingEnabled
      directionalLockEnabled
      nestedScrollEnabled
      showsHorizontalScrollIndicator={false}
      keyboardShouldPersistTaps="handled"
      contentOffset={start}
      scrollEventThrottle={16}
      onScroll={(event) => {
        clearTimeout(pause.current);
        pause.current = setTimeout(straighten, STILL);
        const passing = weekAt(event);
        if (passing === seen.current) return;
        seen.current = passing;
        onWeekChange(passing);
      }}
      onMomentumScrollEnd={(event) => {
        const rest = weekAt(event);
        if (rest !== settled.current) void triggerImpactHaptic(ImpactFeedbackStyle.Light);
        settled.current = rest;
      }}
    >
      {Array.from({ length: weeks }, (_, index) => (
        // Screen readers find only the week that is seen.
        <View key={index} style={{ width }} aria-hidden={index + 1 !== week}>
          {renderWeek(index + 1)}
        </View>
      ))}
    </ScrollView>
  );
}
