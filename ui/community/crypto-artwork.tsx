import { LinearGradient } from 'expo-linear-gradient';
import type { ReactNode } from 'react';
import { StyleSheet, View, type ViewStyle } from 'react-native';

const GOLD = '#FFC93C';
const GOLD_EDGE = '#D88A16';

interface BlockProps {
  x: number;
  y: number;
  width: number;
  height: number;
  color?: string;
  radius?: number;
  /** Degrees. */
  turn?: number;
  skew?: number;
  style?: ViewStyle;
  children?: ReactNode;
}

/** The one thing that everything here is made of. */
function Block({ x, y, width, height, color, radius = 0, turn = 0, skew = 0, style, children }: BlockProps) {
  const place: ViewStyle = { position: 'absolute', left: x, top: y, width, height, borderRadius: radius, backgroundColor: color };
  return <View style={[place, { transform: [{ rotate: `${turn}deg` }, { skewX: `${skew}deg` }] }, style]}>{children}</View>;
}

/** A disc seen from the side. */
function Disc({ x, y, size, color }: { x: number; y: number; size: number; color: string }) {
  return <Block x={x} y={y - size / 2} width={size} height={size} radius={size / 2} color={color} style={styles.flat} />;
}

function Coin({ x, y, size = 74 }: { x: number; y: number; size?: number }) {
  return (
    <>
      <Disc x={x} y={y + 8} size={size} color={GOLD_EDGE} />
      <Block x={x} y={y} width={size} height={8} color={GOLD_EDGE} />
      <Disc x={x} y={y} size={size} color={GOLD} />
      <Disc x={x + size * 0.16} y={y} size={size * 0.68} color="#FFDE80" />
    </>
  );
}

function Arrow({ x, y, turn }: { x: number; y: number; turn: number }) {
  return (
    <Block x={x} y={y} width={36} height={42} turn={turn}>
      <Block x={13.5} y={2} width={9} height={40} radius={4.5} color={GOLD} />
      <Block x={4.5} y={-2} width={9} height={26} radius={4.5} color={GOLD} turn={48} />
      <Block x={22.5} y={-2} width={9} height={26} radius={4.5} color={GOLD} turn={-48} />
    </Block>
  );
}

function Note({ x, y, turn, color }: { x: number; y: number; turn: number; color: string }) {
  return (
    <Block x={x} y={y} width={90} height={56} radius={7} color={color} turn={turn} skew={-4}>
      <Block x={6} y={6} width={78} height={44} radius={5} style={styles.frame} />
      <Block x={34} y={17} width={22} height={22} radius={11} color="#55BC8A" />
    </Block>
  );
}

/** Coins and a full purse: something is going on here. It says nothing that the post doesn't. */
export function CryptoArtwork() {
  return (
    <LinearGradient colors={['#FFD1DE', '#FF91B2']} start={{ x: 0, y: 0 }} end={{ x: 1, y: 1 }} style={styles.panel}>
      <View aria-hidden style={styles.stage}>
        <Arrow x={4} y={42} turn={-13} />
        {[0, -2, 3, -3, 0].map((shift, index) => (
          <Coin key={index} x={40 + shift} y={140 - 13.5 * index} />
        ))}
        <Note x={142} y={20} turn={-17} color="#7DD8A5" />
        <Note x={178} y={17} turn={7} color="#A5E8C3" />
        <Block x={116} y={23} width={27} height={27} radius={13.5} style={styles.ring} />
        <Block x={138} y={53} width={140} height={94} radius={17} color="#5B3EC4" turn={-6}>
          <Block x={0} y={0} width={140} height={83} radius={17} color="#7C5CE6" />
          <Block x={12} y={11} width={116} height={6} radius={3} color="#9D85F5" />
          <Block x={92} y={34} width={56} height={32} radius={16} color="#4A2CA8">
            <Block x={10} y={8} width={16} height={16} radius={8} color={GOLD} />
          </Block>
        </Block>
        <Arrow x={282} y={100} turn={16} />
      </View>
    </LinearGradient>
  );
}

const styles = StyleSheet.create({
  panel: { height: 170, borderRadius: 16, overflow: 'hidden', alignItems: 'center' },
  stage: { width: 310, height: 170 },
  flat: { transform: [{ scaleY: 0.32 }] },
  frame: { borderWidth: 2, borderColor: '#55BC8A' },
  ring: { borderWidth: 5, borderColor: '#fff' },
});
