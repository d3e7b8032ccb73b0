import { Image } from 'expo-image';
import { useState } from 'react';
import { View } from 'react-native';
import { makeStyles } from '@/ui/providers/styles';
import { Icon } from './icon';
import { Text } from './text';

const COLOURS = [
  '#1677FF', '#52C41A', '#FA8C16', '#F5222D', '#722ED1', '#13C2C2', '#EB2F96', '#FAAD14', '#2F54EB', '#FA541C',
];

/** The same name has the same colour everywhere. */
export function avatarColour(name: string): string {
  let hash = 0;
  for (let at = 0; at < name.length; at++) hash = name.charCodeAt(at) + ((hash << 5) - hash);
  return COLOURS[Math.abs(hash) % COLOURS.length];
}

/** One Chinese character, else the first letters of the first two words. */
export function initials(name: string): string {
  const trimmed = name.trim();
  if (!trimmed) return '?';
  if (/^[\u4e00-\u9fa5]/.test(trimmed)) return trimmed[0];
  return trimmed
    .split(/\s+/)
    .slice(0, 2)
    .map((word) => [...word][0].toUpperCase())
    .join('');
}

export interface UserAvatarProps {
  avatar?: string | null;
  nickname?: string | null;
  size?: number;
}

/**
 * A round picture; without one the initials on a colour of their own, without a name a person. The name
 * stands beside it or on the button around it, so a screen reader passes it by.
 */
export function UserAvatar({ avatar, nickname, size = 36 }: UserAvatarProps) {
  const styles = useStyles();
  /** The picture that isn't there; another one may be. */
  const [missing, setMissing] = useState<string>();
  const circle = { width: size, height: size, borderRadius: size / 2 };

  if (avatar && avatar !== missing) {
    return (
      <View aria-hidden style={[styles.circle, circle]}>
        <Image accessibilityLabel="" source={avatar} style={circle} contentFit="cover" onError={() => setMissing(avatar)} />
      </View>
    );
  }
  if (!nickname) {
    return (
      <View aria-hidden style={[styles.circle, styles.nobody, circle]}>
        <Icon name="person" size={size * 0.6} style={styles.person} />
      </View>
    );
  }
  return (
    <View aria-hidden style={[styles.circle, circle, { backgroundColor: avatarColour(nickname) }]}>
      <Text allowFontScaling={false} style={[styles.initials, { fontSize: size * 0.4 }]}>
        {initials(nickname)}
      </Text>
    </View>
  );
}

const useStyles = makeStyles((_, isDark) => ({
  /** What is around it is pressed: a press would be lost with a picture that gives way to the initials meanwhile. */
  circle: { overflow: 'hidden', alignItems: 'center', justifyContent: 'center', pointerEvents: 'none' },
  nobody: { backgroundColor: isDark ? '#3a3a3c' : '#f0f0f0' },
  person: { color: isDark ? '#8e8e93' : '#c0c0c0' },
  initials: { color: '#fff', fontWeight: '600' },
}));
