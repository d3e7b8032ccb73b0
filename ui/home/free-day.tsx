import { Image } from 'expo-image';
import { useReducedMotion } from 'react-native-reanimated';
import { Mascot } from '@/ui/controls/mascot';

/** The mascot swings in its hammock, unless the student wants things to stand still. */
export function FreeDay({ size }: { size: number }) {
  if (useReducedMotion()) return <Mascot mood="asleep" size={size} />;
  return <Image source={require('@/assets/images/tenor.gif')} aria-hidden style={{ width: size, height: size, borderRadius: size / 2 }} />;
}
