import type { ReactNode } from 'react';
import { ScrollView, useWindowDimensions, View } from 'react-native';
import { Gesture, GestureDetector } from 'react-native-gesture-handler';
import Animated, { useAnimatedStyle, useSharedValue, withDelay, withTiming } from 'react-native-reanimated';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { scheduleOnRN } from 'react-native-worklets';
import { makeStyles } from '@/ui/providers/styles';
import { useAndroidModalKeyboardStyle } from './keyboard-style';
import { Overlay } from './overlay';
import { STILL, StillContext } from './still';
import { Text } from './text';

export interface SheetProps {
  visible: boolean;
  title?: string;
  /** Stands still above the content, in place of a title. */
  head?: ReactNode;
  /** Called by a tap beside the sheet, by pulling it down and by the back button. */
  onClose: () => void;
  children: ReactNode;
  /** Stays below the scrolling content: the buttons, side by side. */
  footer?: ReactNode;
  /** False for content that scrolls by itself, a list or a wheel. */
  scroll?: boolean;
  /** The form in it is being sent: until then nothing in it can be changed. */
  still?: boolean;
}

/** A sheet that rises from the bottom, as tall as its content needs. */
export function Sheet({ visible, onClose, ...content }: SheetProps) {
  return (
    <Overlay visible={visible} onClose={onClose}>
      <SheetCard onClose={onClose} {...content} />
    </Overlay>
  );
}

/** How far the sheet is pulled before letting go closes it. */
const CLOSING_PULL = 90;

function SheetCard({ title, head, onClose, children, footer, scroll = true, still = false }: Omit<SheetProps, 'visible'>) {
  const styles = useStyles();
  const insets = useSafeAreaInsets();
  const window = useWindowDimensions();
  const aboveKeyboard = useAndroidModalKeyboardStyle(true);
  const pull = useSharedValue(0);
  const pulled = useAnimatedStyle(() => ({ transform: [{ translateY: pull.get() }] }));

  const pan = Gesture.Pan()
    .activeOffsetY(8)
    .onUpdate((event) => {
      pull.set(Math.max(0, event.translationY));
    })
    .onEnd((event, succeeded) => {
      const closes = succeeded && (event.translationY > CLOSING_PULL || event.velocityY > 900);
      if (closes) scheduleOnRN(onClose);
      // It comes back also when its owner keeps it open, to ask whether to save for instance.
      pull.set(withDelay(closes ? 300 : 0, withTiming(0)));
    });

  return (
    <Animated.View
      style={[
        styles.sheet,
        { maxHeight: window.height - Math.max(insets.top, 24) - 24, paddingBottom: insets.bottom + 16 },
        aboveKeyboard,
        pulled,
      ]}
    >
      <GestureDetector gesture={pan}>
        <View style={styles.head}>
          <View style={styles.grip} />
          {title && (
            <Text variant="heading" role="heading" style={styles.title}>
              {title}
            </Text>
          )}
          {head}
        </View>
      </GestureDetector>
      {scroll ? (
        <ScrollView
          style={styles.scroll}
          contentContainerStyle={[styles.content, still && STILL]}
          keyboardShouldPersistTaps="handled"
        >
          <StillContext value={still}>{children}</StillContext>
        </ScrollView>
      ) : (
        <View style={styles.fixed}>{children}</View>
      )}
      {footer && <View style={styles.footer}>{footer}</View>}
    </Animated.View>
  );
}

const useStyles = makeStyles((theme) => ({
  sheet: {
    width: '100%',
    maxWidth: 560,
    backgroundColor: theme.card,
    borderTopLeftRadius: 20,
    borderTopRightRadius: 20,
  },
  head: { alignItems: 'center', paddingTop: 8, paddingBottom: 12, minHeight: 28 },
  grip: { width: 36, height: 4, borderRadius: 2, backgroundColor: theme.border },
  title: { textAlign: 'center', paddingHorizontal: 24, paddingTop: 10 },
  scroll: { flexGrow: 0, flexShrink: 1 },
  fixed: { flexShrink: 1 },
  content: { paddingHorizontal: 20, paddingBottom: 8 },
  footer: { paddingHorizontal: 20, paddingTop: 12, flexDirection: 'row', gap: 12 },
}));
