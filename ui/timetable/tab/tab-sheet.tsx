import { useRef, type ReactNode } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import Animated, { useAnimatedStyle, useSharedValue } from 'react-native-reanimated';
import { Held, usePresence } from '@/ui/controls/presence';
import { useBackPress } from '@/ui/controls/use-back-press';
import { useFocusReturn } from '@/ui/controls/use-focus-return';
import { UNSEEN } from '@/ui/timetable/drag';

interface TabSheetProps {
  visible: boolean;
  /** What the screen reader says when it opens. */
  title: string;
  /** Called by the back button, and by a tap beside the sheet unless the timetable keeps that for itself. */
  onClose: () => void;
  keepsTimetable?: boolean;
  /** How far above the end of the tab it lies. */
  bottom?: number;
  children: ReactNode;
}

/** A sheet within the tab. The week beside it stays bright, since it shows what is being changed. */
export function TabSheet({ visible, title, onClose, keepsTimetable = false, bottom = 0, children }: TabSheetProps) {
  const { mounted, progress } = usePresence(visible);
  const height = useSharedValue(480);
  const sheet = useRef<View>(null);
  useFocusReturn(mounted, sheet);
  useBackPress(visible, onClose);
  const rising = useAnimatedStyle(() => ({
    transform: [{ translateY: (1 - progress.get()) * (height.get() + bottom) }],
  }));

  if (!mounted) return null;
  return (
    <View style={[styles.layer, { paddingBottom: bottom }]}>
      {!keepsTimetable && (
        // Screen readers and keyboards have the back button for this.
        <Pressable
          accessible={false}
          focusable={false}
          tabIndex={-1}
          aria-hidden
          testID="beside"
          style={styles.beside}
          onPress={onClose}
        />
      )}
      <Animated.View
        ref={sheet}
        role="dialog"
        aria-label={title}
        tabIndex={-1}
        style={[styles.sheet, rising]}
        onLayout={(event) => height.set(event.nativeEvent.layout.height)}
      >
        <Held still={!visible}>{children}</Held>
      </Animated.View>
    </View>
  );
}

const styles = StyleSheet.create({
  layer: { ...StyleSheet.absoluteFill, justifyContent: 'flex-end', alignItems: 'center', pointerEvents: 'box-none' },
  beside: { ...StyleSheet.absoluteFill, backgroundColor: UNSEEN },
  sheet: { width: '100%', maxWidth: 560 },
});
