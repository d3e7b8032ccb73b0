import { StyleSheet } from 'react-native';
import Animated, { useAnimatedStyle, withSpring, type SharedValue } from 'react-native-reanimated';
import { Icon } from '@/ui/controls/icon';
import { Pressable } from '@/ui/controls/pressable';
import { Text } from '@/ui/controls/text';
import { useLanguage } from '@/ui/providers/language';
import type { HeaderColors } from './look';

interface WeekTitleProps {
  week: number;
  colors: HeaderColors;
  /** Usually 1; `dipTitle` moves it. */
  size: SharedValue<number>;
  /** Offers the other weeks. */
  onPress: () => void;
}

/** Names the shown week above the grid. */
export function WeekTitle({ week, colors, size, onPress }: WeekTitleProps) {
  const { t } = useLanguage();
  const { header, headerShadow, secondaryHeaderShadow } = colors;
  const dip = useAnimatedStyle(() => ({ opacity: size.get(), transform: [{ scale: size.get() }] }));
  const title = t('schedule.week', { week });
  return (
    <Pressable label={`${title}, ${t('schedule.selectWeek')}`} style={styles.title} onPress={onPress}>
      <Animated.View style={dip}>
        <Text numberOfLines={1} style={[styles.text, { color: header.primary }, headerShadow]}>
          {title}
        </Text>
      </Animated.View>
      <Icon name="caret-down" size={12} color={header.secondary} style={secondaryHeaderShadow} />
    </Pressable>
  );
}

/** The title dips when a week is jumped to instead of swiped to. */
export function dipTitle(size: SharedValue<number>) {
  size.set(0.92);
  size.set(withSpring(1, { mass: 1, stiffness: 300, damping: 12 }));
}

const styles = StyleSheet.create({
  title: { height: 44, flexDirection: 'row', alignItems: 'center', gap: 4, paddingHorizontal: 7 },
  text: { fontSize: 16, lineHeight: 22, fontWeight: '500' },
});
