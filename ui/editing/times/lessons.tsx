import { useState } from 'react';
import { View } from 'react-native';
import type { DayPeriod } from '@/api/schedule';
import type { TextKey } from '@/i18n/texts';
import { Fold } from '@/ui/controls/fold';
import { FormRow, Section, ValueRow } from '@/ui/controls/form';
import { Icon, type IconName } from '@/ui/controls/icon';
import { Pressable } from '@/ui/controls/pressable';
import { Text } from '@/ui/controls/text';
import { TimePickerModal } from '@/ui/controls/time-picker-modal';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';
import {
  addLesson,
  endsAfterItBegins,
  moveLesson,
  MOST_LESSONS,
  removeLesson,
  setLesson,
  type LessonTime,
} from '@/utils/editing/period-times';
import type { TimesProps } from './times';

const LOOKS: Record<DayPeriod, { title: TextKey; color: string }> = {
  morning: { title: 'schedule.settings.morningCourses', color: '#ffb300' },
  afternoon: { title: 'schedule.settings.afternoonCourses', color: '#ff5722' },
  evening: { title: 'schedule.settings.eveningCourses', color: '#3f51b5' },
};

interface LessonsProps extends TimesProps {
  period: DayPeriod;
  /** How many lessons the day has before these. */
  before: number;
}

/** The lessons of a morning, an afternoon or an evening: how many there are, and when each is held. */
export function Lessons({ period, before, times, change }: LessonsProps) {
  const { t } = useLanguage();
  const styles = useStyles();
  const [picked, pick] = useState<{ index: number; field: keyof LessonTime }>();
  const lessons = times.lessons[period];
  /** A lesson that was taken away is seen until its row has folded. */
  const [held, hold] = useState(lessons);
  if (lessons.length >= held.length && lessons !== held) hold(lessons);
  const shown = [...lessons, ...held.slice(lessons.length)];
  const { title, color } = LOOKS[period];
  const nameOf = (index: number) => t('schedule.settings.lessonNumber', { number: before + index + 1 });

  function choose(time: string) {
    if (!picked) return;
    const { index, field } = picked;
    change(times.customDurationMode ? setLesson(times, period, index, { [field]: time }) : moveLesson(times, period, index, time));
  }

  const row = (lesson: LessonTime, index: number) =>
    times.customDurationMode ? (
      <FormRow label={nameOf(index)}>
        <View style={styles.fields}>
          <TimeField
            caption={t('schedule.settings.startTime')}
            lesson={nameOf(index)}
            time={lesson.startTime}
            onPress={() => pick({ index, field: 'startTime' })}
          />
          <Text aria-hidden style={styles.dash}>
            -
          </Text>
          <TimeField
            caption={t('schedule.settings.endTime')}
            lesson={nameOf(index)}
            time={lesson.endTime}
            isWrong={!endsAfterItBegins(lesson)}
            onPress={() => pick({ index, field: 'endTime' })}
          />
        </View>
      </FormRow>
    ) : (
      <ValueRow
        label={nameOf(index)}
        value={`${lesson.startTime}-${lesson.endTime}`}
        onPress={() => pick({ index, field: 'startTime' })}
      />
    );

  return (
    <Section>
      <View style={styles.head}>
        <View style={[styles.mark, { backgroundColor: color }]} />
        <Text variant="heading" role="heading" style={styles.title}>
          {t(title)}
        </Text>
        <CountButton
          icon="remove-circle-outline"
          label={`${t(title)} −`}
          disabled={lessons.length === 0}
          onPress={() => change(removeLesson(times, period))}
        />
        <Text variant="heading" aria-live="polite" style={styles.count}>
          {lessons.length}
        </Text>
        <CountButton
          icon="add-circle-outline"
          label={`${t(title)} +`}
          disabled={lessons.length >= MOST_LESSONS[period]}
          onPress={() => change(addLesson(times, period))}
        />
      </View>
      {Array.from({ length: Math.max(MOST_LESSONS[period], lessons.length) }, (_, index) => (
        <Fold key={index} open={index < lessons.length}>
          {shown[index] && row(shown[index], index)}
        </Fold>
      ))}
      <TimePickerModal
        visible={picked !== undefined}
        title={t('schedule.settings.selectTime')}
        time={(picked && lessons[picked.index]?.[picked.field]) || '08:00'}
        onClose={() => pick(undefined)}
        onChoose={choose}
      />
    </Section>
  );
}

interface CountButtonProps {
  icon: IconName;
  label: string;
  disabled: boolean;
  onPress: () => void;
}

function CountButton({ icon, disabled, ...press }: CountButtonProps) {
  const styles = useStyles();
  return (
    <Pressable {...press} disabled={disabled} style={[styles.step, disabled && styles.disabled]}>
      <Icon name={icon} size={24} color="textSecondary" />
    </Pressable>
  );
}

interface TimeFieldProps {
  caption: string;
  /** Whose time it is, for the screen reader. */
  lesson: string;
  time: string;
  isWrong?: boolean;
  onPress: () => void;
}

function TimeField({ caption, lesson, time, isWrong, onPress }: TimeFieldProps) {
  const styles = useStyles();
  return (
    <Pressable label={`${lesson}, ${caption}, ${time}`} onPress={onPress} style={styles.field}>
      <Text variant="caption" numberOfLines={1} maxFontSizeMultiplier={1.2}>
        {caption}
      </Text>
      <Text maxFontSizeMultiplier={1.3} style={[styles.time, isWrong && styles.wrong]}>
        {time}
      </Text>
    </Pressable>
  );
}

const useStyles = makeStyles((theme) => ({
  head: { flexDirection: 'row', alignItems: 'center', minHeight: 57, paddingLeft: 16, paddingRight: 6 },
  mark: { width: 12, height: 12, marginRight: 12, borderRadius: 4 },
  title: { flex: 1, fontSize: 16, lineHeight: 22 },
  step: { width: 44, height: 44, alignItems: 'center', justifyContent: 'center' },
  disabled: { opacity: 0.35 },
  count: { minWidth: 20, fontSize: 16, lineHeight: 22, textAlign: 'center', fontVariant: ['tabular-nums'] },
  fields: { flexDirection: 'row', alignItems: 'center', gap: 8, paddingVertical: 8 },
  field: {
    minWidth: 78,
    minHeight: 48,
    paddingHorizontal: 8,
    borderRadius: 12,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: theme.fill,
  },
  time: { fontSize: 16, lineHeight: 22, fontWeight: '500', fontVariant: ['tabular-nums'] },
  wrong: { color: theme.danger },
  dash: { color: theme.textHint },
}));
