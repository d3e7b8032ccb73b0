import { LinearGradient } from 'expo-linear-gradient';
import { memo, use, useEffect, useEffectEvent, useRef, useState } from 'react';
import {
  Platform,
  Pressable as PlatformPressable,
  ScrollView,
  View,
  type NativeScrollEvent,
  type NativeSyntheticEvent,
  type TextStyle,
} from 'react-native';
import { makeStyles } from '@/ui/providers/styles';
import { useTheme } from '@/ui/providers/theme';
import { UNREACHABLE } from './overlay';
import { Text } from './text';
import { WheelsContext } from './wheel-card';
import { useWheelControl } from './wheel-control';

export interface PickerItem<Value extends string | number = string | number> {
  value: Value;
  label?: string;
}

interface WheelProps<Value extends string | number> {
  /** What is chosen here, for the screen reader. */
  label: string;
  items: readonly PickerItem<Value>[];
  value: Value;
  /** Smaller texts, where several wheels share the room: "Wednesday" just fits, so they don't grow with the phone's. */
  dense?: boolean;
  /** Long labels take two lines of smaller texts. */
  wraps?: boolean;
  /** Called when the wheel has come to rest on another item. */
  onChange: (value: Value) => void;
}

/** What keys, mouse and screen reader need to turn the wheel. */
export interface WheelControl {
  label: string;
  valueText: string;
  row: number;
  rows: number;
  /** Turns the wheel by so many rows, down when positive. */
  step: (rows: number) => void;
  /** The student scrolls the wheel freely from here on. */
  release: () => void;
  confirm: () => void;
}

const ROW_HEIGHT = 50;
const VISIBLE_ROWS = 5;

/** How long a browser's wheel must stand still to count as at rest; a phone says so itself. */
const REST_DELAY = 120;

