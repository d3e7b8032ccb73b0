import { useEffect, useLayoutEffect, useRef, type ReactNode } from 'react';
import { ScrollView, View, type PressableProps } from 'react-native';
import { Gesture, GestureDetector } from 'react-native-gesture-handler';
import Animated, { useAnimatedStyle, useSharedValue, withTiming, type SharedValue } from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';
import { triggerSelectionHaptic } from '@/utils/shell/haptics';
import { getMoveControl, keepFromScrolling } from './move-control';

/** How a row is moved step by step. */
export interface Moves {
  /** What this is called; nothing for a row that can't go there. */
  up?: string;
  down?: string;
  /** By so many rows. */
  move: (rows: -1 | 1) => void;
}

export type MoveControl = Pick<PressableProps, 'accessibilityActions' | 'onAccessibilityAction'>;

interface ReorderListProps<Item> {
  items: readonly Item[];
  rowHeight: number;
  /** Of the height, so much stays free below a row. */
  gap?: number;
  /** The list scrolls beyond this height. */
  maxHeight: number;
  /** `moveControl` goes to the row's main button: with it, keyboards and screen readers move the row as well. */
  renderItem: (item: Item, moveControl: MoveControl) => ReactNode;
  /** Called when a row has got another place. */
  onReorder: (items: Item[]) => void;
}

/** The row that is held, its place and how far it was moved. */
interface Drag {
  place: SharedValue<number>;
  by: SharedValue<number>;
}

const NONE = -1;

/** So many milliseconds a row is held before it can be dragged. On a phone, whatever is held so long is no tap any more. */
const HOLD = 250;

/** Rows of one height that are put into another order: hold one and drag it, or move it step by step. */
export function ReorderList<Item extends { id: string }>({
  items,
  rowHeight,
  gap = 0,
  maxHeight,
  renderItem,
  onReorder,
}: ReorderListProps<Item>) {
  const { t } = useLanguage();
  const drag = { place: useSharedValue(NONE), by: useSharedValue(0) };
  const { place, by } = drag;

  // The rows stand in their new order from here on and needn't be shifted any more. A list loaded anew may say the same.
  const order = items.map(({ id }) => id).join();
  useLayoutEffect(() => {
    place.set(NONE);
    by.set(0);
  }, [order, place, by]);

  function move(from: number, to: number) {
    const next = [...items];
    next.splice(to, 0, ...next.splice(from, 1));
    onReorder(next);
  }

  const height = items.length * rowHeight;
  const scrolls = height > maxHeight;
  const list = useRef<View>(null);
  useEffect(() => keepFromScrolling(list.current!, () => place.get() !== NONE), [scrolls, place]);

  const rows = items.map((item, at) => (
    <Row
      key={item.id}
      at={at}
      last={items.length - 1}
      height={rowHeight}
      gap={gap}
      drag={drag}
      move={move}
    >
      {renderItem(
        item,
        getMoveControl({
          up: at > 0 ? t('common.moveUp') : undefined,
          down: at < items.length - 1 ? t('common.moveDown') : undefined,
          move: (rows) => move(at, at + rows),
        }),
      )}
    </Row>
  ));
  const whole = (
    <View ref={list} style={{ height }}>
      {rows}
    </View>
  );
  // Only a list that scrolls cuts off the shadow of the row that is held.
  return scrolls ? <ScrollView style={{ flexGrow: 0, maxHeight }}>{whole}</ScrollView> : whole;
}

interface RowProps {
  at: number;
  last: number;
  height: number;
  gap: number;
  drag: Drag;
  move: (from: number, to: number) => void;
  children: ReactNode;
}

function Row({ at, last, height, gap, drag: { place, by }, move, children }: RowProps) {
  const styles = useStyles();
  const style = useAnimatedStyle(() => {
    const from = place.get();
    if (from === at) return { zIndex: 1, transform: [{ translateY: by.get() }, { scale: 1.03 }] };
    if (from === NONE) return { zIndex: 0, transform: [{ translateY: 0 }, { scale: 1 }] };
    const to = from + Math.round(by.get() / height);
    const shift = from < at && at <= to ? -height : to <= at && at < from ? height : 0;
    return { zIndex: 0, transform: [{ translateY: withTiming(shift, { duration: 150 }) }, { scale: 1 }] };
  });

  const rise = useAnimatedStyle(() => ({ opacity: withTiming(place.get() === at ? 1 : 0, { duration: 120 }) }));

  const pan = Gesture.Pan()
    .activateAfterLongPress(HOLD)
    .onStart(() => {
      place.set(at);
      scheduleOnRN(triggerSelectionHaptic);
    })
    .onUpdate(({ translationY }) => {
      const next = Math.min((last - at) * height, Math.max(-at * height, translationY));
      if (Math.round(next / height) !== Math.round(by.get() / height)) scheduleOnRN(triggerSelectionHaptic);
      by.set(next);
    })
    .onEnd((_, succeeded) => {
      const rows = succeeded ? Math.round(by.get() / height) : 0;
      by.set(
        withTiming(rows * height, { duration: 120 }, () => {
          if (rows) scheduleOnRN(move, at, at + rows);
          else place.set(NONE);
        }),
      );
    });

  return (
    <GestureDetector gesture={pan} touchAction="pan-y">
      <Animated.View style={[{ height, paddingBottom: gap }, style]}>
        <Animated.View style={[styles.risen, { bottom: gap }, rise]} />
        <View style={{ flex: 1 }}>{children}</View>
      </Animated.View>
    </GestureDetector>
  );
}

const useStyles = makeStyles((theme) => ({
  /** Lies below the row that is held. */
  risen: {
    position: 'absolute',
    top: 0,
    left: 0,
    right: 0,
    borderRadius: 12,
    backgroundColor: theme.card,
    boxShadow: `0 8px 20px rgba(15, 23, 42, 0.2), 0 0 0 1.5px ${theme.brand}`,
    pointerEvents: 'none',
  },
}));
