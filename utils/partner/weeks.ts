import type { PartnerConfig } from '@/api/partner';
import type { Texts } from '@/i18n/texts';
import type { DisplayCourse } from '@/utils/timetable/courses';
import type { TimeSlot } from '@/utils/timetable/periods';
import { DEFAULT_PARTNER_CONFIG, getShownDays } from './look';
import type { Timetable } from './timetables';
import {
  computeFreeCourses,
  computeOverlapCourses,
  getFreeEdges,
  getPartnerEquivalentWeek,
  placeByClock,
  type FreeEdges,
  type PartnerViewMode,
} from './views';

/** What one of the four views shows. */
export interface ShownWeeks {
  timeSlots: readonly TimeSlot[];
  courses: readonly DisplayCourse[] | ((week: number) => readonly DisplayCourse[]);
  /** The same course with the weeks and the length that its own timetable gives it. */
  describe: (course: DisplayCourse) => DisplayCourse;
  /** Of the free hours: where one goes on in its neighbours. */
  edgesOf?: (course: DisplayCourse, week: number) => FreeEdges | undefined;
  /** Of the classes that meet: in words whose one is. */
  ownerOf?: (course: DisplayCourse) => string;
}

/** Works something out once for every week. */
function byWeek<Value>(compute: (week: number) => Value): (week: number) => Value {
  const known = new Map<number, Value>();
  return (week) => {
    if (!known.has(week)) known.set(week, compute(week));
    return known.get(week)!;
  };
}

export function createWeeks(
  view: PartnerViewMode,
  mine: Timetable,
  theirs: Timetable,
  look: PartnerConfig,
  texts: Pick<Texts['partner'], 'viewFree' | 'overlapMine' | 'overlapPartner'>,
): ShownWeeks {
  if (view === 'mine' || view === 'partner') {
    const { timeSlots, courses } = view === 'mine' ? mine : theirs;
    return { timeSlots, courses, describe: (course) => course };
  }

  // Both stand on the partner's rows, each class where it is by the clock.
  const { timeSlots } = theirs;
  const myCourses = placeByClock(mine.courses, mine.timeSlots, timeSlots);
  const theirCourses = placeByClock(theirs.courses, timeSlots, timeSlots);
  const { startDate, weekStartsOn } = mine.table;
  const partnerWeekOf = (week: number) =>
    getPartnerEquivalentWeek(
      week,
      startDate,
      weekStartsOn,
      theirs.table.startDate,
      theirs.table.weekStartsOn,
      theirs.table.maxWeek || 20,
    );
  const usual = DEFAULT_PARTNER_CONFIG;

  if (view === 'free') {
    const courses = byWeek((week) =>
      computeFreeCourses(
        myCourses,
        theirCourses,
        week,
        partnerWeekOf(week),
        timeSlots.length || 12,
        look.freeColor || usual.freeColor,
        texts.viewFree,
      ),
    );
    const days = getShownDays(look, weekStartsOn);
    const edges = byWeek((week) => getFreeEdges(courses(week), days));
    return { timeSlots, courses, describe: (course) => course, edgesOf: ({ id }, week) => edges(week).get(id) };
  }

  const own = new Map([...mine.courses, ...theirs.courses].map((course) => [course.id, course]));
  const myIds = new Set(mine.courses.map(({ id }) => id));
  return {
    timeSlots,
    // The partner's odd weeks may be my even ones: what meets now is drawn, whatever its rule says of my week.
    courses: byWeek((week) =>
      computeOverlapCourses(
        myCourses,
        theirCourses,
        week,
        partnerWeekOf(week),
        look.myColor || usual.myColor,
        look.partnerColor || usual.partnerColor,
      ).map((course) => ({ ...course, startWeek: week, endWeek: week, type: 0 })),
    ),
    describe(course) {
      const { startWeek, endWeek, type, span } = own.get(course.id) ?? course;
      return { ...course, startWeek, endWeek, type, span };
    },
    ownerOf: ({ id }) => (myIds.has(id) ? texts.overlapMine : texts.overlapPartner),
  };
}
