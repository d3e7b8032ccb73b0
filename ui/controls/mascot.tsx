import { View } from 'react-native';
import Svg, { Circle, Ellipse, G, Path, Rect } from 'react-native-svg';

/** The app's face, drawn and not loaded: it must be there without a network too. */
export function Mascot({ mood, size = 120 }: { mood: MascotMood; size?: number }) {
  const Drawing = drawings[mood];
  return (
    <View aria-hidden importantForAccessibility="no-hide-descendants" style={[round, { width: size, height: size }]}>
      <Svg viewBox="0 0 200 200" width={size} height={size}>
        <Drawing />
      </Svg>
    </View>
  );
}

export type MascotMood = keyof typeof drawings;

export const isMascotMood = (name: string): name is MascotMood => Object.hasOwn(drawings, name);

const round = { borderRadius: 999, overflow: 'hidden' } as const;

interface StrokeProps {
  d: string;
  color?: string;
  width?: number;
  opacity?: number;
}

const Stroke = ({ d, color = '#2B2A3A', width = 4, opacity }: StrokeProps) => (
  <Path
    d={d}
    fill="none"
    stroke={color}
    strokeWidth={width}
    strokeOpacity={opacity}
    strokeLinecap="round"
    strokeLinejoin="round"
  />
);

const Ground = () => (
  <>
    <Circle cx={100} cy={100} r={100} fill="#1677FF" />
    <Circle cx={100} cy={100} r={84} fill="#3D8FFF" />
  </>
);

/** A leaf of a calendar with its two rings. */
const Body = () => (
  <>
    <Rect x={44} y={52} width={112} height={108} rx={24} fill="#fff" />
    <Path d="M44 82 V76 a24 24 0 0 1 24 -24 h64 a24 24 0 0 1 24 24 v6z" fill="#FFC93C" />
    <Rect x={69} y={38} width={10} height={24} rx={5} fill="#0B4DB0" />
    <Rect x={121} y={38} width={10} height={24} rx={5} fill="#0B4DB0" />
  </>
);

const Lessons = ({ free = false }: { free?: boolean }) =>
  ['#A8E6CF', '#FFD3B6', '#D6C8FF', '#B5DEFF'].map((colour, index) => (
    <Rect
      key={colour}
      x={55 + 24 * index}
      y={141}
      width={18}
      height={12}
      rx={4}
      {...(free ? { fill: 'none', stroke: '#8FA3C0', strokeWidth: 2, strokeDasharray: '3.4 2.6' } : { fill: colour })}
    />
  ));

const Eye = ({ x, y }: { x: number; y: number }) => (
  <>
    <Ellipse cx={x} cy={y} rx={4.2} ry={5} fill="#2B2A3A" />
    <Circle cx={x + 1.4} cy={y - 1.8} r={1.4} fill="#fff" />
  </>
);

const Cheek = ({ x, y }: { x: number; y: number }) => <Ellipse cx={x} cy={y} rx={6.5} ry={4.5} fill="#FF9EAA" />;

