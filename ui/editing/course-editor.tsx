import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { View } from 'react-native';
import type { TextKey } from '@/i18n/texts';
import { ColorRow } from '@/ui/controls/color-row';
import { ActionRow, Section, TextRow, WheelRow } from '@/ui/controls/form';
import type { ScreenLoad } from '@/ui/controls/screen';
import { Text } from '@/ui/controls/text';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';
import { ensureSignedIn } from '@/utils/account/access';
import { confirm, toastError, toastInfo, toastSuccess } from '@/utils/dialogs';
import { checkNetwork } from '@/utils/editing/check-network';
import { addTimeSlot, changeTeacher, findTimeProblem, type CourseForm, type LoadedCourse } from '@/utils/editing/course-form';
import { createCourseWriter, type CourseWriter } from '@/utils/editing/course-writer';
import { whileKept } from '@/utils/editing/unfinished-courses';
import { isChanged, leaveForm, useLeaveQuestion } from '@/utils/shell/leave-question';
import { useLeftForm } from '@/utils/shell/left-forms';
import { useAttempt } from '@/utils/shell/use-attempt';
import { refreshScheduleAfterChange } from '@/utils/timetable/current-table-loading';
import { soundCount } from '@/utils/timetable/rows';
import { CourseFrame, type CourseFrameProps } from './course-frame';
import { CourseSlots } from './course-slots';

const SWATCHES = [
  '#1677FF',
  '#f56c6c',
  '#e6a23c',
  '#5cb87a',
  '#409eff',
  '#909399',
  '#c71585',
  '#ff1493',
  '#ff6b9d',
  '#c33c54',
  '#ff8c42',
  '#ffd23f',
  '#ffffff',
  '#000000',
];

/** A table into which a new course can go. */
export interface TargetTable {
  id: string;
  tableName: string;
  /** The one that the Schedule tab shows. */
  isCurrent: boolean;
  maxWeek?: number;
}

export interface CourseEditorProps {
  frame: Pick<CourseFrameProps, 'variant' | 'visible' | 'title' | 'onClose'>;
  /** One meeting of the edited course. */
  scheduleId?: string;
  tableId: string;
  tableName?: string;
  /** The weeks to choose from, as far as the table itself doesn't say it. */
  maxWeeks: number;
  /** What is edited; absent for a new course, and `null` when the table doesn't have it any more. */
  loaded?: LoadedCourse | null;
  /** Absent until it is known; `state` says meanwhile what is the matter. */
  start?: CourseForm;
  state?: ScreenLoad;
  /** Those that a new course can go into, once they are known. */
  tables?: readonly TargetTable[];
  /** A new course is on the server, and its form still in front. */
  onAdded?: (tableId: string, form: CourseForm) => void;
}

/** What a form that was left while it saved takes along. */
interface LeftCourse {
  form: CourseForm;
  tableId: string;
  /** Knows what the server has got of it. */
  writer?: CourseWriter;
}

