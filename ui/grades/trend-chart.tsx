import { useEffect, useId, useState, type ReactNode } from 'react';
import { Pressable, View } from 'react-native';
import Animated, { useAnimatedStyle, useReducedMotion, useSharedValue, withDelay, withTiming } from 'react-native-reanimated';
import Svg, { Circle, Line, LinearGradient, Mask, Path, Rect, Stop } from 'react-native-svg';
import { formatNumber } from '@/i18n/writing';
import { Text } from '@/ui/controls/text';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';
import { useTheme } from '@/ui/providers/theme';
import { CHART_BOTTOM, CHART_TOP, placePoints, type TrendPoint } from '@/utils/grades/analysis';

/** Higher than the lowest line, for a ring that stands close to it. */
const HEIGHT = CHART_BOTTOM + 12;
const LINES = [CHART_TOP, (CHART_TOP + CHART_BOTTOM) / 2, CHART_BOTTOM];
const UNCOVERING = 500;
/** The wash below the line ends softly at both sides. */
const FADING = 24;

/** More terms than these never show all their names, and fewer only where each has so much room. */
const NAMED_POINTS = 4;
const NAME_WIDTH = 80;
/** A value needs so much room. */
const VALUE_WIDTH = 34;

interface TrendChartProps {
  width: number;
  points: TrendPoint[];
}

/** The terms from left to right. A pressed point is named in full; at first the newest. */
export function TrendChart({ width, points }: TrendChartProps) {
  const { currentLanguage } = useLanguage();
  const { theme } = useTheme();
  const styles = useStyles();
  const isStill = useReducedMotion();
  const wash = useId();
  const [pressed, press] = useState<number>();
  const last = points.length - 1;
  const chosen = pressed !== undefined && pressed <= last ? pressed : last;
  const places = placePoints(
    points.map(({ value }) => value),
    width,
  );
  const step = places[1].x - places[0].x;
  const line = places.map(({ x, y }, place) => `${place ? 'L' : 'M'}${x} ${y}`).join(' ');
  const area = `M0 ${CHART_BOTTOM} V${places[0].y} ${line.replace('M', 'L')} H${width} V${CHART_BOTTOM} Z`;

  const uncovered = useSharedValue(isStill ? 1 : 0);
  const ring = useSharedValue(isStill ? 1 : 0);
  useEffect(() => {
    uncovered.set(withTiming(1, { duration: isStill ? 0 : UNCOVERING }));
    ring.set(withDelay(isStill ? 0 : UNCOVERING, withTiming(1, { duration: isStill ? 0 : 200 })));
  }, [uncovered, ring, isStill]);
  const curtain = useAnimatedStyle(() => ({ width: uncovered.get() * width }));
  const growing = useAnimatedStyle(() => ({ transform: [{ scale: ring.get() }] }));

  // The names at the edges are moved inwards, towards their neighbours.
  const room = Math.min(width / 2 - 4, ((step + 12) * 2) / 3);
  const hasAllNames = points.length <= NAMED_POINTS && room >= NAME_WIDTH;
  return (
    <View
      accessible
      role="img"
      aria-label={points.map(({ label, value }) => `${label}: ${formatNumber(value, currentLanguage, 2)}`).join(', ')}
      style={[styles.chart, { width }]}
    >
      <View style={{ height: HEIGHT }}>
        <View style={styles.layer}>
          <Svg width={width} height={HEIGHT}>
            {LINES.map((y) => (
              <Line key={y} x1={0} x2={width} y1={y} y2={y} stroke={theme.border} strokeDasharray="4 6" />
            ))}
          </Svg>
        </View>
        <Animated.View style={[styles.layer, styles.curtain, curtain]}>
          <Svg width={width} height={HEIGHT}>
            <LinearGradient id={wash} x1="0" y1={CHART_TOP} x2="0" y2={CHART_BOTTOM} gradientUnits="userSpaceOnUse">
              <Stop offset="0" stopColor={theme.brand} stopOpacity={0.2} />
              <Stop offset="1" stopColor={theme.brand} stopOpacity={0} />
            </LinearGradient>
            <LinearGradient id={`${wash}sides`}>
              <Stop offset="0" stopColor="#fff" stopOpacity={0} />
              <Stop offset={FADING / width} stopColor="#fff" />
              <Stop offset={1 - FADING / width} stopColor="#fff" />
              <Stop offset="1" stopColor="#fff" stopOpacity={0} />
            </LinearGradient>
            <Mask id={`${wash}mask`}>
              <Rect width={width} height={HEIGHT} fill={`url(#${wash}sides)`} />
            </Mask>
            <Path d={area} fill={`url(#${wash})`} mask={`url(#${wash}mask)`} />
            <Path d={line} fill="none" stroke={theme.brand} strokeWidth={3} strokeLinecap="round" strokeLinejoin="round" />
            {places.map(({ x, y }, place) => (
              <Circle key={place} cx={x} cy={y} r={5} fill={theme.card} stroke={theme.brand} strokeWidth={3} />
            ))}
          </Svg>
        </Animated.View>
        <Animated.View style={[styles.ring, { left: places[chosen].x - 11, top: places[chosen].y - 11 }, growing]}>
          <View style={styles.halo} />
          <View style={styles.dot} />
        </Animated.View>
      </View>

      <View style={styles.values}>
        {points.map(({ value }, place) =>
          step < VALUE_WIDTH && place !== chosen ? null : (
            <Text
              key={place}
              numberOfLines={1}
              maxFontSizeMultiplier={1.1}
              style={[styles.value, { left: places[place].x - 30 }, place === chosen && styles.chosenValue]}
            >
              {formatNumber(value, currentLanguage, 2)}
            </Text>
          ),
        )}
      </View>
      <View style={hasAllNames ? styles.twoLines : styles.oneLine}>
        {points.map(({ label }, place) =>
          hasAllNames || place === chosen ? (
            <Placed key={place} x={places[place].x} width={width} maxWidth={hasAllNames ? room : width}>
              <Text
                numberOfLines={hasAllNames ? 2 : 1}
                maxFontSizeMultiplier={1.1}
                style={[styles.name, place === chosen && styles.chosenName]}
              >
                {hasAllNames ? inTwoLines(label) : label}
              </Text>
            </Placed>
          ) : null,
        )}
      </View>

      {/* Each point is pressed anywhere above or below it. The picture's name tells it all to others. */}
      {places.map(({ x }, place) => (
        <Pressable
          key={place}
          accessible={false}
          focusable={false}
          tabIndex={-1}
          aria-hidden
          testID="term"
          onPress={() => press(place)}
          style={[styles.column, { left: x - step / 2, width: step }]}
        />
      ))}
    </View>
  );
}

