import Ionicons from '@expo/vector-icons/Ionicons';
import { Image } from 'expo-image';
import { useState } from 'react';
import { View } from 'react-native';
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
    .map((word) => word[0].toUpperCase())
    .join('');
}

export interface UserAvatarProps {
  avatar?: string | null;
  nickname?: string | null;
  size?: number;
  isDark?: boolean;
}

/** A round picture; without one the initials on a colour of their own, without a name a person. */
export function UserAvatar({ avatar, nickname, size = 36, isDark = false }: UserAvatarProps) {
  const [failed, setFailed] = useState(false);
  const circle = { width: size, height: size, borderRadius: size / 2, overflow: 'hidden' } as const;
  const centred = { ...circle, alignItems: 'center', justifyContent: 'center' } as const;

  if (avatar && !failed) {
    return (
      <Image
        source={avatar}
        style={circle}
        contentFit="cover"
        accessibilityLabel={nickname ?? undefined}
        onError={() => setFailed(true)}
      />
    );
  }
  if (!nickname) {
    return (
      <View style={[centred, { backgroundColor: isDark ? '#3a3a3c' : '#f0f0f0' }]}>
        <Ionicons name="person" size={size * 0.6} color={isDark ? '#8e8e93' : '#c0c0c0'} />
      </View>
    );
  }
  return (
    <View style={[centred, { backgroundColor: avatarColour(nickname) }]}>
      <Text
        allowFontScaling={false}
        style={{ color: '#fff', fontSize: size * 0.4, fontWeight: '600' }}
      >
        {initials(nickname)}
      </Text>
    </View>
  );
}
