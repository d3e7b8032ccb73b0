import { useState } from 'react';
import { View } from 'react-native';
import type { WeekType } from '@/api/schedule';
import type { TextKey } from '@/i18n/texts';
import { Button } from '@/ui/controls/button';
import { ValueRow } from '@/ui/controls/form';
import { Pressable } from '@/ui/controls/pressable';
import { Sheet } from '@/ui/controls/sheet';
import { Text } from '@/ui/controls/text';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';
import { toastInfo } from '@/utils/dialogs';
import { describeWeeks, selectWeekType, weeksOf, type CourseFormSlot } from '@/utils/editing/course-form';

const TYPES: readonly { type: WeekType; text: TextKey }[] = [
  { type: 1, text: 'schedule.editCourse.weekTypeSingle' },
  { type: 2, text: 'schedule.editCourse.weekTypeDouble' },
  { type: 0, text: 'schedule.editCourse.weekTypeAll' },
];

const WEEKS_A_LINE = 7;

interface WeeksRowProps {
  slot: CourseFormSlot;
  maxWeeks: number;
  onChange: (weeks: number[]) => void;
}

/** The weeks in which a course meets: any of them, with a button for each usual pattern. */
export function WeeksRow({ slot, maxWeeks, onChange }: WeeksRowProps) {
  const { t } = useLanguage();
  const styles = useStyles();
  /** Absent while the sheet is closed. */
  const [choice, setChoice] = useState<{ weeks: number[]; type: WeekType }>();
  const { weeks, type } = choice ?? { weeks: [], type: 0 };
  const close = () => setChoice(undefined);

  const toggle = (week: number) =>
    setChoice({ type, weeks: weeks.includes(week) ? weeks.filter((one) => one !== week) : [...weeks, week] });

  function confirmWeekSelection() {
    if (!weeks.length) return toastInfo(t('schedule.editCourse.selectAtLeastOneWeek'));
    onChange(weeks);
    close();
  }

  const lines = Array.from({ length: Math.ceil(maxWeeks / WEEKS_A_LINE) }, (_, line) =>
    Array.from({ length: WEEKS_A_LINE }, (_week, at) => line * WEEKS_A_LINE + at + 1),
  );

  return (
    <>
      <ValueRow
        label={t('schedule.editCourse.coursePeriod')}
        value={describeWeeks(slot, t)}
        onPress={() => setChoice({ weeks: weeksOf(slot), type: slot.weekType })}
      />
      <Sheet
        visible={choice !== undefined}
        title={t('schedule.editCourse.weekNumber')}
        onClose={close}
        footer={
          <>
            <Button title={t('common.cancel')} variant="secondary" onPress={close} style={styles.button} />
            <Button title={t('common.done')} onPress={confirmWeekSelection} style={styles.button} />
          </>
        }
      >
        <View style={styles.types} role="radiogroup">
          {TYPES.map((one) => {
            const isChosen = one.type === type;
            return (
              <Pressable
                key={one.type}
                label={t(one.text)}
                role="radio"
                checked={isChosen}
                onPress={() => setChoice({ type: one.type, weeks: selectWeekType(one.type, weeks, maxWeeks) })}
                style={[styles.type, isChosen && styles.chosen]}
              >
                <Text variant="label" style={[styles.typeText, isChosen && styles.chosenText]}>
                  {t(one.text)}
                </Text>
              </Pressable>
            );
          })}
        </View>
        <View style={styles.weeks}>
          {lines.map((line) => (
            <View key={line[0]} style={styles.line}>
              {line.map((week) => {
                if (week > maxWeeks) return <View key={week} style={styles.week} />;
                const isChosen = weeks.includes(week);
                return (
                  <Pressable
                    key={week}
                    label={t('schedule.week', { week })}
                    role="checkbox"
                    checked={isChosen}
                    hitSlop={4}
                    onPress={() => toggle(week)}
                    style={[styles.week, styles.cell, isChosen && styles.chosen]}
                  >
                    <Text allowFontScaling={false} style={[styles.number, isChosen && styles.chosenText]}>
                      {week}
                    </Text>
                  </Pressable>
                );
              })}
            </View>
          ))}
        </View>
      </Sheet>
    </>
  );
}

const useStyles = makeStyles((theme) => ({
  button: { flex: 1 },
  types: { flexDirection: 'row', gap: 8 },
  type: {
    flex: 1,
    minHeight: 44,
    padding: 6,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 12,
    backgroundColor: theme.fill,
  },
  typeText: { textAlign: 'center' },
  chosen: { backgroundColor: theme.brandFill },
  chosenText: { color: theme.onBrand, fontWeight: '600' },
  weeks: { gap: 8, paddingTop: 20, paddingBottom: 8 },
  line: { flexDirection: 'row', gap: 8 },
  week: { flex: 1, aspectRatio: 1 },
  cell: { alignItems: 'center', justifyContent: 'center', borderRadius: 12, backgroundColor: theme.fill },
  number: { fontSize: 16, lineHeight: 22 },
}));
