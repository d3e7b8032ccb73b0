import { startTransition, useEffect, useOptimistic, useState } from 'react';
import { View, type ViewStyle } from 'react-native';
import Animated, { useAnimatedStyle, useSharedValue, withSpring } from 'react-native-reanimated';
import type { TextKey } from '@/i18n/texts';
import { Icon, type IconName } from '@/ui/controls/icon';
import { Pressable } from '@/ui/controls/pressable';
import { arrowKeys } from '@/ui/controls/tab-bar';
import { Text } from '@/ui/controls/text';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';
import type { PartnerViewMode } from '@/utils/partner/views';

const VIEWS: readonly { view: PartnerViewMode; text: TextKey; icon: IconName }[] = [
  { view: 'mine', text: 'partner.viewMine', icon: 'person-outline' },
  { view: 'partner', text: 'partner.viewPartner', icon: 'people-outline' },
  { view: 'overlap', text: 'partner.viewOverlap', icon: 'git-merge-outline' },
  { view: 'free', text: 'partner.viewFree', icon: 'sunny-outline' },
];

const SPRING = { damping: 18, stiffness: 180, mass: 0.9 };
const EDGE = 3;

/** The four views of a week. The mark is at its new place before the week has changed. */
export function ViewTabs({ view, onChange }: { view: PartnerViewMode; onChange: (view: PartnerViewMode) => void }) {
  const { t } = useLanguage();
  const styles = useStyles();
  const [width, setWidth] = useState(0);
  const [chosen, choose] = useOptimistic(view);
  const place = VIEWS.findIndex((one) => one.view === chosen);
  const mark = useSharedValue(place);
  const tabWidth = (width - 2 * EDGE) / VIEWS.length;
  const moved = useAnimatedStyle(() => ({ transform: [{ translateX: mark.get() * tabWidth }] }));

  /** Nothing but the mark waits for the press. Of several quick ones only the last is drawn. */
  function press(next: PartnerViewMode) {
    if (next === chosen && next === view) return;
    startTransition(() => {
      choose(next);
      onChange(next);
    });
  }

  useEffect(() => mark.set(withSpring(place, SPRING)), [place, mark]);

  return (
    <View
      role="tablist"
      style={styles.bar}
      onLayout={({ nativeEvent: { layout } }) => Math.abs(layout.width - width) >= 0.5 && setWidth(layout.width)}
      {...arrowKeys}
    >
      {width > 0 && <Animated.View style={[styles.mark, { width: tabWidth }, moved]} />}
      {VIEWS.map((one) => {
        const isChosen = one.view === chosen;
        return (
          <Pressable
            key={one.view}
            label={t(one.text)}
            role="tab"
            selected={isChosen}
            onPress={() => press(one.view)}
            style={styles.tab}
          >
            <Icon name={one.icon} size={17} color={isChosen ? 'onBrand' : 'textSecondary'} />
            <Text numberOfLines={1} maxFontSizeMultiplier={1.2} style={[styles.text, isChosen && styles.chosen]}>
              {t(one.text)}
            </Text>
          </Pressable>
        );
      })}
    </View>
  );
}

const useStyles = makeStyles((theme, isDark) => ({
  bar: {
    flexDirection: 'row',
    height: 50,
    marginTop: 4,
    marginHorizontal: 16,
    padding: EDGE,
    borderRadius: 14,
    backgroundColor: isDark ? 'rgba(58, 58, 60, 0.72)' : 'rgba(255, 255, 255, 0.78)',
  },
  mark: { position: 'absolute', left: EDGE, top: EDGE, bottom: EDGE, borderRadius: 11, backgroundColor: theme.brandFill, willChange: 'transform' } as ViewStyle,
  tab: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: 1 },
  text: { fontSize: 12, lineHeight: 16, fontWeight: '500', color: theme.textSecondary },
  chosen: { fontWeight: '600', color: theme.onBrand },
}));
