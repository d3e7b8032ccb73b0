import { View } from 'react-native';
import { Gesture, GestureDetector } from 'react-native-gesture-handler';
import { useSharedValue } from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';
import { newestTouch } from '@/utils/shell/layers';
import { dragShift, LIFT_DELAY, TAP_DISTANCE, type GridPoint, type GridTouchProps } from './drag';

/** Reads the touches of a whole week: a tap, or a long press that drags a card. */
export function GridTouch({ children, style, onTap, canLift, onLift, onDrop }: GridTouchProps) {
  const width = useSharedValue(0);
  const answer = (point: GridPoint) => {
    if (!newestTouch.isTaken) onTap(point);
  };

  const tap = Gesture.Tap()
    .maxDuration(220)
    .maxDistance(TAP_DISTANCE)
    .onEnd(({ x, y }, succeeded) => {
      if (succeeded) scheduleOnRN(answer, { x, y, width: width.get() });
    });

  const drag = Gesture.Pan()
    .activateAfterLongPress(LIFT_DELAY)
    .shouldCancelWhenOutside(false)
    .onTouchesDown(({ allTouches: [{ x, y }] }, manager) => {
      if (!canLift({ x, y, width: width.get() })) manager.fail();
    })
    .onStart(({ x, y }) => {
      dragShift.set({ x: 0, y: 0 });
      scheduleOnRN(onLift, { x, y, width: width.get() });
    })
    .onUpdate(({ translationX, translationY }) => dragShift.set({ x: translationX, y: translationY }))
    .onEnd(({ translationX, translationY }, succeeded) =>
      scheduleOnRN(onDrop, succeeded ? { x: translationX, y: translationY } : undefined),
    );

  return (
    <GestureDetector gesture={Gesture.Race(drag, tap)}>
      <View style={style} onLayout={({ nativeEvent }) => width.set(nativeEvent.layout.width)}>
        {children}
      </View>
    </GestureDetector>
  );
}
