import { useIsFocused } from 'expo-router';
import { useState, type ReactNode } from 'react';
import { Modal, Platform, Pressable } from 'react-native';
import { GestureHandlerRootView } from 'react-native-gesture-handler';
import Animated, { useAnimatedStyle, useSharedValue } from 'react-native-reanimated';
import { makeStyles } from '@/ui/providers/styles';
import { useIsDialogOpen } from '@/utils/dialogs';
import { useLayer } from '@/utils/shell/layers';
import { Held, usePresence } from './presence';
import { StillContext } from './still';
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
  /** It is the dialog itself. */
  isDialog?: boolean;
  children: ReactNode;
}

/** In the browser even −1 could be focused, and was when one layer gave way to the next: that one then opened in silence. */
export const UNREACHABLE = Platform.select<object>({ web: { tabIndex: null }, default: { focusable: false, tabIndex: -1 } });

/**
 * A layer above everything, with the dimmed screen behind it. Focus stays inside while it is open. It would hide another
 * page, too: while one stands above its own, the layer is gone with what it holds, and then comes back. Nor does it cover a
 * dialog: what is to open while one is read opens afterwards.
 */
export function Overlay({
  visible: isOpen,
  onClose,
  place = 'bottom',
  closesOnTapBeside = true,
  faint = false,
  margin = 0,
  isDialog = false,
  children,
}: OverlayProps) {
  const styles = useStyles();
  const mayOpen = !useIsDialogOpen() || isDialog;
  const [wasVisible, setWasVisible] = useState(false);
  const visible = useIsFocused() && isOpen && (mayOpen || wasVisible);
  if (visible !== wasVisible) setWasVisible(visible);
  useLayer(visible);
  const { mounted, progress } = usePresence(visible);
  useFocusReturn(mounted);
  const height = useSharedValue(480);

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
      // While it leaves, a second press closes nothing more.
      onRequestClose={visible ? onClose : undefined}
    >
      <GestureHandlerRootView style={[styles.screen, styles[place]]} pointerEvents={visible ? 'auto' : 'none'}>
        <Animated.View
          style={[styles.content, place === 'full' && styles.whole, { paddingHorizontal: margin }, content]}
          pointerEvents="box-none"
          // Takes the first focus, so that a field doesn't bring up the keyboard.
          tabIndex={-1}
          onLayout={(event) => height.set(event.nativeEvent.layout.height)}
        >
          {/* A question about what is being saved can be answered. */}
          <StillContext value={false}>
            <Held still={!visible}>{children}</Held>
          </StillContext>
        </Animated.View>
        <Animated.View style={[styles.backdrop, faint && styles.faint, backdrop]}>
          {/* Screen readers and keyboards have the back button for this. */}
          <Pressable
            {...UNREACHABLE}
            accessible={false}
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
