import { useState } from 'react';
import { Fold } from '@/ui/controls/fold';
import { CheckRow, Section, TextRow, ValueRow } from '@/ui/controls/form';
import { TimeRow } from '@/ui/controls/time-row';
import { UnitPickerModal } from '@/ui/controls/unit-picker-modal';
import { useLanguage } from '@/ui/providers/language';
import { confirm } from '@/utils/dialogs';
import {
  chooseWeeks,
  DEFAULT_END,
  DEFAULT_START,
  describePeriods,
  toggleOwnTime,
  type CourseFormSlot,
} from '@/utils/editing/course-form';
import { useCurrentTable } from '@/utils/timetable/current-table';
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
  const [isOpen, setIsOpen] = useState(false);
  const label = t('schedule.editCourse.courseSections');
  const { day: weekday, startNode: start } = slot;
  const end = start + slot.step - 1;
  const days = [1, 2, 3, 4, 5, 6, 7].map((value) => ({ value, label: dayNamesFull[value % 7] }));
  const ofTheDay = useCurrentTable(({ timeSlots }) => timeSlots.filter(({ isEmpty }) => !isEmpty).length);
  const most = Math.max(LEAST_PERIODS, ofTheDay, ...slots.map(({ startNode, step }) => startNode + step - 1));
  const periods = Array.from({ length: most }, (_, at) => ({
    value: at + 1,
    label: t('schedule.section', { number: at + 1 }),
  }));
  return (
    <>
      <ValueRow label={label} value={describePeriods(slot, dayNamesFull, t)} onPress={() => setIsOpen(true)} />
      <UnitPickerModal<'day' | 'first' | 'last', Pick<CourseFormSlot, 'day' | 'startNode' | 'step'>>
        visible={isOpen}
        title={label}
        read={({ day = weekday, first = start, last = end }) => ({
          value: { day, startNode: first, step: last - first + 1 },
          problem: last < first ? t('schedule.editCourse.endSectionCannotLessThanStart') : undefined,
          columns: [
            { key: 'day', title: t('schedule.weekday'), items: days, value: day },
            { key: 'first', title: t('schedule.startSection'), items: periods, value: first },
            { key: 'last', title: t('schedule.endSection'), items: periods, value: last },
          ],
        })}
        onClose={() => setIsOpen(false)}
        onChoose={onChange}
      />
    </>
  );
}
