import { useId } from 'react';
import { StyleSheet, View } from 'react-native';
import Svg, { RadialGradient, Rect, Stop } from 'react-native-svg';

const clouds = [
  { id: 'blue', colour: '#1677ff', opacity: 0.16, cx: '8%', cy: '0%', r: '75%' },
  { id: 'violet', colour: '#7c5cff', opacity: 0.1, cx: '100%', cy: '10%', r: '60%' },
];

/** Two faint clouds of colour at the top of a light screen, behind its content. */
export function DiffuseBackground({ visible = true }: { visible?: boolean }) {
  const own = useId();
  if (!visible) return null;
  return (
    <View style={styles.layer} aria-hidden>
      <Svg width="100%" height={420}>
        {clouds.map(({ id, colour, opacity, ...place }) => (
          <RadialGradient key={id} id={own + id} {...place}>
            <Stop offset="0" stopColor={colour} stopOpacity={opacity} />
            <Stop offset="1" stopColor={colour} stopOpacity={0} />
          </RadialGradient>
        ))}
        {clouds.map(({ id }) => (
          <Rect key={id} width="100%" height="100%" fill={`url(#${own + id})`} />
        ))}
      </Svg>
    </View>
  );
}

const styles = StyleSheet.create({ layer: { ...StyleSheet.absoluteFill, zIndex: 0, pointerEvents: 'none' } });
