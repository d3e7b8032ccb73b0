import { ScrollView, StyleSheet, useWindowDimensions, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import type { EducationalSystem } from '@/api/schools';
import { LocalAndroidBlurView } from '@/ui/controls/blur';
import { CloseButton } from '@/ui/controls/close-button';
import { Icon } from '@/ui/controls/icon';
import { Pressable } from '@/ui/controls/pressable';
import {
  CUSTOM_TAB_BAR_BOTTOM_GAP,
  CUSTOM_TAB_BAR_RESERVED_SPACE,
  useAndroidTabBlurTarget,
} from '@/ui/controls/tab-bar';
import { Text } from '@/ui/controls/text';
import { useBackPress } from '@/ui/controls/use-back-press';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';
import { useTheme } from '@/ui/providers/theme';
import { formatSystemName } from '@/utils/explore/tools';

interface SystemPickerProps {
  systems: Partial<EducationalSystem>[];
  onPick: (system: Partial<EducationalSystem>) => void;
  onClose: () => void;
}

/** Rests above the tab bar when a school has several systems. */
export function SystemPicker({ systems, onPick, onClose }: SystemPickerProps) {
  const { t } = useLanguage();
  const { isDark } = useTheme();
  const styles = useStyles();
  const insets = useSafeAreaInsets();
  const { height } = useWindowDimensions();
  const target = useAndroidTabBlurTarget();
  useBackPress(true, onClose);

  const gap = Math.max(insets.bottom, CUSTOM_TAB_BAR_BOTTOM_GAP);
  const marginBottom = CUSTOM_TAB_BAR_RESERVED_SPACE - CUSTOM_TAB_BAR_BOTTOM_GAP + gap;
  return (
    <View style={styles.layer}>
      <Pressable label={t('schedule.import.localParseClose')} style={styles.beside} onPress={onClose} />
      <View style={[styles.card, { marginBottom, maxHeight: height * 0.6 }]} role="dialog" aria-label={t('explore.selectEducationalSystem')}>
        <LocalAndroidBlurView
          target={target}
          style={StyleSheet.absoluteFill}
          intensity={100}
          tint={isDark ? 'dark' : 'light'}
          blurReductionFactor={1.6}
        />
        <View style={styles.head}>
          <Text variant="heading" role="heading" style={styles.texts}>
            {t('explore.selectEducationalSystem')}
          </Text>
          <CloseButton onPress={onClose} />
        </View>
        <ScrollView style={styles.list}>
          {systems.map((system, place) => {
            const name = formatSystemName(system, t('explore.educationalSystem'));
            return (
              <Pressable
                key={system._id ?? place}
                label={system.description ? `${name}, ${system.description}` : name}
                style={styles.row}
                onPress={() => onPick(system)}
              >
                <View style={styles.sign}>
                  <Icon name="school" size={22} color="#fff" />
                </View>
                <View style={styles.texts}>
                  <Text variant="label">{name}</Text>
                  {system.description && <Text variant="secondary">{system.description}</Text>}
                </View>
                <Icon name="chevron-forward" size={18} color="textHint" />
              </Pressable>
            );
          })}
        </ScrollView>
      </View>
    </View>
  );
}

const useStyles = makeStyles((theme, isDark) => ({
  layer: { position: 'absolute', inset: 0, justifyContent: 'flex-end' },
  beside: { position: 'absolute', inset: 0 },
  card: {
    marginHorizontal: 12,
    borderRadius: 16,
    overflow: 'hidden',
    borderWidth: StyleSheet.hairlineWidth,
    borderColor: isDark ? theme.border : 'transparent',
    backgroundColor: isDark ? 'rgba(44,44,46,0.9)' : 'rgba(255,255,255,0.9)',
    boxShadow: '0 6px 24px rgba(15, 23, 42, 0.18)',
  },
  head: { flexDirection: 'row', alignItems: 'center', paddingLeft: 16, paddingVertical: 6, paddingRight: 10 },
  list: { maxHeight: 300, flexGrow: 0 },
  row: { flexDirection: 'row', alignItems: 'center', gap: 12, minHeight: 60, paddingHorizontal: 16, paddingVertical: 10 },
  sign: {
    width: 40,
    height: 40,
    borderRadius: 12,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: theme.brandFill,
  },
  texts: { flex: 1, gap: 2 },
}));