/** Turns by touch, by the mouse wheel and by the arrow keys, and always rests on an item. */
export function Wheel<Value extends string | number>({ label, items, value, dense, wraps, onChange }: WheelProps<Value>) {
  const styles = useStyles();
  const { theme } = useTheme();
  const wheels = use(WheelsContext);
  const scroller = useRef<ScrollView>(null);
  const pause = useRef<ReturnType<typeof setTimeout>>(undefined);
  const last = items.length - 1;
  const chosen = Math.max(0, items.findIndex((item) => item.value === value));
  /** Stays as it was: told of another place, a phone would jump there instead of turning. */
  const [start] = useState({ x: 0, y: chosen * ROW_HEIGHT });
  /** The row under the band at this moment, while the wheel turns. */
  const [passing, setPassing] = useState(chosen);
  /** Where it turns by itself, after a key or a tap; undefined while a finger has it. */
  const aim = useRef<number>(undefined);

  const scrollTo = (row: number, animated: boolean) =>
    scroller.current?.scrollTo({ y: row * ROW_HEIGHT, animated });

  // The owner may choose another value, and other items may put the chosen one elsewhere.
  useEffect(() => {
    if (aim.current === chosen) return;
    aim.current = undefined;
    scroller.current?.scrollTo({ y: chosen * ROW_HEIGHT, animated: false });
  }, [chosen]);
  useEffect(() => () => clearTimeout(pause.current), []);

  const rowAt = ({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) =>
    Math.min(Math.max(Math.round(nativeEvent.contentOffset.y / ROW_HEIGHT), 0), last);

  function choose(row: number) {
    if (row !== chosen && wheels.isOpen()) onChange(items[row].value);
  }

  /** Chooses at once, so that nobody has to wait for the wheel before confirming. */
  function turnTo(target: number) {
    const row = Math.min(Math.max(target, 0), last);
    aim.current = row;
    scrollTo(row, true);
    choose(row);
  }

  function settle(row: number) {
    // A busy phone draws a turn in jerks; a pause on the way is no rest.
    if (aim.current !== undefined && aim.current !== row) return;
    aim.current = undefined;
    choose(row);
  }

  /** Stops where it is; what it turns to by itself has been chosen already. */
  const rest = useEffectEvent(() => {
    const row = Math.min(aim.current ?? passing, last);
    clearTimeout(pause.current);
    aim.current = undefined;
    scrollTo(row, false);
    choose(row);
  });
  useEffect(() => wheels.join(() => rest()), [wheels]);

  const release = () => {
    aim.current = undefined;
  };

  const control = useWheelControl({
    label,
    valueText: items[passing]?.label ?? '',
    row: passing,
    rows: items.length,
    step: (rows) => turnTo((aim.current ?? passing) + rows),
    release,
    confirm: wheels.confirm,
  });

  return (
    <View {...control} style={styles.wheel}>
      <View style={styles.band} />
      <ScrollView
        ref={scroller}
        style={styles.rows}
        contentContainerStyle={styles.padding}
        showsVerticalScrollIndicator={false}
        nestedScrollEnabled
        // A phone cuts an interval down to whole pixels: the rows further down would rest beside the band.
        snapToOffsets={items.map((_, row) => row * ROW_HEIGHT)}
        decelerationRate="fast"
        scrollEventThrottle={16}
        contentOffset={start}
        // Rows that come back, as the last days of a month, are there only a moment later.
        onContentSizeChange={() => requestAnimationFrame(() => scrollTo(chosen, false))}
        onTouchStart={release}
        onScroll={(event) => {
          const row = rowAt(event);
          setPassing(row);
          if (Platform.OS !== 'web') return;
          clearTimeout(pause.current);
          pause.current = setTimeout(settle, REST_DELAY, row);
        }}
        onMomentumScrollEnd={(event) => settle(rowAt(event))}
        importantForAccessibility="no-hide-descendants"
        tabIndex={-1}
      >
        {items.map((item, row) => (
          <Row
            key={item.value}
            text={item.label ?? ''}
            row={row}
            passing={row === passing}
            dense={dense}
            wraps={wraps}
            onPress={turnTo}
          />
        ))}
      </ScrollView>
      <LinearGradient colors={[theme.card, `${theme.card}00`]} style={[styles.fade, styles.top]} />
      <LinearGradient colors={[`${theme.card}00`, theme.card]} style={[styles.fade, styles.bottom]} />
    </View>
  );
}

interface RowProps {
  text: string;
  row: number;
  passing: boolean;
  dense?: boolean;
  wraps?: boolean;
  onPress: (row: number) => void;
}

const Row = memo(function Row({ text, row, passing, dense, wraps, onPress }: RowProps) {
  const styles = useStyles();
  return (
    <PlatformPressable {...UNREACHABLE} accessible={false} style={styles.row} onPress={() => onPress(row)}>
      <Text
        numberOfLines={wraps ? 2 : 1}
        maxFontSizeMultiplier={wraps || dense ? 1 : 1.4}
        style={[styles.text, passing && styles.passing, dense && styles.dense, wraps && styles.wrapped]}
      >
        {text}
      </Text>
    </PlatformPressable>
  );
});

const useStyles = makeStyles((theme) => ({
  wheel: { height: ROW_HEIGHT * VISIBLE_ROWS, borderRadius: 12, overflow: 'hidden' },
  band: {
    position: 'absolute',
    top: ROW_HEIGHT * 2,
    left: 0,
    right: 0,
    height: ROW_HEIGHT,
    borderRadius: 12,
    borderWidth: 1,
    borderColor: theme.separator,
    backgroundColor: theme.fill,
  },
  rows: { flex: 1, scrollSnapType: 'y mandatory' },
  padding: { paddingVertical: ROW_HEIGHT * 2 },
  row: { height: ROW_HEIGHT, justifyContent: 'center', scrollSnapAlign: 'center' },
  text: {
    paddingHorizontal: 8,
    textAlign: 'center',
    fontSize: 18,
    lineHeight: ROW_HEIGHT,
    color: theme.textSecondary,
  },
  passing: { color: theme.text, fontSize: 20, fontWeight: '600' },
  dense: { paddingHorizontal: 2, fontSize: 16 },
  wrapped: { fontSize: 14, lineHeight: 19, textWrap: 'balance' } as TextStyle,
  fade: { position: 'absolute', left: 0, right: 0, height: ROW_HEIGHT * 1.6, pointerEvents: 'none' },
  top: { top: 0 },
  bottom: { bottom: 0 },
}));
