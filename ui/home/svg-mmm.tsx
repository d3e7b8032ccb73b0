import Svg, { Circle, Ellipse, Path, Rect } from 'react-native-svg';

/** An empty tray with nothing to do: 184 × 152 at any size. */
export const SvgMmm = ({ width = 184, height = 152 }: { width?: number; height?: number }) => (
  <Svg width={width} height={height} viewBox="0 0 184 152" aria-hidden>
    <Ellipse cx={88} cy={138} rx={70} ry={9} fill="#F5F5F7" />
    {/* The sheet, half in the tray. */}
    <Rect x={44} y={40} width={82} height={74} rx={8} fill="#F5F5F7" stroke="#dce0e6" strokeWidth={2} />
    <Rect x={54} y={51} width={26} height={22} rx={4} fill="#dce0e6" />
    <Path d="M90 56 H114 M90 67 H106" stroke="#dce0e6" strokeWidth={5} strokeLinecap="round" />
    <Path
      d="M22 88 H56 C60 88 61 91 63 95 C66 101 70 103 76 103 H96 C102 103 106 101 109 95 C111 91 112 88 116 88 H148 V122 A12 12 0 0 1 136 134 H34 A12 12 0 0 1 22 122 Z"
      fill="#dce0e6"
    />
    <Path d="M22 112 H148 V122 A12 12 0 0 1 136 134 H34 A12 12 0 0 1 22 122 Z" fill="#aeb8c2" fillOpacity={0.35} />
    {/* Three thoughts of something else. */}
    <Path d="M118 12 H166 A10 10 0 0 1 176 22 V40 A10 10 0 0 1 166 50 H136 L124 60 V50 H118 A10 10 0 0 1 108 40 V22 A10 10 0 0 1 118 12 Z" fill="#aeb8c2" />
    <Circle cx={124} cy={31} r={5} fill="white" />
    <Path d="M142 25.5 L148 36 H136 Z" fill="white" strokeLinejoin="round" />
    <Rect x={155} y={26} width={10} height={10} rx={1.5} fill="white" />
  </Svg>
);
