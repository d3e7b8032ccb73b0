import { StyleSheet, View } from 'react-native';
import { Gesture, GestureDetector } from 'react-native-gesture-handler';
import { scheduleOnRN } from 'react-native-worklets';

/** Along the left edge of a page, a swipe to the right goes back: a page of the web keeps every other touch. */
export function EdgeSwipe({ onBack }: { onBack: () => void }) {
  const pan = Gesture.Pan()
    .activeOffsetX(20)
    .onEnd(({ translationX }) => {
      if (translationX > 44) scheduleOnRN(onBack);
    });
  return (
    <GestureDetector gesture={pan}>
      <View style={styles.edge} />
    </GestureDetector>
  );
}

const styles = StyleSheet.create({ edge: { position: 'absolute', left: 0, top: 0, bottom: 0, width: 28 } });
