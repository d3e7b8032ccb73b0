import { useMemo, useState } from 'react';
import { View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { Loading } from '@/ui/controls/loading';
import { useLanguage } from '@/ui/providers/language';
import { useTheme } from '@/ui/providers/theme';
import { ScheduleCourseDetailModal } from '@/ui/timetable/course-detail-modal';
import { TableHint } from '@/ui/timetable/table-hint';
import { WeekPager } from '@/ui/timetable/week-pager';
import { toUserSettings } from '@/utils/partner/look';
import { NO_TIMETABLE, type Timetable } from '@/utils/partner/timetables';
import type { PartnerViewMode } from '@/utils/partner/views';
import { createWeeks } from '@/utils/partner/weeks';
import { getTappedCourses } from '@/utils/timetable/course-detail';
import type { DisplayCourse } from '@/utils/timetable/courses';
import { isSchoolNotSelectedError } from '@/utils/timetable/school-guard';
import { createPartnerCards } from './cards';
import type { Partner } from './use-partner';
import type { WeekView } from './use-week-view';

interface WeeksProps {
  pair: Partner;
  shown: WeekView;
}

/** The timetables that a view is made of. An hour is free only when both are known. */
const getNeeded = (view: PartnerViewMode, { own, theirs }: Partner) =>
  view === 'mine' ? [own] : view === 'partner' ? [theirs] : [own, theirs];

export const isViewKnown = (view: PartnerViewMode, pair: Partner) => getNeeded(view, pair).every(({ data }) => data);

/** The weeks of the chosen view, or why they can't be shown. */
export function Weeks({ pair, shown }: WeeksProps) {
  const missing = getNeeded(shown.chosen, pair).filter(({ data }) => !data);
  const failed = missing.filter(({ error }) => error);
  if (failed.length > 0) {
    const lacksSchool = failed.some(({ error }) => isSchoolNotSelectedError(error));
    return (
      <TableHint
        name={lacksSchool ? 'noSchool' : 'unreachable'}
        onRetry={() => failed.forEach(({ reload }) => reload())}
      />
    );
  }
  // A line above the weeks already tells that the partner's timetable is on its way.
  if (missing.includes(pair.theirs) || !isViewKnown(shown.view, pair)) return <View style={{ flex: 1 }} />;
  if (missing.length > 0) return <Loading />;
  const { own, theirs } = pair;
  return (
    <Grid
      // Another view begins with the week in sight; its neighbours follow.
      key={shown.view}
      mine={own.data ?? NO_TIMETABLE}
      theirs={theirs.data ?? NO_TIMETABLE}
      pair={pair}
      shown={shown}
    />
  );
}

function Grid({ mine, theirs, pair, shown }: WeeksProps & { mine: Timetable; theirs: Timetable }) {
  const { t } = useLanguage();
  const { isDark } = useTheme();
  const insets = useSafeAreaInsets();
  const { look } = pair;
  const { view, table } = shown;
  const [tapped, setTapped] = useState<{ course: DisplayCourse; week: number; choices: readonly DisplayCourse[] }>();
  const [isOpen, setOpen] = useState(false);

  const free = t('partner.viewFree');
  const weeks = useMemo(() => createWeeks(view, mine, theirs, look, free), [view, mine, theirs, look, free]);
  const settings = useMemo(() => toUserSettings(look, view), [look, view]);
  const createCards = useMemo(() => createPartnerCards(isDark, weeks.edgesOf), [isDark, weeks]);
  const openCourseDetail = useMemo(
    () => (course: DisplayCourse, week: number, overlapping: readonly DisplayCourse[]) => {
      const choices = getTappedCourses(course, week, overlapping, settings.otherWeekCourseDisplayMode);
      setTapped({ course: weeks.describe(course), week, choices: choices.map(weeks.describe) });
      setOpen(true);
    },
    [weeks, settings],
  );

  return (
    <>
      <WeekPager
        courses={weeks.courses}
        timeSlots={weeks.timeSlots}
        startDate={table.startDate}
        weekStartsOn={table.weekStartsOn}
        maxWeek={shown.maxWeek}
        settings={settings}
        createCards={createCards}
        week={shown.week}
        onWeekChange={shown.turnToWeek}
        statusWeek={shown.thisWeek}
        today={shown.today}
        minute={-1}
        onCoursePress={openCourseDetail}
        refreshing={pair.isRefreshing}
        onRefresh={() => {
          pair.refresh();
          shown.turnToToday();
        }}
        bottomSpace={insets.bottom + 56}
      />
      {tapped && (
        <ScheduleCourseDetailModal
          key={`${tapped.course.id} ${tapped.week}`}
          visible={isOpen}
          onClose={() => setOpen(false)}
          course={tapped.course}
          week={tapped.week}
          choices={tapped.choices}
          courses={typeof weeks.courses === 'function' ? [] : weeks.courses}
          timeSlots={weeks.timeSlots}
        />
      )}
    </>
  );
}
