import { router, useIsFocused, useNavigation, type Href } from 'expo-router';
import { createContext, use, type ReactNode } from 'react';
import { Platform, StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import type { TextKey } from '@/i18n/texts';
import { useLanguage } from '@/ui/providers/language';
import { useStartup } from '@/ui/providers/startup';
import { makeStyles } from '@/ui/providers/styles';
import { useTheme } from '@/ui/providers/theme';
import { useUnreadCount } from '@/ui/providers/unread-count';
import { triggerSelectionHaptic } from '@/utils/shell/haptics';
import { openFromAbove } from '@/utils/shell/leave-question';
import { LocalAndroidBlurTargetView, LocalAndroidBlurView, useLocalAndroidBlurTarget, type BlurTarget } from './blur';
import { Icon, type IconName } from './icon';
import { Pressable } from './pressable';
import { Text } from './text';

export const CUSTOM_TAB_BAR_CONTAINER_TOP_PADDING = 4;
export const CUSTOM_TAB_BAR_MIN_HEIGHT = 44;
export const CUSTOM_TAB_BAR_BOTTOM_GAP = 10;
/** What a tab screen keeps free at its bottom, besides the safe-area inset. */
export const CUSTOM_TAB_BAR_RESERVED_SPACE =
  CUSTOM_TAB_BAR_CONTAINER_TOP_PADDING + CUSTOM_TAB_BAR_MIN_HEIGHT + CUSTOM_TAB_BAR_BOTTOM_GAP;
export const CUSTOM_TAB_BAR_ITEM_WIDTH = 68;
export const CUSTOM_TAB_BAR_HORIZONTAL_PADDING = 14;
export const CUSTOM_TAB_BAR_MAX_WIDTH = 300;

export const getCustomTabBarWidth = (tabCount: number) =>
  Math.min(CUSTOM_TAB_BAR_MAX_WIDTH, tabCount * CUSTOM_TAB_BAR_ITEM_WIDTH + CUSTOM_TAB_BAR_HORIZONTAL_PADDING);

export type TabName = 'index' | 'schedule' | 'explore' | 'profile';

interface Tab {
  name: TabName;
  title: TextKey;
  path: Href;
  icon: IconName;
  currentIcon: IconName;
}

const TABS: Tab[] = [
  { name: 'index', title: 'home.title', path: '/(tabs)', icon: 'home-outline', currentIcon: 'home' },
  {
    name: 'schedule',
    title: 'schedule.title',
    path: '/(tabs)/schedule',
    icon: 'calendar-outline',
    currentIcon: 'calendar',
  },
  {
    name: 'explore',
    title: 'explore.title',
    path: '/(tabs)/explore',
    icon: 'paper-plane-outline',
    currentIcon: 'paper-plane',
  },
  { name: 'profile', title: 'profile.title', path: '/(tabs)/profile', icon: 'person-outline', currentIcon: 'person' },
];

const BlurTargetContext = createContext<BlurTarget | undefined>(undefined);

/** What a sheet inside a tab screen blurs behind itself; nothing outside the tabs. */
export const useAndroidTabBlurTarget = () => use(BlurTargetContext);

interface AndroidTabBlurTargetProps {
  children: ReactNode;
  /** The tab this screen belongs to. */
  currentRoute: TabName;
  /** Above the content and below the bar. */
  overlayBehindTabBar?: ReactNode;
  /** Above the bar. */
  overlay?: ReactNode;
  style?: StyleProp<ViewStyle>;
}

/** Every tab screen stands in one: it draws the floating tab bar over the content. */
export function AndroidTabBlurTarget({
  children,
  currentRoute,
  overlayBehindTabBar,
  overlay,
  style,
}: AndroidTabBlurTargetProps) {
  const target = useLocalAndroidBlurTarget();
  // In the browser the other tabs stay laid out behind this one.
  const hidden = { inert: !useIsFocused() };
  return (
    <BlurTargetContext value={target}>
      <View {...hidden} style={[fill.screen, style]}>
        <LocalAndroidBlurTargetView target={target} style={fill.screen}>
          {children}
        </LocalAndroidBlurTargetView>
        {overlayBehindTabBar}
        {target.isReady && <TabBar currentRoute={currentRoute} target={target} />}
        {overlay}
      </View>
    </BlurTargetContext>
  );
}

/** In the browser the arrow keys go from tab to tab, as on any row of tabs; Enter opens one. */
export const arrowKeys = Platform.OS === 'web' && {
  onKeyDown(event: KeyboardEvent) {
    const by = event.key === 'ArrowRight' ? 1 : event.key === 'ArrowLeft' ? -1 : 0;
    if (!by) return;
    event.preventDefault();
    const tabs = [...(event.currentTarget as Element).querySelectorAll<HTMLElement>('[role=tab]')];
    tabs.at((tabs.indexOf(event.target as HTMLElement) + by) % tabs.length)?.focus();
  },
};

const fill = StyleSheet.create({ screen: { flex: 1 } });

function TabBar({ currentRoute, target }: { currentRoute: TabName; target: BlurTarget }) {
  const { t } = useLanguage();
  const { isDark } = useTheme();
  const { showHomePage, showExplorePage } = useStartup();
  const { count } = useUnreadCount();
  const insets = useSafeAreaInsets();
  const navigation = useNavigation();
  const styles = useStyles();

  const shown = TABS.filter(
    ({ name }) => (name !== 'index' || showHomePage) && (name !== 'explore' || showExplorePage),
  );

  return (
    <View
      style={[styles.container, { paddingBottom: Math.max(insets.bottom, CUSTOM_TAB_BAR_BOTTOM_GAP) }]}
      pointerEvents="box-none"
    >
      <View style={[styles.surface, { width: getCustomTabBarWidth(shown.length) }]} role="tablist" {...arrowKeys}>
        <LocalAndroidBlurView
          target={target}
          style={StyleSheet.absoluteFill}
          pointerEvents="none"
          intensity={46}
          tint={isDark ? 'systemUltraThinMaterialDark' : 'extraLight'}
          blurReductionFactor={1.8}
        />
        <View style={[StyleSheet.absoluteFill, styles.shade]} pointerEvents="none" />
        <View style={styles.row}>
          {shown.map((tab) => {
            const current = tab.name === currentRoute;
            return (
              <Pressable
                key={tab.name}
                label={t(tab.title)}
                role="tab"
                selected={current}
                style={styles.tab}
                pressedOpacity={current ? 1 : 0.84}
                onPress={() => {
                  if (current) return;
                  void triggerSelectionHaptic();
                  // The page of a hidden tab has the bar, too.
                  const isTab = navigation.getState()?.type === 'tab';
                  (isTab ? router.navigate : openFromAbove)(tab.path);
                }}
              >
                <View style={[styles.pill, !current && styles.hidden]} pointerEvents="none" />
                <View style={styles.tabContent}>
                  <Icon
                    name={current ? tab.currentIcon : tab.icon}
                    size={18}
                    style={current ? styles.currentIcon : styles.otherTab}
                  />
                  <Text
                    numberOfLines={1}
                    maxFontSizeMultiplier={1.2}
                    style={[styles.tabTitle, current ? styles.currentTitle : styles.otherTab]}
                  >
                    {t(tab.title)}
                  </Text>
                  {tab.name === 'profile' && count > 0 && <View style={styles.dot} />}
                </View>
              </Pressable>
            );
          })}
        </View>
      </View>
    </View>
  );
}

const useStyles = makeStyles((theme, isDark) => ({
  container: {
    position: 'absolute',
    left: 0,
    right: 0,
    bottom: 0,
    alignItems: 'center',
    paddingHorizontal: 18,
    paddingTop: CUSTOM_TAB_BAR_CONTAINER_TOP_PADDING,
  },
  surface: {
    maxWidth: '100%',
    minHeight: CUSTOM_TAB_BAR_MIN_HEIGHT,
    borderRadius: 25,
    overflow: 'hidden',
    boxShadow: isDark ? '0 6px 20px rgba(0, 0, 0, 0.4)' : '0 4px 20px rgba(15, 23, 42, 0.14)',
  },
  shade: { backgroundColor: isDark ? 'rgba(0, 0, 0, 0.6)' : 'rgba(255, 255, 255, 0.8)' },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-around',
    paddingHorizontal: 8,
    paddingVertical: 3,
    minHeight: CUSTOM_TAB_BAR_MIN_HEIGHT,
  },
  tab: { flex: 1, minWidth: 0, marginHorizontal: 2, paddingVertical: 3.5, borderRadius: 18, alignItems: 'center' },
  pill: {
    position: 'absolute',
    top: 0,
    bottom: 0,
    left: 2,
    right: 2,
    borderRadius: 18,
    borderWidth: StyleSheet.hairlineWidth,
    borderColor: isDark ? 'rgba(255,255,255,0.18)' : 'rgba(255,255,255,0.52)',
    backgroundColor: isDark ? 'rgba(255,255,255,0.08)' : theme.brandSoft,
  },
  hidden: { opacity: 0 },
  tabContent: { maxWidth: '100%', alignItems: 'center', gap: 1 },
  tabTitle: { fontSize: 10, lineHeight: 12, fontWeight: '600' },
  currentIcon: { color: theme.brand },
  currentTitle: { color: theme.brandText },
  otherTab: { color: isDark ? '#9BA1A6' : '#687076' },
  dot: {
    position: 'absolute',
    top: 1,
    right: -8,
    width: 8,
    height: 8,
    borderRadius: 4,
    backgroundColor: '#ff3b30',
  },
}));
