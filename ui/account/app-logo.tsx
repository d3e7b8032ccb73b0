import AntDesign from '@expo/vector-icons/AntDesign';
import { View } from 'react-native';
import Svg, { Circle, G, Path } from 'react-native-svg';
import { Icon } from '@/ui/controls/icon';
import { SignFont } from '@/ui/controls/sign-font';

interface LogoProps {
  /** Its diameter. */
  size: number;
}

/** Douyin's note, which casts a coloured shadow to either side. */
export const SvgDouyin = ({ size }: LogoProps) => (
  <Svg aria-hidden width={size} height={size} viewBox="0 0 50 50">
    <Circle cx={25} cy={25} r={25} fill="#161823" />
    <Circle cx={25} cy={25} r={24.5} fill="none" stroke="#fff" strokeOpacity={0.16} />
    <G fill="none" strokeWidth={4.4}>
      {[
        { color: '#25f4ee', shift: -1 },
        { color: '#fe2c55', shift: 1 },
        { color: '#fff', shift: 0 },
      ].map(({ color, shift }) => (
        <Path
          key={color}
          d="M28 11.5V30a6.3 6.3 0 1 1-6.3-6.3M28 12a8.2 8.2 0 0 0 8.2 8.2"
          stroke={color}
          transform={`translate(${shift} ${shift})`}
        />
      ))}
    </G>
  </Svg>
);

export type OtherApp = 'wechat' | 'douyin' | 'qq';

const GROUNDS = { wechat: '#07a350', qq: '#1686d9' };

/** The sign of another app that opens an account. */
export function AppLogo({ app, size }: LogoProps & { app: OtherApp }) {
  if (app === 'douyin') return <SvgDouyin size={size} />;
  return (
    <View
      style={{
        width: size,
        height: size,
        borderRadius: size / 2,
        alignItems: 'center',
        justifyContent: 'center',
        backgroundColor: GROUNDS[app],
      }}
    >
      {app === 'wechat' ? (
        <Icon name="logo-wechat" size={size * 0.62} color="#ffffff" />
      ) : (
        <SignFont load={AntDesign.loadFont}>
          <AntDesign name="qq" size={size * 0.6} color="#fff" aria-hidden importantForAccessibility="no" />
        </SignFont>
      )}
    </View>
  );
}
