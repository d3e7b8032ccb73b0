import { useState } from 'react';
import { View } from 'react-native';
import type { TextKey } from '@/i18n/texts';
import { formatNumber } from '@/i18n/writing';
import { isTimetableWidgetCornerRadiusSupported, isTimetableWidgetTextScaleSupported } from '@/modules/timetable-widgets';
import { Section, SliderRow } from '@/ui/controls/form';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';
import { useLoad } from '@/utils/shell/use-load';
import {
  getTimetableWidgetCornerRadius,
  getTimetableWidgetTextScales,
  normalizeWidgetCornerRadius,
  normalizeWidgetTextScale,
  setTimetableWidgetCornerRadius,
  setTimetableWidgetTextScale,
  type WidgetTextScales,
} from '@/utils/timetable-widget';
import { WidgetPreview } from './preview';

const WIDGET_TEXT_SCALE_CONTROLS: { key: keyof WidgetTextScales; title: TextKey; description: TextKey }[] = [
  { key: 'small', title: 'settings.widgetStyle2x2', description: 'settings.widgetStyle2x2Desc' },
  { key: 'medium', title: 'settings.widgetStyle2x4', description: 'settings.widgetStyle2x4Desc' },
  { key: 'week', title: 'settings.widgetStyleWeek', description: 'settings.widgetStyleWeekDesc' },
];

async function loadWidgetStyle() {
  const [hasTextScales, textScales, hasCornerRadius, cornerRadius] = await Promise.all([
    isTimetableWidgetTextScaleSupported(),
    getTimetableWidgetTextScales(),
    isTimetableWidgetCornerRadiusSupported(),
    getTimetableWidgetCornerRadius(),
  ]);
  return { hasTextScales, hasCornerRadius, values: { ...textScales, cornerRadius } };
}

/** How the widgets look, as far as this phone's widgets can be told. A value is kept once its thumb is let go. */
export function WidgetStyleSection() {
  const { t, currentLanguage } = useLanguage();
  const styles = useStyles();
  const { data: style } = useLoad(loadWidgetStyle);
  /** Where the sliders stand since the page was opened. */
  const [moved, setMoved] = useState<Partial<WidgetTextScales & { cornerRadius: number }>>({});

  if (!style?.hasTextScales && !style?.hasCornerRadius) return null;
  const values = { ...style.values, ...moved };

  const move = (key: keyof typeof values, value: number) => setMoved((last) => ({ ...last, [key]: value }));
  /** The phone keeps the value, whether or not the widgets can be reached now. */
  const keep = (saving: Promise<unknown>) =>
    void saving.catch((error) => console.warn('The widgets don’t follow their settings yet:', error));

  return (
    <Section title={t('settings.widgetStyle')} hint={t('settings.widgetStyleDesc')}>
      {style.hasTextScales &&
        WIDGET_TEXT_SCALE_CONTROLS.map(({ key, title, description }) => (
          <SliderRow
            key={key}
            label={t(title)}
            description={t(description)}
            value={values[key]}
            min={0.75}
            max={1.35}
            step={0.05}
            format={(value) => `${formatNumber(value, currentLanguage, 2)}x`}
            onSlide={(value) => move(key, normalizeWidgetTextScale(value))}
            onChange={(value) => {
              move(key, normalizeWidgetTextScale(value));
              keep(setTimetableWidgetTextScale(key, value));
            }}
          >
            <WidgetPreview kind={key} scale={values[key]} />
          </SliderRow>
        ))}
      {style.hasCornerRadius && (
        <SliderRow
          label={t('settings.widgetCornerRadius')}
          description={t('settings.widgetCornerRadiusDesc')}
          value={values.cornerRadius}
          min={0}
          max={28}
          step={1}
          format={(value) => `${value}dp`}
          onSlide={(value) => move('cornerRadius', normalizeWidgetCornerRadius(value))}
          onChange={(value) => {
            move('cornerRadius', normalizeWidgetCornerRadius(value));
            keep(setTimetableWidgetCornerRadius(value));
          }}
        >
          <View style={styles.stage}>
            <View style={[styles.outline, { borderRadius: values.cornerRadius }]} />
          </View>
        </SliderRow>
      )}
    </Section>
  );
}

const useStyles = makeStyles((theme) => ({
  stage: { alignItems: 'center', marginTop: 12, padding: 16, borderRadius: 12, backgroundColor: theme.fill },
  outline: { width: 150, height: 74, backgroundColor: theme.card, borderWidth: 2, borderColor: theme.brand },
}));
