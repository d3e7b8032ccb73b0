import { memo, useEffect, useState, type ReactNode } from 'react';
import { Modal, Pressable } from 'react-native';
import { GestureHandlerRootView } from 'react-native-gesture-handler';
import Animated, { Easing, useAnimatedStyle, useSharedValue, withTiming } from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';
import { makeStyles } from '@/ui/providers/styles';
import { useFocusReturn } from './use-focus-return';

export interface OverlayProps {
  visible: boolean;
  /** Called by the back button (Escape in the browser) and by a tap beside the content. */
  onClose: () => void;
  /** Content at the bottom slides in from there, as does a page that fills the screen; a card elsewhere grows a little. */
  place?: 'top' | 'bottom' | 'centre' | 'full';
  /** False when only the content itself may close it by touch. */
  closesOnTapBeside?: boolean;
  /** Dims the screen less, where it shows what is being changed. */
  faint?: boolean;
  /** Room kept free at both sides. */
  margin?: number;
  children: ReactNode;
}

/** A layer above everything, with the dimmed screen behind it. Focus stays inside while it is open. */
export function Overlay({
  visible,
  onClose,
  place = 'bottom',
  closesOnTapBeside = true,
  faint = false,
  margin = 0,
  children,
}: OverlayProps) {
  const styles = useStyles();
  const [mounted, setMounted] = useState(visible);
  useFocusReturn(mounted);
  const progress = useSharedValue(0);
  const height = useSharedValue(480);
  if (visible && !mounted) setMounted(true);

  useEffect(() => {
    const timing = { duration: visible ? 260 : 180, easing: Easing.out(Easing.cubic) };
    progress.set(
      withTiming(visible ? 1 : 0, timing, (ended) => {
        if (ended && !visible) scheduleOnRN(setMounted, false);
      }),
    );
  }, [visible, progress]);

  const backdrop = useAnimatedStyle(() => ({ opacity: progress.get() }));
  const content = useAnimatedStyle(() =>
    place === 'bottom' || place === 'full'
      ? { transform: [{ translateY: (1 - progress.get()) * height.get() }] }
      : { opacity: progress.get(), transform: [{ scale: 0.95 + 0.05 * progress.get() }] },
  );

  if (!mounted) return null;
  return (
    <Modal
      transparent
      statusBarTranslucent
      navigationBarTranslucent
      supportedOrientations={['portrait', 'landscape']}
      onRequestClose={onClose}
    >
      <GestureHandlerRootView style={[styles.screen, styles[place]]} pointerEvents={visible ? 'auto' : 'none'}>
        <Animated.View
          style={[styles.content, place === 'full' && styles.whole, { paddingHorizontal: margin }, content]}
          pointerEvents="box-none"
          // Takes the first focus, so that a field doesn't bring up the keyboard.
          tabIndex={-1}
          onLayout={(event) => height.set(event.nativeEvent.layout.height)}
        >
          <Held still={!visible}>{children}</Held>
        </Animated.View>
        <Animated.View style={[styles.backdrop, faint && styles.faint, backdrop]}>
          {/* Screen readers and keyboards have the back button for this. */}
          <Pressable
            accessible={false}
            focusable={false}
            tabIndex={-1}
            aria-hidden
            testID="beside"
            style={styles.beside}
            onPress={closesOnTapBeside ? onClose : undefined}
          />
        </Animated.View>
      </GestureHandlerRootView>
    </Modal>
  );
}

/** While the layer leaves, it shows what it held, even if its owner has cleared the data by now. */
const Held = memo(
  ({ children }: { still: boolean; children: ReactNode }) => children,
  (_, next) => next.still,
);
Held.displayName = 'Held';

const useStyles = makeStyles((theme) => ({
  screen: { flex: 1 },
  top: { justifyContent: 'flex-start' },
  bottom: { justifyContent: 'flex-end' },
  centre: { justifyContent: 'center' },
  full: { justifyContent: 'flex-end' },
  backdrop: { position: 'absolute', inset: 0, backgroundColor: theme.backdrop },
  faint: { backgroundColor: 'rgba(0, 0, 0, 0.2)' },
  beside: { flex: 1 },
  content: { width: '100%', alignItems: 'center', zIndex: 1 },
  whole: { flex: 1 },
}));