/** Chinese term names share their beginning; what differs gets a line of its own. */
const inTwoLines = (name: string) => name.replace(/\s*(?=第.{1,2}学期)/, '\n');

interface PlacedProps {
  x: number;
  width: number;
  maxWidth: number;
  children: ReactNode;
}

/** Stands centred at `x`, moved inwards at the edges. */
function Placed({ x, width, maxWidth, children }: PlacedProps) {
  const styles = useStyles();
  const [own, setOwn] = useState<number>();
  const left = own === undefined ? 0 : Math.max(0, Math.min(x - own / 2, width - own));
  return (
    <View
      onLayout={({ nativeEvent }) => setOwn(nativeEvent.layout.width)}
      style={[styles.placed, { maxWidth, opacity: own === undefined ? 0 : 1, transform: [{ translateX: left }] }]}
    >
      {children}
    </View>
  );
}

const useStyles = makeStyles((theme) => ({
  chart: { alignSelf: 'center', marginTop: 4 },
  layer: { position: 'absolute', left: 0, top: 0 },
  curtain: { height: HEIGHT, overflow: 'hidden' },
  ring: { position: 'absolute', width: 22, height: 22, alignItems: 'center', justifyContent: 'center' },
  halo: { position: 'absolute', inset: 0, borderRadius: 11, backgroundColor: theme.brand, opacity: 0.18 },
  dot: { width: 13, height: 13, borderRadius: 6.5, backgroundColor: theme.brand },
  values: { height: 20 },
  value: {
    position: 'absolute',
    width: 60,
    textAlign: 'center',
    fontSize: 13,
    lineHeight: 20,
    color: theme.textSecondary,
    fontVariant: ['tabular-nums'],
  },
  chosenValue: { fontWeight: '700', color: theme.brandText },
  oneLine: { height: 18 },
  twoLines: { height: 36 },
  placed: { position: 'absolute', left: 0, top: 0 },
  name: { fontSize: 12, lineHeight: 17, textAlign: 'center', color: theme.textHint },
  chosenName: { color: theme.textSecondary },
  column: { position: 'absolute', top: 0, bottom: 0 },
}));
