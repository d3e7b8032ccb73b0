import { useState } from 'react';
import { DatePickerModal } from '@/ui/controls/date-picker-modal';
import { ActionRow, ChipsRow, FormRow, Section, TextRow, ValueRow } from '@/ui/controls/form';
import { FormPage } from '@/ui/controls/form-page';
import { Overlay } from '@/ui/controls/overlay';
import { Pressable } from '@/ui/controls/pressable';
import { TimeRow } from '@/ui/controls/time-row';
import { UnitPickerModal } from '@/ui/controls/unit-picker-modal';
import { useLanguage } from '@/ui/providers/language';
import { toastInfo } from '@/utils/dialogs';
import { DEFAULT_END, DEFAULT_START, findTimeProblem } from '@/utils/editing/course-form';
import { isChanged } from '@/utils/shell/leave-question';
import { useBusy } from '@/utils/shell/use-busy';
import { chooseClass, chooseSourceDay, choosePeriods, type AdjustmentDraft } from '@/utils/timetable/adjustments';
import { currentTable } from '@/utils/timetable/current-table';
import { parseLocalDateString, toDateText } from '@/utils/timetable/weeks';
import { AdjustmentList, ClassesToMove } from './adjustment-lists';
import { deleteAdjustment, saveAdjustment } from './adjustments';
import type { OverlayProps } from './overlays';

/** Moves one class to another date, or all classes of a day. */
export function ScheduleAdjustmentModal({ visible, onClose, draft: given }: OverlayProps<'adjustment'>) {
  const { t } = useLanguage();
  const [draft, setDraft] = useState(given);
  /** The day from whose list a moved class was opened; the way back leads there. */
  const [day, setDay] = useState<AdjustmentDraft>();
  const [submitting, whileSubmitting] = useBusy();

  const change = (part: Partial<AdjustmentDraft>) => setDraft((before) => ({ ...before, ...part }));
  const close = () => {
    if (!submitting) onClose();
  };
  const isDay = draft.mode === 'day';
  /** What the rows show is what is sent. */
  const times = { startTime: draft.startTime || DEFAULT_START, endTime: draft.endTime || DEFAULT_END };
  function save() {
    // A class that is left as it was isn't moved, also one to which the form for its whole day has led.
    const asItStands = draft.items ? { ...draft, ...draft.items[0] } : given;
    if (!isDay && !isChanged(asItStands, draft)) return onClose();
    const { ownTime } = draft;
    const problem = isDay ? undefined : findTimeProblem([{ ownTime, ...times }]);
    if (problem) return toastInfo(t(problem));
    void whileSubmitting(() => saveAdjustment(ownTime ? { ...draft, ...times } : draft));
  }

  const { courses, table } = currentTable.get();
  return (
    <Overlay visible={visible} place="full" onClose={close}>
      <FormPage
        title={t(
          day || given.adjustmentId ? 'schedule.adjustment.editAdjustmentTitle' : 'schedule.adjustment.adjustmentTitle',
        )}
        onClose={close}
        closable={!submitting}
        save={{ title: t('schedule.adjustment.saveLabel'), saving: submitting, onPress: save }}
      >
        {day && (
          <Section>
            <Pressable
              label={t('schedule.adjustment.adjustmentList')}
              onPress={() => {
                setDraft(day);
                setDay(undefined);
              }}
            >
              <FormRow icon="chevron-back" label={t('schedule.adjustment.adjustmentList')} />
            </Pressable>
          </Section>
        )}
        {!!draft.courseCount && (
          <Section>
            <ChipsRow
              hidesLabel
              label={t('schedule.adjustment.adjustmentTitle')}
              options={[
                { value: 'course', label: t('schedule.adjustment.adjustmentTitle') },
                { value: 'day', label: t('schedule.adjustment.dayAdjustmentTitle') },
              ]}
              value={draft.mode}
              onChange={(mode) => {
                if (mode !== draft.mode) setDraft(mode === 'course' ? chooseClass(draft) : { ...draft, mode });
              }}
            />
          </Section>
        )}
        <Section title={isDay ? undefined : draft.courseName}>
          {isDay ? (
            <DateRow
              label={t('schedule.adjustment.sourceDateLabel')}
              date={draft.sourceDate || draft.originalDate}
              around={draft.targetDate}
              onChange={(date) => setDraft((before) => chooseSourceDay(before, courses, table, date))}
            />
          ) : (
            <FormRow label={t('schedule.adjustment.sourceDateLabel')} value={draft.originalDate} />
          )}
          <DateRow
            label={t('schedule.adjustment.targetDateLabel')}
            date={draft.targetDate}
            around={draft.targetDate || draft.originalDate}
            onChange={(targetDate) => change({ targetDate })}
          />
          {isDay ? (
            <FormRow
              label={t('schedule.adjustment.courseCountLabel')}
              value={String(draft.courseCount ?? 0)}
            />
          ) : (
            <>
              {draft.ownTime ? (
                <>
                  <TimeRow
                    label={t('schedule.settings.startTime')}
                    value={times.startTime}
                    onChange={(startTime) => change({ startTime })}
                  />
                  <TimeRow
                    label={t('schedule.settings.endTime')}
                    value={times.endTime}
                    onChange={(endTime) => change({ endTime })}
                  />
                </>
              ) : (
                <PeriodsRow {...draft} onChange={change} />
              )}
              <TextRow
                label={t('schedule.adjustment.teacherLabel')}
                placeholder={t('schedule.adjustment.teacherLabel')}
                value={draft.teacher}
                onChange={(teacher) => change({ teacher })}
              />
              <TextRow
                label={t('schedule.adjustment.roomLabel')}
                placeholder={t('schedule.adjustment.roomLabel')}
                value={draft.room}
                onChange={(room) => change({ room })}
              />
            </>
          )}
        </Section>
        {isDay && (
          <>
            <ClassesToMove items={draft.items ?? []} />
            <AdjustmentList
              onOpen={(record) => {
                setDay(draft);
                setDraft(record);
              }}
            />
          </>
        )}
        {!isDay && draft.adjustmentId && (
          <Section>
            <ActionRow
              destructive
              title={t('schedule.adjustment.deleteAdjustmentLabel')}
              disabled={submitting}
              onPress={() => whileSubmitting(() => deleteAdjustment(draft.adjustmentId!))}
            />
          </Section>
        )}
      </FormPage>
    </Overlay>
  );
}

