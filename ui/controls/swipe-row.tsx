import { useEffect, useState, type ReactNode } from 'react';
import { View, type StyleProp, type ViewStyle } from 'react-native';
import { Gesture, GestureDetector } from 'react-native-gesture-handler';
import Animated, { useAnimatedStyle, useSharedValue, withTiming } from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';
import type { Theme } from '@/ui/providers/palette';
import { makeStyles } from '@/ui/providers/styles';
import { choose } from '@/utils/dialogs';
import { Icon, type IconName } from './icon';
import { Pressable } from './pressable';
import { Text } from './text';

export interface SwipeAction {
  title: string;
  icon: IconName;
  color: Extract<keyof Theme, 'brandFill' | 'dangerFill'>;
  onPress: () => void;
}

/** Rows of one list: at most one of them shows its actions. */
export function createSwipeGroup() {
  let opened: (() => void) | undefined;
  return {
    /** Closes the open row; false when there is none. */
    close(): boolean {
      const close = opened;
      opened = undefined;
      close?.();
      return !!close;
    },
    open(close: () => void) {
      if (close !== opened) this.close();
      opened = close;
    },
    forget(close: () => void) {
      if (close === opened) opened = undefined;
    },
  };
}

export type SwipeGroup = ReturnType<typeof createSwipeGroup>;

const ACTION_WIDTH = 76;
/** The row follows the finger at half its pace. */
const FRICTION = 2;
/** So far it is drawn aside before it stays open. */
const OPENS_AT = 40;

interface SwipeRowProps {
  group: SwipeGroup;
  /** Without any there is nothing to swipe for. */
  actions: readonly SwipeAction[];
  /** What the row is about, above the menu of its actions. */
  title: string;
  /** For the screen reader. */
  label: string;
  onPress: () => void;
  /** Folds the row away; whoever removes it waits for `FOLDING`. */
  isLeaving?: boolean;
  style?: StyleProp<ViewStyle>;
  children: ReactNode;
}

/** Milliseconds. */
export const FOLDING = 200;

/**
 * A row of a list that opens something. Drawn to the left, it uncovers what else can be done with it; held, or clicked
 * with the other button, it offers the same as a menu.
 */
export function SwipeRow({ group, actions, title, label, onPress, isLeaving = false, style, children }: SwipeRowProps) {
  const styles = useStyles();
  const width = actions.length * ACTION_WIDTH;
  const shift = useSharedValue(0);
  const start = useSharedValue(0);
  // A long list draws the actions of the touched row only.
  const [isTouched, setTouched] = useState(false);
  const shifted = useAnimatedStyle(() => ({ transform: [{ translateX: shift.get() }] }));
  const [close] = useState(() => () => shift.set(withTiming(0, { duration: 200 })));

  useEffect(() => () => group.forget(close), [group, close]);

  const settle = (opens: boolean) => {
    if (opens) group.open(close);
    else group.forget(close);
  };

  const pan = Gesture.Pan()
    .enabled(width > 0)
    .activeOffsetX([-10, 10])
    .failOffsetY([-12, 12])
    .onStart(() => {
      start.set(shift.get());
      scheduleOnRN(setTouched, true);
    })
    .onUpdate(({ translationX }) => {
      shift.set(Math.max(-width, Math.min(0, start.get() + translationX / FRICTION)));
    })
    .onEnd(({ translationX }) => {
      const drawn = translationX / FRICTION;
      const opens = start.get() < 0 ? drawn < OPENS_AT : drawn < -OPENS_AT;
      shift.set(withTiming(opens ? -width : 0, { duration: 200 }));
      scheduleOnRN(settle, opens);
    });

  async function offer() {
    const answers = Object.fromEntries(actions.map((action, place) => [place, action.title]));
    const answer = actions.length ? await choose({ title, answers }) : undefined;
    if (answer !== undefined) actions[Number(answer)].onPress();
  }

  /** The mouse's other button and the keyboard's menu key; a held finger is known already. */
  const byMenu = {
    onContextMenu: (event: { defaultPrevented: boolean; preventDefault: () => void }) => {
      if (event.defaultPrevented || !actions.length) return;
      event.preventDefault();
      void offer();
    },
  };

  return (
    <Animated.View style={[styles.frame, isLeaving && styles.leaving, style]}>
      {isTouched && (
        <View style={styles.actions}>
          {actions.map((action) => (
            <Pressable
              key={action.title}
              label={action.title}
              onPress={action.onPress}
              style={[styles.action, styles[action.color]]}
            >
              <Icon name={action.icon} size={20} color="onBrand" />
              <Text numberOfLines={2} maxFontSizeMultiplier={1.2} style={styles.title}>
                {action.title}
              </Text>
            </Pressable>
          ))}
        </View>
      )}
      <GestureDetector gesture={pan} touchAction="pan-y">
        <Animated.View style={shifted}>
          <Pressable
            label={label}
            onPress={() => group.close() || onPress()}
            onLongPress={offer}
            {...byMenu}
            accessibilityActions={actions.map((action, place) => ({ name: String(place), label: action.title }))}
            onAccessibilityAction={({ nativeEvent }) => actions[Number(nativeEvent.actionName)]?.onPress()}
            pressedOpacity={1}
          >
            {children}
          </Pressable>
        </Animated.View>
      </GestureDetector>
    </Animated.View>
  );
}

const useStyles = makeStyles((theme) => ({
  frame: {
    overflow: 'hidden',
    maxHeight: 240,
    transitionProperty: ['maxHeight', 'opacity'],
    transitionDuration: FOLDING,
  },
  leaving: { maxHeight: 0, opacity: 0 },
  actions: { position: 'absolute', top: 0, right: 0, bottom: 0, flexDirection: 'row' },
  action: { width: ACTION_WIDTH, paddingHorizontal: 4, gap: 4, alignItems: 'center', justifyContent: 'center' },
  brandFill: { backgroundColor: theme.brandFill },
  dangerFill: { backgroundColor: theme.dangerFill },
  title: { color: theme.onBrand, fontSize: 12, lineHeight: 16, fontWeight: '600', textAlign: 'center' },
}));
