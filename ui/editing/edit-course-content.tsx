import { useState } from 'react';
import { getTableList, scheduleApi } from '@/api/schedule';
import { translate } from '@/i18n/lookup';
import { useLanguage } from '@/ui/providers/language';
import { DEFAULT_MAX_WEEKS, newCourseForm, toLoadedCourse, type ChosenPeriods } from '@/utils/editing/course-form';
import { saved } from '@/utils/http/saved';
import { useLoad } from '@/utils/shell/use-load';
import { stored } from '@/utils/storage/stored';
import { untilMovesAreSent } from '@/utils/timetable/moves';
import { getId } from '@/utils/timetable/rows';
import { sharesName } from '@/utils/timetable/table-list';
import { CourseEditor, type CourseEditorProps, type TargetTable } from './course-editor';
import type { CourseFrameProps } from './course-frame';

export interface EditCourseProps extends ChosenPeriods {
  /** Holds the course; a new one may go into another. */
  tableId: string;
  /** A weekly meeting of the course; absent for a new course. */
  scheduleId?: string;
  tableName?: string;
  maxWeeks?: number;
}

type EditCourseContentProps = EditCourseProps &
  Pick<CourseFrameProps, 'variant' | 'visible' | 'onClose'> &
  Pick<CourseEditorProps, 'onAdded'>;

/** Everything about a course: what it is called, when, where and with whom it meets. */
export const EditCourseContent = ({ scheduleId, onAdded, ...rest }: EditCourseContentProps) =>
  scheduleId ? <ExistingCourse {...rest} scheduleId={scheduleId} /> : <NewCourse {...rest} onAdded={onAdded} />;

function ExistingCourse({
  tableId,
  scheduleId,
  tableName,
  maxWeeks = DEFAULT_MAX_WEEKS,
  ...frame
}: EditCourseContentProps & { scheduleId: string }) {
  const { t } = useLanguage();
  const course = useLoad(
    async () => {
      // A class that was dragged just before is read where it went; saved as it was, it would meet at both times.
      await untilMovesAreSent();
      const { data } = await saved(scheduleApi.getFullSchedule(tableId));
      return toLoadedCourse(data, scheduleId);
    },
    [tableId, scheduleId],
    { needsAccount: true },
  );
  return (
    <CourseEditor
      frame={{ ...frame, title: t('schedule.editCourseTitle') }}
      state={course}
      scheduleId={scheduleId}
      tableId={tableId}
      tableName={tableName}
      maxWeeks={course.data?.maxWeek || maxWeeks}
      loaded={course.data}
      start={course.data?.form}
    />
  );
}

function NewCourse({
  tableId,
  tableName,
  maxWeeks = DEFAULT_MAX_WEEKS,
  variant,
  visible,
  onClose,
  onAdded,
  ...periods
}: EditCourseContentProps) {
  const { t } = useLanguage();
  const tables = useLoad(loadTables, [], { needsAccount: true });
  const [start] = useState(() => newCourseForm(periods, maxWeeks));
  const isGuest = tables.guest && !tables.data;
  return (
    <CourseEditor
      frame={{ variant, visible, title: t('schedule.addCourse'), onClose }}
      state={tables}
      tableId={tableId}
      tableName={tableName}
      tables={tables.data}
      maxWeeks={maxWeeks}
      start={isGuest ? undefined : start}
      onAdded={onAdded}
    />
  );
}

async function loadTables(): Promise<TargetTable[]> {
  const [currentId, tables] = await Promise.all([stored.currentTableId.get(), getTableList()]);
  const named = tables
    .map((table) => ({ ...table, id: getId(table), tableName: table.tableName || translate('home.unnamedTable') }))
    .filter(({ id }) => id);
  return named.map((table) => {
    const { id, tableName, semester, maxWeek } = table;
    // Imports often bear the same name; the term tells them apart.
    const name = [tableName, sharesName(named, table) && semester].filter(Boolean).join(' · ');
    return { id, tableName: name, isCurrent: id === currentId, maxWeek };
  });
}