const dateOf = (text?: string) => {
  const date = parseLocalDateString(text);
  return date && !Number.isNaN(date.getTime()) ? date : new Date();
};

interface DateRowProps {
  label: string;
  date: string;
  /** The wheel offers the two years before and after this day's. */
  around: string;
  onChange: (date: string) => void;
}

function DateRow({ label, date, around, onChange }: DateRowProps) {
  const [isOpen, setIsOpen] = useState(false);
  const year = dateOf(around).getFullYear();
  return (
    <>
      <ValueRow label={label} value={date} onPress={() => setIsOpen(true)} />
      <DatePickerModal
        visible={isOpen}
        title={label}
        date={dateOf(date)}
        firstYear={year - 2}
        lastDate={new Date(year + 2, 11, 31)}
        onClose={() => setIsOpen(false)}
        onChoose={(chosen) => onChange(toDateText(chosen))}
      />
    </>
  );
}

const MOST_PERIODS = 50;

interface PeriodsRowProps extends Pick<AdjustmentDraft, 'startNode' | 'step'> {
  onChange: (periods: Pick<AdjustmentDraft, 'startNode' | 'step'>) => void;
}

function PeriodsRow({ startNode, step, onChange }: PeriodsRowProps) {
  const { t } = useLanguage();
  const [isOpen, setIsOpen] = useState(false);
  const label = t('schedule.adjustment.sectionLabel');
  const nameOf = (number: number) => t('schedule.section', { number });
  const items = Array.from({ length: MOST_PERIODS }, (_, at) => ({ value: at + 1, label: nameOf(at + 1) }));
  const end = startNode + Math.max(1, step) - 1;
  return (
    <>
      <ValueRow label={label} value={`${nameOf(startNode)} - ${nameOf(end)}`} onPress={() => setIsOpen(true)} />
      <UnitPickerModal<'first' | 'last', ReturnType<typeof choosePeriods>>
        visible={isOpen}
        title={label}
        read={({ first = startNode, last: chosen }) => {
          // A class that begins later also ends later, until the student says otherwise.
          const last = chosen ?? Math.min(first + end - startNode, MOST_PERIODS);
          return {
            value: choosePeriods(first, last),
            columns: [
              { key: 'first', title: t('schedule.editCourse.startSection'), items, value: first },
              { key: 'last', title: t('schedule.editCourse.endSection'), items, value: last },
            ],
          };
        }}
        onClose={() => setIsOpen(false)}
        onChoose={onChange}
      />
    </>
  );
}
