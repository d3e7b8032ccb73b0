import { createContext, use, useState, type ReactNode } from 'react';
import { Pressable as PlatformPressable, StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';
import { Gesture, GestureDetector } from 'react-native-gesture-handler';
import Animated, { useAnimatedStyle, useSharedValue, withTiming, type SharedValue } from 'react-native-reanimated';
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

const ACTION_WIDTH = 76;
/** A row follows the finger at half its pace. */
const FRICTION = 2;
/** So far it is drawn aside before it stays open. */
const OPENS_AT = 40;
/** Milliseconds for opening, closing and folding away. */
export const SWIPE_TIME = 200;

/** Shows or hides what lies beneath a row; there is one for each row. */
type ShowRow = (isDrawn: boolean) => void;

/** One place for all rows of a list: at most one of them is drawn aside, and the others cost nothing. */
export function createSwipes(shift: Pick<SharedValue<number>, 'get' | 'set'>) {
  let touched: { show: ShowRow; width: number } | undefined;
  let drawn: typeof touched;
  let start = 0;
  let isSwiping = false;

  const glide = (to: number) => shift.set(withTiming(to, { duration: SWIPE_TIME }));

  /** Closes the open row; false when there is none. */
  function close(): boolean {
    const row = drawn;
    if (!row) return false;
    drawn = undefined;
    glide(0);
    setTimeout(() => {
      if (drawn?.show !== row.show) row.show(false);
    }, SWIPE_TIME);
    return true;
  }

  /** From here on, the touched row follows the finger. */
  function follow() {
    if (drawn?.show === touched?.show) {
      start = shift.get();
      return;
    }
    drawn?.show(false);
    drawn = touched?.width ? touched : undefined;
    shift.set(0);
    // On a phone, what was just set can't be read back yet.
    start = 0;
    drawn?.show(true);
  }

  return {
    shift,
    close,
    /** Closes the row that is open now, once its work is done: another one that was drawn aside meanwhile stays. */
    closeLater() {
      const row = drawn;
      return () => void (drawn === row && close());
    },
    /** The list was touched, maybe beside its rows. A phone may say so only when a quick swipe has begun already. */
    touchList() {
      touched = undefined;
      if (isSwiping) follow();
    },
    /** It was this row. */
    touch(show: ShowRow, width: number) {
      touched = { show, width };
      if (isSwiping) follow();
    },
    begin() {
      isSwiping = true;
      follow();
    },
    draw(by: number) {
      if (drawn) shift.set(Math.max(-drawn.width, Math.min(0, start + by / FRICTION)));
    },
    settle(by: number) {
      isSwiping = false;
      const opens = start < 0 ? by / FRICTION < OPENS_AT : by / FRICTION < -OPENS_AT;
      if (drawn && opens) glide(-drawn.width);
      else close();
    },
  };
}

type Swipes = ReturnType<typeof createSwipes>;

const SwipeContext = createContext<Swipes | null>(null);

/** For the screen around a `SwipeArea`: `close` belongs to its list's `onScrollBeginDrag`. */
export function useSwipes(): Swipes {
  const shift = useSharedValue(0);
  const [swipes] = useState(() => createSwipes(shift));
  return swipes;
}

/** Stands around a list of `SwipeRow`. */
export function SwipeArea({ swipes, children }: { swipes: Swipes; children: ReactNode }) {
  const pan = Gesture.Pan()
    .runOnJS(true)
    .activeOffsetX([-10, 10])
    .failOffsetY([-12, 12])
    .onStart(swipes.begin)
    .onUpdate(({ translationX }) => swipes.draw(translationX))
    .onEnd(({ translationX }) => swipes.settle(translationX));
  return (
    <SwipeContext value={swipes}>
      <GestureDetector gesture={pan} touchAction="pan-y">
        <View style={{ flex: 1 }} {...{ onTouchStartCapture: swipes.touchList }}>
          {children}
        </View>
      </GestureDetector>
    </SwipeContext>
  );
}

interface SwipeRowProps {
  /** Without any there is nothing to swipe for. */
  actions: readonly SwipeAction[];
  /** What the row is about, above the menu of its actions. */
  title: string;
  /** For the screen reader. */
  label: string;
  onPress: () => void;
  /** Folds the row away; whoever removes it waits for `SWIPE_TIME`. */
  isLeaving?: boolean;
  style?: StyleProp<ViewStyle>;
  contentStyle?: StyleProp<ViewStyle>;
  children: ReactNode;
}

/**
 * A row of a list that opens something. Drawn to the left, it uncovers what else can be done with it; held, or clicked
 * with the other button, it offers the same as a menu.
 */
export function SwipeRow({ actions, title, label, onPress, isLeaving, style, contentStyle, children }: SwipeRowProps) {
  const swipes = use(SwipeContext);
  const [isDrawn, show] = useState(false);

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

  const row = (
    <View style={[frame, style]} onTouchStart={() => swipes?.touch(show, actions.length * ACTION_WIDTH)}>
      <Pressable
        label={label}
        onPress={() => swipes?.close() || onPress()}
        onLongPress={offer}
        {...byMenu}
        accessibilityActions={actions.map((action, place) => ({ name: String(place), label: action.title }))}
        onAccessibilityAction={({ nativeEvent }) => actions[Number(nativeEvent.actionName)]?.onPress()}
        pressedOpacity={1}
        style={contentStyle}
      >
        {children}
      </Pressable>
      {swipes && isDrawn && (
        <DrawnRow swipes={swipes} actions={actions} contentStyle={contentStyle}>
          {children}
        </DrawnRow>
      )}
    </View>
  );
  return isLeaving ? <Animated.View style={leaving}>{row}</Animated.View> : row;
}

interface DrawnRowProps extends Pick<SwipeRowProps, 'actions' | 'contentStyle' | 'children'> {
  swipes: Swipes;
}

/** Lies over the row while it is drawn aside: its picture, and beneath it the actions. */
function DrawnRow({ swipes, actions, contentStyle, children }: DrawnRowProps) {
  const styles = useStyles();
  const { shift, close } = swipes;
  const shifted = useAnimatedStyle(() => ({ transform: [{ translateX: shift.get() }] }));
  return (
    <View style={StyleSheet.absoluteFill}>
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
      <Animated.View style={[StyleSheet.absoluteFill, shifted]}>
        <PlatformPressable accessible={false} tabIndex={-1} aria-hidden onPress={close} style={[styles.picture, contentStyle]}>
          {children}
        </PlatformPressable>
      </Animated.View>
    </View>
  );
}

const frame = { overflow: 'hidden' } as const;

const leaving = {
  overflow: 'hidden',
  animationName: { from: { maxHeight: 96, opacity: 1 }, to: { maxHeight: 0, opacity: 0 } },
  animationDuration: SWIPE_TIME,
  animationFillMode: 'forwards',
} as const;

const useStyles = makeStyles((theme) => ({
  actions: { position: 'absolute', top: 0, right: 0, bottom: 0, flexDirection: 'row' },
  action: { width: ACTION_WIDTH, paddingHorizontal: 4, gap: 4, alignItems: 'center', justifyContent: 'center' },
  brandFill: { backgroundColor: theme.brandFill },
  dangerFill: { backgroundColor: theme.dangerFill },
  title: { color: theme.onBrand, fontSize: 12, lineHeight: 16, fontWeight: '600', textAlign: 'center' },
  picture: { flex: 1, backgroundColor: theme.card },
}));