const drawings = {
  /** Greets who isn’t signed in. */
  guest: () => (
    <>
      <Ground />
      <Stroke d="M154 122 Q172 112 174 88" color="#fff" width={10} />
      <Stroke d="M186 76 q5 8 3 17 M162 72 q-2 6 0 12" color="#BFD9FF" />
      <Body />
      <Lessons />
      <Stroke d="M74 108 q6 -8 12 0" />
      <Stroke d="M114 108 q6 -8 12 0" />
      <Stroke d="M93 120 q7 8 14 0" />
      <Cheek x={70} y={116} />
      <Cheek x={130} y={116} />
      <G transform="translate(29 112) rotate(-10)">
        <Rect x={-18} y={-23} width={36} height={46} rx={7} fill="#FFF6DA" />
        <Path d="M-18 -12 V-16 a7 7 0 0 1 7 -7 h22 a7 7 0 0 1 7 7 v4z" fill="#FF7B54" />
        <Circle cx={0} cy={-2} r={6} fill="#5B8DEF" />
        <Path d="M-10 15 a10 9 0 0 1 20 0z" fill="#5B8DEF" />
      </G>
      <Stroke d="M50 138 L38 134" color="#fff" width={10} />
      <Circle cx={37} cy={133} r={6} fill="#fff" />
    </>
  ),
  /** Holds up the first lesson of a week that has none yet. */
  empty: () => (
    <>
      <Ground />
      <Stroke d="M154 124 Q172 112 172 90" color="#fff" width={10} />
      <Stroke d="M46 128 Q30 134 28 148" color="#fff" width={10} />
      <Body />
      <Lessons free />
      <Eye x={80} y={106} />
      <Eye x={120} y={106} />
      <Stroke d="M93 120 q7 8 14 0" />
      <Cheek x={70} y={116} />
      <Cheek x={130} y={116} />
      <G transform="translate(172 74) rotate(12)">
        <Rect x={-19} y={-12} width={38} height={24} rx={8} fill="#A8E6CF" />
        <Stroke d="M-9 -3 H9 M-9 5 H3" color="#3F9A7C" width={3.4} />
      </G>
      <Circle cx={172} cy={88} r={6} fill="#fff" />
      <Stroke d="M147 52 l-5 -6 M159 45 l-1 -8 M172 47 l4 -7" color="#FFE08A" />
    </>
  ),
  /** Has searched and found nothing. */
  nothing: () => (
    <>
      <Ground />
      <Stroke d="M46 126 Q28 128 30 146" color="#fff" width={10} />
      <Body />
      <Lessons />
      <Eye x={80} y={104} />
      <Stroke d="M73 92 q7 -5 13 -2" width={3} />
      <Stroke d="M84 127 q7 -3 13 1" />
      <Cheek x={68} y={116} />
      <Stroke d="M146 124 L164 144" color="#0B4DB0" width={11} />
      <Circle cx={128} cy={104} r={28} fill="#0B4DB0" />
      <Circle cx={128} cy={104} r={22} fill="#E4F0FF" />
      <Ellipse cx={126} cy={105} rx={10} ry={12} fill="#2B2A3A" />
      <Circle cx={130} cy={100} r={4} fill="#fff" />
      <Stroke d="M112 98 q3 -9 11 -11" color="#fff" />
      <Stroke d="M150 142 L165 147" color="#fff" width={10} />
      <Circle cx={165} cy={146} r={7} fill="#fff" />
    </>
  ),
  /** Stands there with the plug pulled. */
  offline: () => (
    <>
      <Ground />
      <Stroke d="M48 26 C12 30 10 78 22 108 C32 136 16 150 26 166" color="#0B4DB0" width={6} />
      <Stroke d="M152 26 C188 30 190 78 178 108 C168 136 184 150 174 166" color="#0B4DB0" width={6} />
      <Stroke d="M56 112 Q26 84 56 40" color="#fff" width={10} />
      <Stroke d="M144 112 Q174 84 144 40" color="#fff" width={10} />
      <Body />
      <Lessons />
      <Eye x={80} y={108} />
      <Eye x={120} y={108} />
      <Stroke d="M93 127 q7 -7 14 0" />
      <Cheek x={70} y={118} />
      <Cheek x={130} y={118} />
      <Stroke d="M73 97 l9 -4 M127 97 l-9 -4" width={3} />
      <Path d="M147 90 c6 8 7 13 0 14 c-7 -1 -6 -6 0 -14z" fill="#7FC4FF" />
      <Rect x={47} y={15} width={26} height={22} rx={6} fill="#FFF6DA" />
      <Rect x={72} y={18.25} width={12} height={4.5} rx={2} fill="#DCE6F5" />
      <Rect x={72} y={29.25} width={12} height={4.5} rx={2} fill="#DCE6F5" />
      <Rect x={127} y={13} width={26} height={26} rx={6} fill="#FF7B54" />
      <Rect x={126.5} y={18} width={5} height={5} rx={2} fill="#A8421F" />
      <Rect x={126.5} y={29} width={5} height={5} rx={2} fill="#A8421F" />
      <Circle cx={56} cy={40} r={6.5} fill="#fff" />
      <Circle cx={144} cy={41} r={6.5} fill="#fff" />
      <Stroke d="M100 10 l-3 7 M108 12 l-1 5 M100 42 l3 -7 M92 41 l1 -5" color="#FFE08A" width={3.6} />
    </>
  ),
  /** Has nothing to do today. */
  asleep: () => (
    <>
      <Rect width={200} height={200} fill="#B9D7FF" />
      <Circle cx={44} cy={44} r={13} fill="#FFC93C" />
      <Path d="M-10 168 Q50 138 110 164 T220 156 V210 H-10Z" fill="#8CCBA0" />
      <Stroke d="M2 84 L34 106 M198 84 L166 106" color="#0B4DB0" />
      <G transform="rotate(-7 100 100)">
        <Rect x={54} y={52} width={92} height={72} rx={21} fill="#fff" />
        <Path d="M54 78 V73 a21 21 0 0 1 21 -21 h50 a21 21 0 0 1 21 21 v5z" fill="#FFC93C" />
        <Rect x={74} y={41} width={9} height={20} rx={4.5} fill="#0B4DB0" />
        <Rect x={117} y={41} width={9} height={20} rx={4.5} fill="#0B4DB0" />
        <Stroke d="M77 94 q6 6 12 0" />
        <Cheek x={73} y={105} />
        <Stroke d="M111 94 q6 6 12 0" />
        <Cheek x={127} y={105} />
        <Stroke d="M93 106 q7 8 14 0" />
      </G>
      <Path d="M30 104 C48 126 152 126 170 104 C166 156 34 156 30 104Z" fill="#FF8F6B" />
      <Stroke d="M66 118 q2 18 8 26 M100 121 v24 M134 118 q-2 18 -8 26" color="#FFC1A8" width={6} />
      <Stroke d="M137 38h8l-8 8.8h8" color="#0B4DB0" opacity={0.95} width={2.5} />
      <Stroke d="M148 22h10l-10 11h10" color="#0B4DB0" opacity={0.75} width={3.125} />
    </>
  ),
};
