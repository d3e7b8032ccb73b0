import { useRef, useState } from 'react';
import { ActivityIndicator, ScrollView, useWindowDimensions, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { CloseButton } from '@/ui/controls/close-button';
import { Pressable } from '@/ui/controls/pressable';
import { CUSTOM_TAB_BAR_RESERVED_SPACE } from '@/ui/controls/tab-bar';
import { Text } from '@/ui/controls/text';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';
import { useTheme } from '@/ui/providers/theme';
import { QUICK_PALETTES, type QuickPalette } from '@/utils/timetable/palettes';
import type { OverlayProps } from './overlays';
import { applyQuickPalette } from './quick-palette';
import { schedule, useSchedule } from './state';
import { TabSheet } from './tab-sheet';

const SHOWN_DOTS = 5;
const GAP = 12;

/** All palettes side by side; a tap gives every course of the table its new colour. */
export function ScheduleQuickPaletteSheet({ visible, onClose }: OverlayProps<'palettes'>) {
  const { t } = useLanguage();
  const { theme } = useTheme();
  const styles = useStyles();
  const insets = useSafeAreaInsets();
  const window = useWindowDimensions();
  const applied = useSchedule(({ palette }) => palette);
  const [isApplying, setApplying] = useState(false);
  const busy = useRef(false);
  const row = useRef<ScrollView>(null);
  const [first] = useState(applied);

  const close = () => !busy.current && onClose();

  async function apply(palette: QuickPalette) {
    if (busy.current) return;
    busy.current = true;
    setApplying(true);
    if (await applyQuickPalette(palette)) schedule.set({ palette: palette.key });
    busy.current = false;
    setApplying(false);
  }

  return (
    <TabSheet visible={visible} title={t('schedule.quickPalette')} onClose={close}>
      <View style={[styles.sheet, { paddingBottom: insets.bottom + CUSTOM_TAB_BAR_RESERVED_SPACE }]}>
        <View style={styles.head}>
          <View style={styles.texts}>
            <Text variant="heading" role="heading">
              {t('schedule.quickPalette')}
            </Text>
            <Text variant="secondary">{t('schedule.quickPaletteSubtitle')}</Text>
          </View>
          <CloseButton disabled={isApplying} onPress={close} />
        </View>
        <ScrollView
          ref={row}
          horizontal
          showsHorizontalScrollIndicator={false}
          role="radiogroup"
          aria-label={t('schedule.quickPalette')}
          contentContainerStyle={styles.cards}
        >
          {QUICK_PALETTES.map((palette) => {
            const { key, label, colors } = palette;
            const isApplied = key === applied;
            return (
              <Pressable
                key={key}
                label={label}
                role="radio"
                checked={isApplied}
                disabled={isApplying}
                onPress={() => apply(palette)}
                onLayout={({ nativeEvent: { layout } }) => {
                  const middle = layout.x + layout.width / 2;
                  if (key === first) row.current?.scrollTo({ x: middle - Math.min(window.width, 560) / 2, animated: false });
                }}
                style={[styles.card, isApplied && styles.applied, isApplying && styles.waiting]}
              >
                <View style={styles.dots}>
                  {colors.slice(0, SHOWN_DOTS).map((color, place) => (
                    <View key={place} style={[styles.dot, place > 0 && styles.overlapping, { backgroundColor: color }]} />
                  ))}
                  {colors.length > SHOWN_DOTS && (
                    <View style={[styles.dot, styles.overlapping, styles.more]}>
                      <Text style={styles.moreText}>+{colors.length - SHOWN_DOTS}</Text>
                    </View>
                  )}
                </View>
                <Text variant="label" numberOfLines={1} style={isApplied && styles.appliedName}>
                  {label}
                </Text>
              </Pressable>
            );
          })}
        </ScrollView>
        <View style={styles.progress} aria-live="polite">
          {isApplying && (
            <>
              <ActivityIndicator size="small" color={theme.brand} />
              <Text variant="secondary">{t('common.loading')}</Text>
            </>
          )}
        </View>
      </View>
    </TabSheet>
  );
}

const useStyles = makeStyles((theme, isDark) => ({
  sheet: {
    borderTopLeftRadius: 20,
    borderTopRightRadius: 20,
    backgroundColor: isDark ? 'rgba(28, 28, 30, 0.95)' : 'rgba(255, 255, 255, 0.95)',
    boxShadow: isDark ? '0 -1px 0 rgba(255, 255, 255, 0.14)' : '0 -8px 32px rgba(15, 23, 42, 0.18)',
  },
  head: { flexDirection: 'row', alignItems: 'flex-start', gap: 12, paddingLeft: 20, paddingRight: 14, paddingTop: 10 },
  texts: { flex: 1, gap: 2, paddingTop: 6 },
  cards: { gap: GAP, paddingHorizontal: 16, paddingTop: 14, paddingBottom: 2 },
  card: {
    minWidth: 126,
    minHeight: 92,
    paddingHorizontal: 14,
    borderRadius: 16,
    borderWidth: 3,
    borderColor: 'transparent',
    gap: 10,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: theme.card,
    boxShadow: `0 0 0 1px ${theme.separator}`,
  },
  applied: { borderColor: '#21B09A', boxShadow: 'none' },
  waiting: { opacity: 0.45 },
  dots: { flexDirection: 'row' },
  /** The ring keeps neighbours of one hue apart. */
  dot: { width: 30, height: 30, borderRadius: 15, borderWidth: 2, borderColor: theme.card },
  overlapping: { marginLeft: -14 },
  more: { alignItems: 'center', justifyContent: 'center', backgroundColor: theme.fill },
  moreText: { fontSize: 11, lineHeight: 14, fontWeight: '600', color: theme.textSecondary },
  appliedName: { fontWeight: '700' },
  progress: { flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: 8, height: 34 },
}));
