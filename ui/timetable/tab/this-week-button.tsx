import { StyleSheet } from 'react-native';
import Animated from 'react-native-reanimated';
import { Pressable } from '@/ui/controls/pressable';
import { Text } from '@/ui/controls/text';
import { useLanguage } from '@/ui/providers/language';
import { TourElement } from '@/ui/shell/tour-guide';
import { getThisWeek, schedule, useSchedule } from './state';
import { jumpToWeek } from './week-jump';

/** Leads back from another week; it hangs at the right edge, so that its text runs downwards. */
export function ThisWeekButton() {
  const { t } = useLanguage();
  const isAway = useSchedule((state) => state.isReady && state.week !== getThisWeek(state));
  const text = t('schedule.backToCurrentWeek');
  return (
    <Animated.View style={[styles.place, fade, isAway ? styles.shown : styles.hidden]} aria-hidden={!isAway}>
      <TourElement elementId="schedule_back_today">
        <Pressable
          label={text}
          disabled={!isAway}
          hitSlop={10}
          style={styles.button}
          onPress={() => jumpToWeek(getThisWeek(schedule.get()))}
        >
          <Text style={styles.text}>{(/\s/.test(text) ? text.split(/\s+/) : [...text]).join('\n')}</Text>
        </Pressable>
      </TourElement>
    </Animated.View>
  );
}

const fade = { transitionProperty: 'opacity', transitionDuration: '300ms' } as const;

const styles = StyleSheet.create({
  place: { position: 'absolute', top: '55%', right: 0 },
  shown: { opacity: 1 },
  hidden: { opacity: 0, pointerEvents: 'none' },
  button: {
    paddingVertical: 10,
    paddingHorizontal: 12,
    borderTopLeftRadius: 10,
    borderBottomLeftRadius: 10,
    // White texts stay legible on it above any card.
    backgroundColor: 'rgba(12, 112, 112, 0.88)',
  },
  text: { color: '#ffffff', fontSize: 12, lineHeight: 18, textAlign: 'center' },
});
