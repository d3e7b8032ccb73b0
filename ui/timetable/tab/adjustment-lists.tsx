import type { ScheduleAdjustment } from '@/api/schedule';
import { FormRow, Section, ValueRow } from '@/ui/controls/form';
import { LoadHint } from '@/ui/controls/load-hint';
import { useLanguage } from '@/ui/providers/language';
import { useLoad } from '@/utils/shell/use-load';
import { toRecordDraft, type AdjustmentDayItem, type AdjustmentDraft } from '@/utils/timetable/adjustments';
import { loadAdjustments } from './adjustments';

/** When a moved class meets: by its own times, or by its periods. */
function useTimeText() {
  const { t } = useLanguage();
  return ({ ownTime, startTime, endTime, startNode = 1, step = 1 }: Omit<ScheduleAdjustment, 'sourceScheduleId'>) =>
    ownTime
      ? `${startTime || '--:--'} - ${endTime || '--:--'}`
      : t('schedule.section', { number: `${startNode}-${startNode + Math.max(1, step) - 1}` });
}

/** The classes of the chosen day. */
export function ClassesToMove({ items }: { items: readonly AdjustmentDayItem[] }) {
  const { t } = useLanguage();
  const timeOf = useTimeText();
  return (
    <Section title={t('schedule.adjustment.summaryTitle')}>
      {items.length === 0 && (
        <FormRow
          label={t('schedule.adjustment.emptyCoursesTitle')}
          description={t('schedule.adjustment.emptyCoursesDescription')}
        />
      )}
      {items.map((item) => (
        <FormRow
          key={`${item.sourceScheduleId} ${item.originalDate}`}
          label={item.courseName || t('schedule.adjustment.unnamedCourse')}
          description={[timeOf(item), item.room].filter(Boolean).join(' · ')}
        />
      ))}
    </Section>
  );
}

/** Everything that was moved in this table; a tap opens it to be changed or taken back. */
export function AdjustmentList({ onOpen }: { onOpen: (record: AdjustmentDraft) => void }) {
  const { t } = useLanguage();
  const timeOf = useTimeText();
  const adjustments = useLoad(loadAdjustments, [], { needsAccount: true });
  const unnamed = t('schedule.adjustment.unnamedCourse');

  const nameOf = ({ courseId }: ScheduleAdjustment) => (typeof courseId === 'object' && courseId?.courseName) || unnamed;
  return (
    <Section title={t('schedule.adjustment.adjustmentList')}>
      {!adjustments.data && <LoadHint state={adjustments} />}
      {adjustments.data?.length === 0 && (
        <FormRow label={t('schedule.adjustment.noAdjustments')} description={t('schedule.adjustment.emptyHint')} />
      )}
      {adjustments.data?.map((record, at) => (
        <ValueRow
          key={record._id ?? record.id ?? at}
          label={nameOf(record)}
          description={`${record.originalDate} → ${record.targetDate} · ${timeOf(record)}`}
          onPress={() => {
            const draft = toRecordDraft(record, nameOf(record));
            if (draft) onOpen(draft);
          }}
        />
      ))}
    </Section>
  );
}
