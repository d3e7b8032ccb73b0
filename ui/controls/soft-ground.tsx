import { LinearGradient } from 'expo-linear-gradient';
import { StyleSheet } from 'react-native';
import { useTheme } from '@/ui/providers/theme';
import { getGradientColors } from '@/utils/timetable/defaults';
import { DiffuseBackground } from './diffuse-background';

/** A pale gradient with two clouds behind a page; the dark theme stays plain. */
export function SoftGround() {
  const { isDark } = useTheme();
  if (isDark) return null;
  return (
    <>
      <LinearGradient colors={getGradientColors('default')} style={StyleSheet.absoluteFill} />
      <DiffuseBackground />
    </>
  );
}
