import { View } from 'react-native';
import { FormRow, Section, ValueRow, WheelRow } from '@/ui/controls/form';
import { BACKGROUND_TYPES, GRADIENT_NAMES } from '@/ui/editing/display/backgrounds';
import { DisplayColorRow, StyleRows } from '@/ui/editing/display/rows';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';
import type { PendingBackgrounds, TableLook } from '@/utils/appearance/table-settings';
import { getGradientColors, SKIN_PALETTES, type GradientPresetId } from '@/utils/timetable/defaults';
import type { BackgroundType } from '@/utils/timetable/display-settings';
import { SWATCHES } from './swatches';

interface StyleSectionProps {
  look: TableLook;
  onChange: (changes: Partial<TableLook>) => void;
  onChangeBackground: (type: keyof PendingBackgrounds) => void;
}

/** What lies behind the timetable, and how its cards and texts look. */
export function StyleSection({ look, onChange, onChangeBackground }: StyleSectionProps) {
  const { t } = useLanguage();
  const styles = useStyles();
  const types = (Object.keys(BACKGROUND_TYPES) as BackgroundType[]).map((value) => ({ value, label: t(BACKGROUND_TYPES[value]) }));
  const presets = (Object.keys(GRADIENT_NAMES) as GradientPresetId[]).map((value) => ({ value, label: t(GRADIENT_NAMES[value]) }));
  const type = look.tableBackgroundType in BACKGROUND_TYPES ? look.tableBackgroundType : 'gradient';

  return (
    <Section title={t('schedule.settings.styleSettings')}>
      <WheelRow
        label={t('schedule.settings.backgroundType')}
        items={types}
        value={type}
        onChange={(tableBackgroundType) => onChange({ tableBackgroundType })}
      />
      {type === 'color' && (
        <DisplayColorRow
          label={t('schedule.settings.backgroundColorLabel')}
          value={look.tableBackgroundColor}
          name="tableBackgroundColor"
          swatches={SWATCHES}
          onChange={onChange}
        />
      )}
      {type === 'gradient' && (
        <>
          <WheelRow
            label={t('schedule.settings.gradientPreset')}
            items={presets}
            value={look.gradientPreset in GRADIENT_NAMES ? look.gradientPreset : 'default'}
            text={look.gradientPreset in SKIN_PALETTES ? t('schedule.settings.gradientFromSkin') : undefined}
            onChange={(gradientPreset) => onChange({ gradientPreset })}
          />
          <FormRow label={t('schedule.settings.gradientPreview')}>
            <View style={[styles.preview, { backgroundColor: getGradientColors(look.gradientPreset)[0] }]} />
          </FormRow>
        </>
      )}
      {type === 'image' && (
        <ValueRow
          label={t('schedule.settings.backgroundImageLabel')}
          value={t(look.tableBackgroundImage ? 'schedule.settings.changeImage' : 'schedule.settings.uploadImage')}
          onPress={() => onChangeBackground('image')}
        />
      )}
      {type === 'video' && (
        <ValueRow
          label={t('schedule.settings.backgroundVideoLabel')}
          value={t(look.tableBackgroundVideo ? 'schedule.settings.changeVideo' : 'schedule.settings.uploadVideo')}
          onPress={() => onChangeBackground('video')}
        />
      )}
      <StyleRows value={look} onChange={onChange} swatches={SWATCHES} />
    </Section>
  );
}

const useStyles = makeStyles(() => ({
  preview: { width: 100, height: 50, marginVertical: 10, borderRadius: 12 },
}));
