import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated, { useReducedMotion } from 'react-native-reanimated';
import { Icon } from '@/ui/controls/icon';
import { Text } from '@/ui/controls/text';
import { useLanguage } from '@/ui/providers/language';
import { useIsSeen } from '@/utils/shell/use-is-foreground';
import { useCurrentTable } from '@/utils/timetable/current-table';
import { useTableColors } from './use-table-colors';

/** How long each title stays, the change included. */
const TURN = 3_600;

/** The semester and the name of the table: in turn, or side by side for who doesn't want things to move. */
export function TableTitle() {
  const { t } = useLanguage();
  const { header, secondaryHeaderShadow } = useTableColors();
  const { semester, tableName } = useCurrentTable(({ table }) => table);
  const isOffline = useCurrentTable(({ problem }) => problem === 'unreachable');
  const known = [semester, tableName].filter(Boolean);
  const titles = useReducedMotion() ? [known.reverse().join(' · ')] : known;
  const [turn, setTurn] = useState(0);
  const isSeen = useIsSeen();

  useEffect(() => {
    if (!isSeen) return;
    const timer = setInterval(() => setTurn((last) => last + 1), TURN);
    return () => clearInterval(timer);
  }, [isSeen]);

  return (
    <View style={styles.place}>
      {isOffline && (
        <Icon
          name="cloud-offline-outline"
          size={14}
          color={header.secondary}
          style={secondaryHeaderShadow}
          label={t('common.networkUnavailable')}
        />
      )}
      <View style={styles.titles}>
        {titles.map((title, place) => (
          <Animated.View key={place} style={[styles.title, place === turn % titles.length ? shown : hidden]}>
            <Text numberOfLines={1} style={[styles.text, { color: header.secondary }, secondaryHeaderShadow]}>
              {title}
            </Text>
          </Animated.View>
        ))}
      </View>
    </View>
  );
}

const fade = { transitionProperty: 'opacity', transitionDuration: '300ms' } as const;
/** Waits until the other title is gone. */
const shown = { ...fade, opacity: 1, transitionDelay: '300ms' } as const;
const hidden = { ...fade, opacity: 0 } as const;

const styles = StyleSheet.create({
  place: { flex: 1, height: '100%', flexDirection: 'row', alignItems: 'center', gap: 4, marginLeft: 3 },
  titles: { flex: 1, height: '100%' },
  title: { position: 'absolute', inset: 0, justifyContent: 'center' },
  text: { fontSize: 12, lineHeight: 20 },
});
