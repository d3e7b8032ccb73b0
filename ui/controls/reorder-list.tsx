import { useLayoutEffect, type ReactNode } from 'react';
import { ScrollView, View, type PressableProps } from 'react-native';
import { Gesture, GestureDetector } from 'react-native-gesture-handler';
import Animated, { useAnimatedStyle, useSharedValue, withTiming, type SharedValue } from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';
import { useLanguage } from '@/ui/providers/language';
import { triggerSelectionHaptic } from '@/utils/shell/haptics';
import { getMoveControl } from './move-control';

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
  /** The list scrolls beyond this height. */
  maxHeight: number;
  /** So many milliseconds a row is held before it can be dragged. */
  hold?: number;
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

/** Rows of one height that are put into another order: hold one and drag it, or move it step by step. */
export function ReorderList<Item extends { id: string }>({
  items,
  rowHeight,
  maxHeight,
  hold = 250,
  renderItem,
  onReorder,
}: ReorderListProps<Item>) {
  const { t } = useLanguage();
  const drag = { place: useSharedValue(NONE), by: useSharedValue(0) };
  const { place, by } = drag;

  // The rows stand in their new order from here on and needn't be shifted any more.
  useLayoutEffect(() => {
    place.set(NONE);
    by.set(0);
  }, [items, place, by]);

  function move(from: number, to: number) {
    const next = [...items];
    next.splice(to, 0, ...next.splice(from, 1));
    onReorder(next);
  }

  const height = items.length * rowHeight;
  return (
    <ScrollView style={{ flexGrow: 0, maxHeight }} contentContainerStyle={{ height }}>
      {items.map((item, at) => (
        <Row
          key={item.id}
          at={at}
          last={items.length - 1}
          height={rowHeight}
          drag={drag}
          hold={hold}
          move={move}
          // A browser either scrolls or lets a finger drag.
          scrolls={height > maxHeight}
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
      ))}
    </ScrollView>
  );
}

interface RowProps {
  at: number;
  last: number;
  height: number;
  drag: Drag;
  hold: number;
  move: (from: number, to: number) => void;
  scrolls: boolean;
  children: ReactNode;
}

function Row({ at, last, height, drag: { place, by }, hold, move, scrolls, children }: RowProps) {
  const style = useAnimatedStyle(() => {
    const from = place.get();
    if (from === at) return { zIndex: 1, transform: [{ translateY: by.get() }, { scale: 1.02 }] };
    if (from === NONE) return { zIndex: 0, transform: [{ translateY: 0 }, { scale: 1 }] };
    const to = from + Math.round(by.get() / height);
    const shift = from < at && at <= to ? -height : to <= at && at < from ? height : 0;
    return { zIndex: 0, transform: [{ translateY: withTiming(shift, { duration: 150 }) }, { scale: 1 }] };
  });

  const pan = Gesture.Pan()
    .activateAfterLongPress(hold)
    .onStart(() => {
      place.set(at);
      scheduleOnRN(triggerSelectionHaptic);
    })
    .onUpdate(({ translationY }) => {
      const next = Math.min((last - at) * height, Math.max(-at * height, translationY));
      if (Math.round(next / height) !== Math.round(by.get() / height)) scheduleOnRN(triggerSelectionHaptic);
      by.set(next);
    })
    .onEnd(() => {
      const rows = Math.round(by.get() / height);
      by.set(
        withTiming(rows * height, { duration: 120 }, () => {
          if (rows) scheduleOnRN(move, at, at + rows);
          else place.set(NONE);
        }),
      );
    });

  return (
    <GestureDetector gesture={pan} touchAction={scrolls ? 'auto' : 'none'}>
      <Animated.View style={[{ height }, style]}>
        <View style={{ flex: 1 }}>{children}</View>
      </Animated.View>
    </GestureDetector>
  );
}