export function CourseEditor({ frame, maxWeeks, loaded, start, state, tables = [], onAdded, ...given }: CourseEditorProps) {
  const { t } = useLanguage();
  const styles = useStyles();
  const { tableId: home, scheduleId, tableName = t('schedule.mySchedule') } = given;
  const params = { tableId: home, scheduleId, tableName, maxWeeks };
  const left = useLeftForm<LeftCourse>({ pathname: '/edit-course', params });
  const [chosenId, setChosenId] = useState(left.typed?.tableId ?? home);
  /** Who is quicker than the timetable finds the form before its table is known. */
  const tableId = chosenId || (tables.find(({ isCurrent }) => isCurrent) ?? tables[0])?.id || '';
  /** Nothing until the student changes something; then it outlives whatever the server says. */
  const [typed, setTyped] = useState(left.typed?.form);
  const form = typed ?? start;
  const writer = useRef(left.typed?.writer);

  const reopen = () => form && left.reopen({ form, tableId, writer: writer.current });
  const [saving, whileSaving] = useAttempt(t('schedule.editCourse.saveFailedRetry'), reopen, frame.visible);
  const [deleting, whileDeleting] = useAttempt(t('schedule.editCourse.deleteFailedRetry'), undefined, frame.visible);
  const isBusy = saving || deleting;
  const hasChanges = !isBusy && typed !== undefined && isChanged(start, typed);
  useLeaveQuestion(hasChanges && frame.variant === 'page', save);

  const isGone = loaded === null && !typed && frame.visible !== false;
  const leave = useEffectEvent(() => {
    toastError(t('schedule.editCourse.courseNotFound'));
    frame.onClose();
    // Its card goes as well.
    void refreshScheduleAfterChange();
  });
  useEffect(() => {
    if (isGone) leave();
  }, [isGone]);

  async function canWrite(): Promise<boolean> {
    if (!(await ensureSignedIn())) return false;
    const isOnline = await checkNetwork();
    if (!isOnline) toastError(t('common.networkUnavailable'));
    return isOnline;
  }

  function getWriter() {
    writer.current = writer.current ?? createCourseWriter(home, loaded ?? undefined);
    return writer.current;
  }

  function finish(done: TextKey, isHere: boolean) {
    toastSuccess(t(done));
    if (isHere) frame.onClose();
  }

  /** Why the form can't be saved as it is. */
  function findProblem({ courseName, timeSlots }: CourseForm): string | undefined {
    if (!courseName.trim()) return t('common.pleaseEnter') + t('schedule.courseName');
    if (!tableId) return t('errors.schoolNotSelected');
    // It would show nowhere, and couldn't be opened again.
    if (timeSlots.length === 0) return t('schedule.editCourse.atLeastOneTimeSlot');
    const problem = findTimeProblem(timeSlots);
    return problem && t(problem);
  }

  function save() {
    void whileSaving(async (isHere) => {
      if (!form) return;
      const problem = findProblem(form);
      if (problem) return (await canWrite()) && toastInfo(problem);
      const isSaved = await whileKept({ params, loaded: loaded ?? undefined, form, tableId }, async () => {
        if (!(await canWrite())) return false;
        await getWriter().save(tableId, form);
        return true;
      });
      if (!isSaved) return;
      if (!loaded && isHere()) onAdded?.(tableId, form);
      finish(loaded ? 'common.success' : 'schedule.editCourse.addSuccess', isHere());
    });
  }

  const remove = () =>
    whileDeleting(async (isHere) => {
      const isMeant = await confirm({
        title: t('schedule.editCourse.confirmDelete'),
        message: t('schedule.editCourse.confirmDeleteMessage'),
        confirmText: t('common.delete'),
        destructive: true,
      });
      if (!isMeant || !(await canWrite())) return;
      await getWriter().remove();
      finish('schedule.editCourse.deleteSuccess', isHere());
    });

  if (!form) return <CourseFrame {...frame} state={state} />;

  // Not by `form`, which is new with every key: all rows would be drawn again for it.
  const setForm = (update: (before: CourseForm) => CourseForm) => setTyped((before = start) => before && update(before));
  const change = (part: Partial<CourseForm>) => setForm((before) => ({ ...before, ...part }));
  const table = tables.find(({ id }) => id === tableId);

  const courseCard = (
    <Section>
      <TextRow
        strong
        label={t('schedule.editCourse.courseName')}
        placeholder={t('schedule.editCourse.courseNamePlaceholder')}
        value={form.courseName}
        onChange={(courseName) => change({ courseName })}
      />
      <ColorRow
        label={t('schedule.editCourse.courseColor')}
        title={t('schedule.editCourse.selectColor')}
        text=""
        value={form.color}
        swatches={SWATCHES}
        onChange={(color) => change({ color })}
      />
      <TextRow
        label={t('schedule.editCourse.defaultTeacher')}
        placeholder={t('schedule.editCourse.teacherPlaceholder')}
        value={form.teacher}
        onChange={(teacher) => setForm((before) => changeTeacher(before, teacher, loaded?.form))}
      />
      <TextRow
        label={t('schedule.editCourse.note')}
        placeholder={t('schedule.editCourse.notePlaceholder')}
        maxLength={10_000}
        value={form.note}
        onChange={(note) => change({ note })}
      />
    </Section>
  );

  return (
    <CourseFrame
      {...frame}
      onClose={() => leaveForm(hasChanges, save, frame.onClose)}
      save={{ title: t('schedule.editCourse.save'), saving: isBusy, onPress: save }}
    >
      {loaded ? (
        <View style={styles.place}>
          <Text variant="secondary" style={styles.table}>
            {t('schedule.editCourse.currentTable')} <Text style={styles.tableName}>{tableName}</Text>
          </Text>
          {courseCard}
        </View>
      ) : (
        <>
          <Section>
            <WheelRow
              label={t('schedule.editCourse.selectTable')}
              items={(table ? tables : [{ id: tableId, tableName, isCurrent: false }, ...tables]).map((one) => ({
                value: one.id,
                label: one.isCurrent
                  ? t('schedule.editCourse.currentTableName', { name: one.tableName })
                  : one.tableName,
              }))}
              value={tableId}
              onChange={setChosenId}
            />
          </Section>
          {courseCard}
        </>
      )}
      <CourseSlots
        slots={form.timeSlots}
        maxWeeks={soundCount(table?.maxWeek, maxWeeks)}
        onChange={(update) => setForm((before) => ({ ...before, timeSlots: update(before.timeSlots) }))}
      />
      <Section>
        <ActionRow title={t('schedule.editCourse.addTimeSlot')} onPress={() => setForm(addTimeSlot)} />
      </Section>
      {loaded && (
        <Section>
          <ActionRow destructive title={t('schedule.editCourse.deleteCourse')} disabled={isBusy} onPress={remove} />
        </Section>
      )}
    </CourseFrame>
  );
}

const useStyles = makeStyles((theme) => ({
  place: { gap: 12 },
  table: { paddingHorizontal: 4 },
  tableName: { fontSize: 14, color: theme.brandText },
}));
