import { memo, type ReactNode } from 'react';
import { View } from 'react-native';
import type { TextKey } from '@/i18n/texts';
import { formatNumber } from '@/i18n/writing';
import { ColorRow } from '@/ui/controls/color-row';
import { RadioRow, SliderRow, SwitchRow, type SliderRowProps, type SwitchRowProps } from '@/ui/controls/form';
import { useLanguage } from '@/ui/providers/language';
import {
  DEFAULT_SCHEDULE_DISPLAY_SETTINGS as USUAL,
  getOtherWeekCourseCompatibilitySettings,
  resolveOtherWeekCourseDisplayMode,
  type DisplaySettings,
} from '@/utils/timetable/display-settings';

interface DisplayRowsProps {
  value: Partial<DisplaySettings>;
  /** Called with what is new alone. */
  onChange: (changes: Partial<DisplaySettings>) => void;
}

type KeyOf<Type> = { [Key in keyof DisplaySettings]: DisplaySettings[Key] extends Type ? Key : never }[keyof DisplaySettings];

/** Which days, classes, details and extra rows a timetable shows. */
export function VisibilityRows({
  value,
  onChange,
  dashedLineColor,
  morningStudyTimes,
}: DisplayRowsProps & {
  /** Follows the switch for the lines while they are shown. */
  dashedLineColor: ReactNode;
  /** Follows the switch for the row while it is shown. */
  morningStudyTimes: ReactNode;
}) {
  const { t } = useLanguage();
  const mode = resolveOtherWeekCourseDisplayMode(value);
  const toggle = (key: KeyOf<boolean>, label: TextKey, description: TextKey) => (
    <ToggleRow name={key} label={t(label)} description={t(description)} value={value[key] ?? USUAL[key]} onChange={onChange} />
  );
  return (
    <>
      {toggle('showSat', 'schedule.settings.showSaturday', 'schedule.settings.showSaturdayDesc')}
      {toggle('showSun', 'schedule.settings.showSunday', 'schedule.settings.showSundayDesc')}
      <View role="radiogroup" aria-label={t('schedule.settings.showOtherWeek')}>
        {(['hidden', 'unfinished', 'all'] as const).map((one) => (
          <RadioRow
            key={one}
            label={t(`schedule.settings.otherWeekDisplay.${one}`)}
            description={t(`schedule.settings.otherWeekDisplay.${one}Desc`)}
            selected={one === mode}
            onPress={() => onChange(getOtherWeekCourseCompatibilitySettings(one))}
          />
        ))}
      </View>
      {toggle('showTeacher', 'schedule.settings.showTeacher', 'schedule.settings.showTeacherDesc')}
      {toggle('showRoom', 'schedule.settings.showRoom', 'schedule.settings.showRoomDesc')}
      {toggle('showTableDashedLine', 'schedule.settings.showTableDashedLine', 'schedule.settings.showTableDashedLineDesc')}
      {value.showTableDashedLine && dashedLineColor}
      {toggle('showCurrentTimeLine', 'schedule.settings.showCurrentTimeLine', 'schedule.settings.showCurrentTimeLineDesc')}
      {toggle('showLunchBreak', 'schedule.settings.showLunchBreak', 'schedule.settings.showLunchBreakDesc')}
      {toggle('showMorningStudy', 'schedule.settings.showMorningStudy', 'schedule.settings.showMorningStudyDesc')}
      {value.showMorningStudy && morningStudyTimes}
      {toggle('showEveningStudy', 'schedule.settings.showEveningStudy', 'schedule.settings.showEveningStudyDesc')}
    </>
  );
}

const percent = (part: number) => `${Math.round(part * 100)}%`;
const points = (size: number) => `${Math.round(size)}px`;

/** How the cards and texts of a timetable look. */
export function StyleRows({
  value,
  onChange,
  onPreview,
  swatches,
}: DisplayRowsProps &
  Previewed & {
    /** Ready colours for the texts. */
    swatches: readonly string[];
  }) {
  const { t, currentLanguage } = useLanguage();
  const times = (factor: number) => `${formatNumber(factor, currentLanguage, 1)}x`;
  const slider = (
    key: KeyOf<number>,
    label: TextKey,
    [min, max, step]: readonly [number, number, number],
    format: (value: number) => string,
  ) => (
    <FigureRow
      name={key}
      label={t(label)}
      value={value[key] ?? USUAL[key]}
      live={!!onPreview}
      {...{ min, max, step, format, onChange }}
    />
  );
  const courseTextColor = value.courseTextColor || USUAL.courseTextColor;
  return (
    <>
      {slider('courseItemAlpha', 'schedule.settings.courseAlpha', [0, 1, 0.01], percent)}
      <DisplayColorRow
        label={t('schedule.settings.textColor')}
        value={courseTextColor}
        name="courseTextColor"
        {...{ swatches, onChange, onPreview }}
      />
      <DisplayColorRow
        label={t('schedule.settings.headerTextColor')}
        value={value.headerTextColor || courseTextColor}
        name="headerTextColor"
        {...{ swatches, onChange, onPreview }}
      />
      {slider('itemTextSize', 'schedule.settings.textSize', [0.5, 2, 0.1], times)}
      {slider('roomTextSize', 'schedule.settings.roomTextSize', [0.5, 2, 0.1], times)}
      {slider('teacherTextSize', 'schedule.settings.teacherTextSize', [0.5, 2, 0.1], times)}
      {slider('courseItemHeight', 'schedule.settings.cellHeight', [40, 100, 2], points)}
      {slider('courseItemBorderRadius', 'schedule.settings.borderRadius', [0, 20, 1], points)}
    </>
  );
}

interface Previewed {
  /**
   * For a timetable in sight, which follows the finger: called with every colour until `onChange` gets the last one.
   * Elsewhere a value counts when the finger lets go.
   */
  onPreview?: DisplayRowsProps['onChange'];
}

type RowOf<Props, Type> = Omit<Props, 'onChange'> & Pick<DisplayRowsProps, 'onChange'> & { name: KeyOf<Type> };

/* While a finger tries out a size, only its own row is drawn again. */

const ToggleRow = memo(function ToggleRow({ name, onChange, ...row }: RowOf<SwitchRowProps, boolean>) {
  return <SwitchRow {...row} onChange={(isOn) => onChange({ [name]: isOn })} />;
});

const FigureRow = memo(function FigureRow({ name, onChange, ...row }: RowOf<SliderRowProps, number>) {
  return <SliderRow {...row} onChange={(next) => onChange({ [name]: next })} />;
});

interface DisplayColorRowProps extends Pick<DisplayRowsProps, 'onChange'>, Previewed {
  label: string;
  value: string;
  name: 'courseTextColor' | 'headerTextColor' | 'tableBackgroundColor' | 'tableDashedLineColor';
  swatches: readonly string[];
}

/** One colour of a timetable. */
export function DisplayColorRow({ name, onChange, onPreview, ...row }: DisplayColorRowProps) {
  return (
    <ColorRow
      {...row}
      onChange={(color) => onChange({ [name]: color })}
      onPreview={onPreview && ((color) => onPreview({ [name]: color }))}
    />
  );
}
