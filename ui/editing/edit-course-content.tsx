import { useEffect, useEffectEvent } from 'react';
import { getTableList, scheduleApi } from '@/api/schedule';
import { useLanguage } from '@/ui/providers/language';
import { toastError } from '@/utils/dialogs';
import { DEFAULT_MAX_WEEKS, newCourseForm, toLoadedCourse, type ChosenPeriods } from '@/utils/editing/course-form';
import { saved } from '@/utils/http/saved';
import { useLoad } from '@/utils/shell/use-load';
import { stored } from '@/utils/storage/stored';
import { getId } from '@/utils/timetable/rows';
import { CourseEditor, type TableListItem } from './course-editor';
import { CourseFrame, type CourseFrameProps } from './course-frame';

export interface EditCourseProps extends ChosenPeriods {
  /** Holds the course; a new one may go into another. */
  tableId: string;
  /** A weekly meeting of the course; absent for a new course. */
  scheduleId?: string;
  tableName?: string;
  maxWeeks?: number;
}

type EditCourseContentProps = EditCourseProps & Pick<CourseFrameProps, 'variant' | 'onClose'>;

/** Everything about a course: what it is called, when, where and with whom it meets. */
export const EditCourseContent = ({ scheduleId, ...rest }: EditCourseContentProps) =>
  scheduleId ? <ExistingCourse {...rest} scheduleId={scheduleId} /> : <NewCourse {...rest} />;

function ExistingCourse({
  tableId,
  scheduleId,
  tableName,
  maxWeeks = DEFAULT_MAX_WEEKS,
  variant,
  onClose,
}: EditCourseContentProps & { scheduleId: string }) {
  const { t } = useLanguage();
  const course = useLoad(
    async () => {
      const { data } = await saved(scheduleApi.getFullSchedule(tableId, { silent: true }));
      return toLoadedCourse(data, scheduleId);
    },
    [tableId, scheduleId],
    { needsAccount: true },
  );

  const isGone = course.data === null;
  const leave = useEffectEvent(() => {
    toastError(t('schedule.editCourse.courseNotFound'));
    onClose();
  });
  useEffect(() => {
    if (isGone) leave();
  }, [isGone]);

  const frame = { variant, title: t('schedule.editCourseTitle'), onClose };
  if (!course.data) return <CourseFrame {...frame} state={course} />;
  return (
    <CourseEditor
      frame={frame}
      tableId={tableId}
      tableName={tableName}
      maxWeeks={course.data.maxWeek || maxWeeks}
      loaded={course.data}
      start={course.data.form}
    />
  );
}

function NewCourse({
  tableId,
  tableName,
  maxWeeks = DEFAULT_MAX_WEEKS,
  variant,
  onClose,
  ...periods
}: EditCourseContentProps) {
  const { t } = useLanguage();
  const tables = useLoad(loadTables, [], { needsAccount: true });
  const frame = { variant, title: t('schedule.addCourse'), onClose };
  if (tables.guest) return <CourseFrame {...frame} state={tables} />;
  return (
    <CourseEditor
      frame={frame}
      tableId={tableId}
      tableName={tableName}
      tables={tables.data}
      maxWeeks={maxWeeks}
      start={newCourseForm(periods, maxWeeks)}
    />
  );
}

async function loadTables(): Promise<TableListItem[]> {
  const [currentId, tables] = await Promise.all([stored.currentTableId.get(), getTableList({ silent: true })]);
  return tables
    .map((table) => {
      const id = getId(table);
      return { id, tableName: table.tableName || id, isCurrent: id === currentId, maxWeek: table.maxWeek };
    })
    .filter(({ id }) => id);
}
