import Ionicons from '@expo/vector-icons/Ionicons';
import { View } from 'react-native';
import type { IconName } from '@/ui/controls/button';
import { Pressable } from '@/ui/controls/pressable';
import { Text } from '@/ui/controls/text';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';
import { openOverlay, useSchedule } from './state';

export function ScheduleHeader() {
  const { t } = useLanguage();
  const styles = useStyles();
  const week = useSchedule((state) => state.week);
  return (
    <View style={styles.bar}>
      <Pressable label={t('schedule.selectWeek')} style={styles.title} onPress={() => openOverlay({ name: 'weeks' })}>
        <Text style={styles.week}>{t('schedule.week', { week })}</Text>
        <Ionicons name={'caret-down' satisfies IconName} size={12} />
      </Pressable>
    </View>
  );
}

const useStyles = makeStyles(() => ({
  bar: { height: 44, flexDirection: 'row', alignItems: 'center', paddingHorizontal: 15 },
  title: { flexDirection: 'row', alignItems: 'center', gap: 4, minHeight: 44 },
  week: { fontSize: 16, fontWeight: '500' },
}));
