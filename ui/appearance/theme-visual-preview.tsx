import { Image } from 'expo-image';
import { LinearGradient } from 'expo-linear-gradient';
import type { ReactNode } from 'react';
import { StyleSheet, View, type ViewStyle } from 'react-native';
import type { ThemeConfig } from '@/api/themes';
import { Icon } from '@/ui/controls/icon';
import { Text } from '@/ui/controls/text';
import { useLanguage } from '@/ui/providers/language';
import { useTheme } from '@/ui/providers/theme';
import { getPreviewColors, getPreviewGradient, getSubmissionColors } from '@/utils/appearance/theme-look';
import { getGradientColors } from '@/utils/timetable/defaults';

/** Left and width in percent of the area below the days, top and height in points. */
type Block = [left: number, top: number, width: number, height: number];

interface Measures {
  radius: number;
  play: number;
  label: number;
  /** Above and beside the days, and below everything. */
  inset: [side: number, top: number, bottom: number];
  gap: number;
  shade: string;
  blocks: Block[];
}

const MEASURES = {
  detail: {
    radius: 12,
    play: 30,
    label: 13,
    inset: [18, 18, 20],
    gap: 14,
    shade: 'rgba(12, 18, 31, 0.1)',
    blocks: [[3, 10, 30, 40], [38, 18, 24, 58], [67, 12, 26, 34], [10, 74, 24, 48], [45, 94, 38, 36]],
  },
  store: {
    radius: 10,
    play: 22,
    label: 10,
    inset: [10, 10, 12],
    gap: 8,
    shade: 'rgba(12, 18, 31, 0.1)',
    blocks: [[4, 8, 28, 28], [38, 14, 24, 40], [66, 10, 26, 26], [12, 48, 22, 34], [44, 60, 36, 28]],
  },
  submission: {
    radius: 3,
    play: 26,
    label: 12,
    inset: [16, 12, 12],
    gap: 4,
    shade: 'rgba(12, 18, 31, 0.12)',
    blocks: [[2, 10, 30, 34], [38, 18, 24, 46], [66, 12, 28, 32], [10, 58, 26, 40], [44, 74, 38, 34]],
  },
} satisfies Record<string, Measures>;

interface ThemeVisualPreviewProps {
  config?: ThemeConfig;
  variant: keyof typeof MEASURES;
  /** Stands at the foot, in the given text colour. */
  caption?: (color: string) => ReactNode;
}

/** A small timetable drawn from a skin's settings, where there is no picture of it. It fills its place. */
export function ThemeVisualPreview({ config = {}, variant, caption }: ThemeVisualPreviewProps) {
  const { currentLanguage, translations } = useLanguage();
  const { isDark } = useTheme();
  const measures: Measures = MEASURES[variant];
  const isOwn = variant === 'submission';
  const colors = isOwn ? getSubmissionColors(config, isDark) : getPreviewColors(config);
  const { tableBackgroundType: type, tableBackgroundImage: image } = config;
  const gradient = isOwn ? getGradientColors(config.gradientPreset) : getPreviewGradient(config.gradientPreset);
  const plain = isOwn ? (isDark ? '#1f1f22' : '#f5f7ff') : '#eef3ff';
  const [side, top, bottom] = measures.inset;

  const names = translations.schedule.dayNames.slice(1, 6);
  const days = variant === 'store' && currentLanguage === 'en-US' ? names.map((name) => name[0]) : names;
  const playsVideo = type === 'video' || (!isOwn && !!config.tableBackgroundVideo);

  return (
    <View style={[StyleSheet.absoluteFill, { backgroundColor: config.tableBackgroundColor || plain }]} aria-hidden>
      {type === 'gradient' && <LinearGradient colors={gradient} style={StyleSheet.absoluteFill} />}
      {isOwn && type === 'image' && !!image && <Image accessibilityLabel="" source={image} style={StyleSheet.absoluteFill} contentFit="cover" />}
      {playsVideo && (
        <View style={[StyleSheet.absoluteFill, styles.play]}>
          <Icon name="play-circle" size={measures.play} color="#ffffff" />
        </View>
      )}
      <View style={[StyleSheet.absoluteFill, { backgroundColor: measures.shade }]} />
      <View style={[styles.content, { paddingHorizontal: side, paddingTop: top, paddingBottom: bottom, gap: measures.gap }]}>
        <View style={styles.days}>
          {days.map((day, at) => (
            <Text
              key={at}
              maxFontSizeMultiplier={1}
              style={{ color: colors.header, fontSize: measures.label, lineHeight: measures.label + 4, fontWeight: '700' }}
            >
              {day}
            </Text>
          ))}
        </View>
        <View style={styles.grid}>
          {measures.blocks.map((block, at) => (
            <View
              key={at}
              style={[
                placeOf(block),
                { backgroundColor: colors.block, borderRadius: config.courseItemBorderRadius ?? measures.radius },
              ]}
            />
          ))}
        </View>
        {caption?.(colors.text)}
      </View>
    </View>
  );
}

const placeOf = ([left, top, width, height]: Block): ViewStyle => ({
  position: 'absolute',
  left: `${left}%`,
  top,
  width: `${width}%`,
  height,
});

const styles = StyleSheet.create({
  play: { alignItems: 'center', justifyContent: 'center' },
  content: { flex: 1 },
  days: { flexDirection: 'row', justifyContent: 'space-between' },
  grid: { flex: 1 },
});
