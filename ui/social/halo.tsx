import { useId } from 'react';
import { StyleSheet, type StyleProp, type ViewStyle } from 'react-native';
import Svg, { RadialGradient, Rect, Stop } from 'react-native-svg';

/** A soft circle of light; `style` says where its middle lies. */
export function Halo({ color, size, style }: { color: string; size: number; style?: StyleProp<ViewStyle> }) {
  const id = useId();
  return (
    <Svg aria-hidden width={size} height={size} style={[styles.halo, { margin: -size / 2 }, style]}>
      <RadialGradient id={id} cx="50%" cy="50%" r="50%">
        <Stop offset="0" stopColor={color} stopOpacity={0.18} />
        <Stop offset="1" stopColor={color} stopOpacity={0} />
      </RadialGradient>
      <Rect width="100%" height="100%" fill={`url(#${id})`} />
    </Svg>
  );
}

const styles = StyleSheet.create({ halo: { position: 'absolute', pointerEvents: 'none' } });
