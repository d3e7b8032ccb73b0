import { useState } from 'react';
import { Fold } from '@/ui/controls/fold';
import { CheckRow, Section, TextRow, ValueRow } from '@/ui/controls/form';
import { PickerModal } from '@/ui/controls/picker-modal';
import { TimeRow } from '@/ui/controls/time-row';
import { useLanguage } from '@/ui/providers/language';
import { confirm, toastInfo } from '@/utils/dialogs';
import {
  chooseWeeks,
  DEFAULT_END,
  DEFAULT_START,
  describePeriods,
  toggleOwnTime,
  type CourseFormSlot,
} from '@/utils/editing/course-form';
import { WeeksRow } from './weeks-row';

interface CourseSlotsProps {
  slots: readonly CourseFormSlot[];
  maxWeeks: number;
  onChange: (update: (slots: CourseFormSlot[]) => CourseFormSlot[]) => void;
}

/** When and where a course meets: a card for each of its weekly meetings. */
export function CourseSlots({ slots, maxWeeks, onChange }: CourseSlotsProps) {
  const { t } = useLanguage();

  async function remove({ key }: CourseFormSlot) {
    const isMeant = await confirm({
      title: t('schedule.editCourse.confirmDeleteTimeSlot'),
      message: t('schedule.editCourse.confirmDeleteTimeSlotMessage'),
      confirmText: t('common.delete'),
      destructive: true,
    });
    if (isMeant) onChange((before) => before.filter((slot) => slot.key !== key));
  }

  return slots.map((slot, at) => {
    const title = `${t('schedule.editCourse.timeSlot')} ${at + 1}`;
    const removal = t('schedule.editCourse.deleteTimeSlot');
    const change = (part: Partial<CourseFormSlot>) =>
      onChange((before) => before.map((one) => (one.key === slot.key ? { ...one, ...part } : one)));
    return (
      <Section
        key={slot.key}
        {...(slots.length > 1 && {
          title,
          action: { title: removal, label: `${removal}: ${title}`, destructive: true, onPress: () => remove(slot) },
        })}
      >
        <WeeksRow
          slot={slot}
          maxWeeks={maxWeeks}
          onChange={(weeks) => onChange((before) => chooseWeeks(before, slot.key, weeks))}
        />
        <PeriodsRow slot={slot} slots={slots} onChange={change} />
        <CheckRow
          label={t('schedule.editCourse.customTime')}
          value={t(slot.ownTime ? 'schedule.editCourse.customTimeEnabled' : 'schedule.editCourse.customTimeDisabled')}
          checked={slot.ownTime}
          onChange={() => change(toggleOwnTime(slot))}
        />
        <Fold open={slot.ownTime}>
          <TimeRow
            label={t('schedule.settings.startTime')}
            value={slot.startTime ?? DEFAULT_START}
            onChange={(startTime) => change({ startTime })}
          />
          <TimeRow
            label={t('schedule.settings.endTime')}
            value={slot.endTime ?? DEFAULT_END}
            onChange={(endTime) => change({ endTime })}
          />
        </Fold>
        <TextRow
          label={t('schedule.editCourse.teacher')}
          placeholder={t('schedule.editCourse.teacherPlaceholder')}
          value={slot.teacher}
          onChange={(teacher) => change({ teacher })}
        />
        <TextRow
          label={t('schedule.editCourse.classroom')}
          placeholder={t('schedule.editCourse.classroomPlaceholder')}
          value={slot.room}
          onChange={(room) => change({ room })}
        />
      </Section>
    );
  });
}

const LEAST_PERIODS = 12;

interface PeriodsRowProps {
  slot: CourseFormSlot;
  slots: readonly CourseFormSlot[];
  onChange: (part: Partial<CourseFormSlot>) => void;
}

/** The weekday, and the first and last period. */
function PeriodsRow({ slot, slots, onChange }: PeriodsRowProps) {
  const { t, translations } = useLanguage();
  const { dayNamesFull } = translations.schedule;
  const chosen = { day: slot.day, first: slot.startNode, last: slot.startNode + slot.step - 1 };
  /** Absent while the wheels are closed. */
  const [turned, turn] = useState<typeof chosen>();
  const { day, first, last } = turned ?? chosen;

  const count = Math.max(LEAST_PERIODS, first, last, ...slots.map(({ startNode, step }) => startNode + step - 1));
  const periods = Array.from({ length: count }, (_, at) => ({
    value: at + 1,
    label: t('schedule.section', { number: at + 1 }),
  }));
  const column = (key: keyof typeof chosen, title: string, items: typeof periods) => ({
    key,
    title,
    items,
    value: { day, first, last }[key],
    onChange: (value: number) => turn((before) => before && { ...before, [key]: value }),
  });

  function confirmSectionSelection() {
    if (last < first) return toastInfo(t('schedule.editCourse.endSectionCannotLessThanStart'));
    onChange({ day, startNode: first, step: last - first + 1 });
    turn(undefined);
  }

  return (
    <>
      <ValueRow
        label={t('schedule.editCourse.courseSections')}
        value={describePeriods(slot, dayNamesFull, t)}
        onPress={() => turn(chosen)}
      />
      <PickerModal
        visible={turned !== undefined}
        title={t('schedule.editCourse.courseSections')}
        cancelText={t('common.cancel')}
        confirmText={t('common.confirm')}
        columns={[
          column(
            'day',
            t('schedule.weekday'),
            [1, 2, 3, 4, 5, 6, 7].map((value) => ({ value, label: dayNamesFull[value % 7] })),
          ),
          column('first', t('schedule.startSection'), periods),
          column('last', t('schedule.endSection'), periods),
        ]}
        onCancel={() => turn(undefined)}
        onConfirm={confirmSectionSelection}
      />
    </>
  );
}
