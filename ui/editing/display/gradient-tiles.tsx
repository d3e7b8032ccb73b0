import { View } from 'react-native';
import { Pressable } from '@/ui/controls/pressable';
import { Text } from '@/ui/controls/text';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';
import { GRADIENT_PRESETS, type GradientPresetId } from '@/utils/timetable/defaults';
import { GRADIENT_NAMES } from './backgrounds';

interface GradientTilesProps {
  /** A skin may have brought another one. */
  value: string;
  onChange: (preset: GradientPresetId) => void;
}

/** The gradients for the background, each by its two ends. */
export function GradientTiles({ value, onChange }: GradientTilesProps) {
  const { t } = useLanguage();
  const styles = useStyles();
  return (
    <View style={styles.block}>
      <Text style={styles.label}>{t('schedule.settings.gradientPreset')}</Text>
      <View style={styles.tiles} role="radiogroup" aria-label={t('schedule.settings.gradientPreset')}>
        {(Object.keys(GRADIENT_PRESETS) as GradientPresetId[]).map((preset) => {
          const colors = GRADIENT_PRESETS[preset];
          const isChosen = preset === value;
          return (
            <Pressable
              key={preset}
              label={t(GRADIENT_NAMES[preset])}
              role="radio"
              checked={isChosen}
              onPress={() => onChange(preset)}
              style={styles.cell}
            >
              <View style={[styles.frame, isChosen && styles.chosen]}>
                <View style={styles.tile}>
                  <View style={[styles.half, { backgroundColor: colors[0] }]} />
                  <View style={[styles.half, { backgroundColor: colors.at(-1) }]} />
                </View>
              </View>
              <Text style={[styles.name, isChosen && styles.chosenName]}>{t(GRADIENT_NAMES[preset])}</Text>
            </Pressable>
          );
        })}
      </View>
    </View>
  );
}

/** Border and space of the frame around the chosen tile. */
const FRAME = 4;

const useStyles = makeStyles((theme, isDark) => ({
  block: {
    gap: 8,
    marginHorizontal: 16,
    paddingTop: 12,
    paddingBottom: 16,
    borderTopWidth: 1,
    borderTopColor: theme.separator,
  },
  label: { fontSize: 16, lineHeight: 22 },
  tiles: { flexDirection: 'row', flexWrap: 'wrap', rowGap: 8, marginHorizontal: -5 - FRAME / 2 },
  cell: { width: '33.33%', paddingHorizontal: 5 - FRAME / 2, alignItems: 'center', gap: 2 },
  frame: { alignSelf: 'stretch', padding: 2, borderWidth: 2, borderColor: 'transparent', borderRadius: 12 + FRAME },
  chosen: { borderColor: theme.brand },
  tile: {
    height: 44,
    flexDirection: 'row',
    borderRadius: 12,
    overflow: 'hidden',
    borderWidth: 1,
    borderColor: isDark ? 'rgba(255, 255, 255, 0.22)' : 'rgba(0, 0, 0, 0.08)',
  },
  half: { flex: 1 },
  name: { fontSize: 13, lineHeight: 18, color: theme.textSecondary, textAlign: 'center' },
  chosenName: { color: theme.brandText, fontWeight: '600' },
}));
