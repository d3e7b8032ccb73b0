import { useIsFocused } from 'expo-router';
import { useEffect, useState } from 'react';
import { ScrollView, StyleSheet } from 'react-native';
import Animated, {
  cancelAnimation,
  Easing,
  useAnimatedStyle,
  useReducedMotion,
  useSharedValue,
  withRepeat,
  withTiming,
} from 'react-native-reanimated';
import { Icon } from '@/ui/controls/icon';
import { Pressable } from '@/ui/controls/pressable';
import { Text } from '@/ui/controls/text';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';
import { TourElement } from '@/ui/shell/tour-guide';
import { showHint } from '@/utils/import/browsing';
import type { WebImport } from '@/utils/import/web-import';
import { useStoreValue } from '@/utils/shell/store';

/** What the school wants its students to know, in one line; a tap opens the whole text. */
export function NoticeBar({ screen }: { screen: WebImport }) {
  const { t } = useLanguage();
  const styles = useStyles();
  const notice = useStoreValue(screen.state, ({ noticeText }) => noticeText);
  const tourRunning = useStoreValue(screen.state, (state) => state.tourRunning);
  // The tour points at the bar, also where a school has no notice.
  const shown = notice || (tourRunning && screen.purpose === 'schedule' && t('tourGuide.scheduleImport.noticeDemo'));
  if (!shown) return null;

  const prefix = t('schedule.import.importantNoticePrefix');
  return (
    <TourElement elementId="schedule_import_notice" style={styles.full}>
      <Pressable
        label={`${prefix} ${shown}`}
        disabled={!notice}
        style={styles.bar}
        onPress={() => showHint(screen)}
      >
        <Text style={[styles.text, styles.prefix]}>{prefix}</Text>
        <Marquee text={shown} />
        <Icon name="chevron-forward" size={14} style={styles.chevron} />
      </Pressable>
    </TourElement>
  );
}

const GAP = 24;
const POINTS_PER_SECOND = 40;

/** Moves only in front, when the text is too long for its place and the student doesn't mind moving things. */
function Marquee({ text }: { text: string }) {
  const styles = useStyles();
  const isStill = useReducedMotion();
  const [room, setRoom] = useState(0);
  const [length, setLength] = useState(0);
  const moves = useIsFocused() && !isStill && room > 0 && length > room;
  const offset = useSharedValue(0);

  useEffect(() => {
    if (!moves) return;
    const distance = length + GAP;
    const timing = { duration: (distance / POINTS_PER_SECOND) * 1000, easing: Easing.linear };
    offset.set(withRepeat(withTiming(-distance, timing), -1));
    return () => {
      cancelAnimation(offset);
      offset.set(0);
    };
  }, [moves, length, offset]);
  const moved = useAnimatedStyle(() => ({ transform: [{ translateX: offset.get() }] }));

  return (
    <ScrollView
      horizontal
      scrollEnabled={false}
      showsHorizontalScrollIndicator={false}
      // The button around it says the text.
      importantForAccessibility="no-hide-descendants"
      style={styles.marquee}
      onLayout={(event) => setRoom(event.nativeEvent.layout.width)}
    >
      <Animated.View style={[styles.line, moved]}>
        <Text style={styles.text} numberOfLines={1} onLayout={(event) => setLength(event.nativeEvent.layout.width)}>
          {text}
        </Text>
        {moves && (
          <Text style={styles.text} numberOfLines={1} aria-hidden>
            {text}
          </Text>
        )}
      </Animated.View>
    </ScrollView>
  );
}

const useStyles = makeStyles((_, isDark) => ({
  full: { alignSelf: 'stretch' },
  bar: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    minHeight: 44,
    paddingHorizontal: 16,
    backgroundColor: isDark ? '#4a3a12' : '#fff7d6',
    borderBottomWidth: StyleSheet.hairlineWidth,
    borderColor: isDark ? '#6d5520' : '#ffe3a3',
  },
  /** Orange, as dark as the pale ground needs it. */
  text: { fontSize: 14, lineHeight: 20, color: isDark ? '#ffd27a' : '#a34e00' },
  prefix: { fontWeight: '700' },
  marquee: { flex: 1 },
  line: { flexDirection: 'row', gap: GAP },
  chevron: { color: isDark ? '#c9a35a' : '#ffb45f' },
}));
