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
import { addTimeSlot, findTimeProblem, type CourseForm, type LoadedCourse } from '@/utils/editing/course-form';
import { createCourseWriter } from '@/utils/editing/course-writer';
import { createRuns } from '@/utils/shell/runs';
import { useBusy } from '@/utils/shell/use-busy';
import { CourseFrame, type CourseFrameProps } from './course-frame';
import { CourseSlots } from './course-slots';
import { tellFailure } from '@/utils/shell/tell-failure';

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
export interface TableListItem {
  id: string;
  tableName: string;
  /** The one that the Schedule tab shows. */
  isCurrent: boolean;
  maxWeek?: number;
}

interface CourseEditorProps {
  frame: Pick<CourseFrameProps, 'variant' | 'visible' | 'title' | 'onClose'>;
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
  tables?: readonly TableListItem[];
}

export function CourseEditor({ frame, maxWeeks, loaded, start, state, tables = [], ...given }: CourseEditorProps) {
  const { t } = useLanguage();
  const styles = useStyles();
  const [chosenId, setChosenId] = useState(given.tableId);
  /** Who is quicker than the timetable finds the form before its table is known. */
  const tableId = chosenId || (tables.find(({ isCurrent }) => isCurrent) ?? tables[0])?.id || '';
  /** Nothing until the student changes something; then it outlives whatever the server says. */
  const [typed, setTyped] = useState<CourseForm>();
  const form = typed ?? start;
  const [saving, whileSaving] = useBusy();
  const writer = useRef<ReturnType<typeof createCourseWriter>>(undefined);
  const getWriter = () => {
    writer.current = writer.current ?? createCourseWriter(given.tableId, loaded ?? undefined);
    return writer.current;
  };
  const [runs] = useState(createRuns);
  useEffect(() => runs.stop, [runs, frame.visible]);

  const isGone = loaded === null && !typed && frame.visible !== false;
  const leave = useEffectEvent(() => {
    toastError(t('schedule.editCourse.courseNotFound'));
    frame.onClose();
  });
  useEffect(() => {
    if (isGone) leave();
  }, [isGone]);

  if (!form) return <CourseFrame {...frame} state={state} />;

  const setForm = (update: (before: CourseForm) => CourseForm) => setTyped((before = form) => update(before));
  const change = (part: Partial<CourseForm>) => setForm((before) => ({ ...before, ...part }));
  const table = tables.find(({ id }) => id === tableId);
  const tableName = given.tableName || t('schedule.mySchedule');

  /** Does something that answers with what to tell the student, or with nothing when it wasn't done. */
  const attempt = (work: () => Promise<TextKey | void>, failure: TextKey) =>
    whileSaving(async () => {
      if (!(await ensureSignedIn())) return;
      const run = runs.start();
      try {
        const done = await work();
        if (!done) return;
        toastSuccess(t(done));
        if (run.isCurrent()) frame.onClose();
      } catch (error) {
        tellFailure(error, t(failure));
      }
    });

  const save = () =>
    attempt(async () => {
      if (!(await checkNetwork())) return toastError(t('common.networkUnavailable'));
      if (!form.courseName.trim()) return toastInfo(t('common.pleaseEnter') + t('schedule.courseName'));
      if (!tableId) return toastInfo(t('errors.schoolNotSelected'));
      const problem = findTimeProblem(form.timeSlots);
      if (problem) return toastInfo(t(problem));
      await getWriter().save(tableId, form);
      return loaded ? 'common.success' : 'schedule.editCourse.addSuccess';
    }, 'schedule.editCourse.saveFailedRetry');

  const remove = () =>
    attempt(async () => {
      const isMeant = await confirm({
        title: t('schedule.editCourse.confirmDelete'),
        message: t('schedule.editCourse.confirmDeleteMessage'),
        confirmText: t('common.delete'),
        destructive: true,
      });
      if (!isMeant) return;
      if (!(await checkNetwork())) return toastError(t('common.networkUnavailable'));
      await getWriter().remove();
      return 'schedule.editCourse.deleteSuccess';
    }, 'schedule.editCourse.deleteFailedRetry');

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
        onChange={(teacher) => change({ teacher })}
      />
      <TextRow
        label={t('schedule.editCourse.note')}
        placeholder={t('schedule.editCourse.notePlaceholder')}
        maxLength={1000}
        value={form.note}
        onChange={(note) => change({ note })}
      />
    </Section>
  );

  return (
    <CourseFrame {...frame} save={{ title: t('schedule.editCourse.save'), saving, onPress: save }}>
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
        maxWeeks={table?.maxWeek || maxWeeks}
        onChange={(update) => setForm((before) => ({ ...before, timeSlots: update(before.timeSlots) }))}
      />
      <Section>
        <ActionRow title={t('schedule.editCourse.addTimeSlot')} onPress={() => setForm(addTimeSlot)} />
      </Section>
      {loaded && (
        <Section>
          <ActionRow destructive title={t('schedule.editCourse.deleteCourse')} disabled={saving} onPress={remove} />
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
