import { StyleSheet, View } from 'react-native';
import Animated from 'react-native-reanimated';
import { Pressable } from '@/ui/controls/pressable';
import { Text } from '@/ui/controls/text';
import { useLanguage } from '@/ui/providers/language';
import { TourElement } from '@/ui/shell/tour-guide';
import { UNSEEN } from './drag';

interface ThisWeekButtonProps {
  /** Another week is shown. */
  isAway: boolean;
  onPress: () => void;
  /** How a guided tour calls it. */
  tourId?: string;
}

/** Leads back from another week; it hangs at the right edge, so that its text runs downwards. */
export function ThisWeekButton({ isAway, onPress, tourId = '' }: ThisWeekButtonProps) {
  const { t } = useLanguage();
  const text = t('schedule.backToCurrentWeek');
  return (
    <Animated.View style={[styles.place, fade, isAway ? styles.shown : styles.hidden]} aria-hidden={!isAway}>
      <TourElement elementId={tourId}>
        <Pressable label={text} disabled={!isAway} style={[styles.reach, !isAway && styles.out]} onPress={onPress}>
          <View style={styles.button}>
            <Text style={styles.text}>{(/\s/.test(text) ? text.split(/\s+/) : [...text]).join('\n')}</Text>
          </View>
        </Pressable>
      </TourElement>
    </Animated.View>
  );
}

/** What is pressed reaches further than what is seen. */
const REACH = 10;

const fade = { transitionProperty: 'opacity', transitionDuration: '300ms' } as const;

const styles = StyleSheet.create({
  place: { position: 'absolute', top: '55%', right: 0, marginTop: -REACH },
  shown: { opacity: 1 },
  hidden: { opacity: 0, pointerEvents: 'none' },
  /** In the browser the parts of a disabled button take touches all the same, and the cells beneath would hear nothing. */
  out: { pointerEvents: 'none' },
  reach: { paddingVertical: REACH, paddingLeft: REACH, backgroundColor: UNSEEN },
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
