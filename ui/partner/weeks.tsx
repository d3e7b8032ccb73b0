import { memo, useMemo, useState } from 'react';
import { View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { Loading } from '@/ui/controls/loading';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';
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
  const styles = useStyles();
  const missing = getNeeded(shown.view, pair).filter(({ data }) => !data);
  const failed = missing.filter(({ error }) => error);
  if (failed.length > 0) {
    const lacksSchool = failed.some(({ error }) => isSchoolNotSelectedError(error));
    return (
      <View style={styles.place}>
        <View style={styles.card}>
          <TableHint
            name={lacksSchool ? 'noSchool' : 'unreachable'}
            onRetry={() => failed.forEach(({ reload }) => reload())}
          />
        </View>
      </View>
    );
  }
  // A line above the weeks already tells that the partner's timetable is on its way.
  if (missing.includes(pair.theirs)) return <View style={{ flex: 1 }} />;
  if (missing.length > 0) return <Loading />;
  const { own, theirs, look, isRefreshing, refresh } = pair;
  const { view, table, maxWeek, week, thisWeek, today, turnToWeek, turnToToday } = shown;
  return (
    <Grid
      mine={own.data ?? NO_TIMETABLE}
      theirs={theirs.data ?? NO_TIMETABLE}
      {...{ look, isRefreshing, refresh, view, table, maxWeek, week, thisWeek, today, turnToWeek, turnToToday }}
    />
  );
}

type GridProps = Pick<Partner, 'look' | 'isRefreshing' | 'refresh'> &
  Omit<WeekView, 'changeView' | 'hasWeeks'> & { mine: Timetable; theirs: Timetable };

const Grid = memo(function Grid({ mine, theirs, look, view, table, ...rest }: GridProps) {
  const { translations } = useLanguage();
  const { isDark } = useTheme();
  const insets = useSafeAreaInsets();
  const [tapped, setTapped] = useState<{ course: DisplayCourse; week: number; choices: readonly DisplayCourse[] }>();
  const [isOpen, setOpen] = useState(false);

  const texts = translations.partner;
  const weeks = useMemo(() => createWeeks(view, mine, theirs, look, texts), [view, mine, theirs, look, texts]);
  const settings = useMemo(() => toUserSettings(look, view), [look, view]);
  const createCards = useMemo(() => createPartnerCards(isDark, weeks), [isDark, weeks]);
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
        view={view}
        courses={weeks.courses}
        timeSlots={weeks.timeSlots}
        startDate={table.startDate}
        weekStartsOn={table.weekStartsOn}
        maxWeek={rest.maxWeek}
        settings={settings}
        createCards={createCards}
        week={rest.week}
        onWeekChange={rest.turnToWeek}
        statusWeek={rest.thisWeek}
        today={rest.today}
        minute={-1}
        onCoursePress={openCourseDetail}
        refreshing={rest.isRefreshing}
        onRefresh={() => {
          rest.refresh();
          rest.turnToToday();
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
          ownerOf={weeks.ownerOf}
        />
      )}
    </>
  );
});

const useStyles = makeStyles((theme) => ({
  place: { flex: 1, alignItems: 'center', justifyContent: 'center', paddingBottom: 96 },
  /** Legible on any background that the two have chosen. */
  card: { width: 272, borderRadius: 20, backgroundColor: theme.card, boxShadow: '0 8px 32px rgba(15, 23, 42, 0.14)' },
}));
