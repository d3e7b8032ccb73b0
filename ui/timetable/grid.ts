import { getNestedValue } from '@/i18n/lookup';
import type { Texts } from '@/i18n/texts';
import { isLunchBreakTransition } from '@/utils/timetable/breaks';
import type { UserSettings } from '@/utils/timetable/display-settings';
import { getGridGeometry, getSlotTop, type GridGeometry } from '@/utils/timetable/geometry';
import { getCourseLayoutIndexKey, type CourseLayoutIndex, type CourseLayoutSegment } from '@/utils/timetable/layout-index';
import type { TimeSlot } from '@/utils/timetable/periods';
import { markSyllables } from '@/utils/timetable/syllables';
import { countLabelLines } from '@/utils/timetable/text-lines';
import { toDateText, type WeekDay } from '@/utils/timetable/weeks';
import { liveColor } from './live-colors';
import { createCardLook, getTimetableColors, type CardLook, type TextColors, type TimetableColors } from './look';

/** What all weeks of a table have in common. Its identity changes only when every card must be drawn again. */
export interface Grid {
  timeSlots: readonly TimeSlot[];
  settings: UserSettings;
  /** Where the rows are drawn. */
  rows: GridGeometry;
  height: number;
  breaks: readonly BreakRow[];
  colors: TimetableColors;
  cards: CardLook;
  texts: GridTexts;
}

/** Morning study, lunch or evening: a row without courses. */
interface BreakRow {
  label: string;
  start: string;
  end: string;
  top: number;
  height: number;
}

/** The texts of the cards, looked up once and not for every card. */
interface GridTexts {
  /** From Sunday. */
  days: readonly string[];
  shortDays: readonly string[];
  notThisWeek: string;
  adjusted: string;
  /** What a moved class says above its name. */
  moved: string;
  /** How many lines such a label takes; half of it would say the opposite. */
  notThisWeekLines: number;
  movedLines: number;
  today: string;
  week: (week: number) => string;
  courses: (count: number) => string;
}

/** Colours of texts and lines on the weeks that can be tried out, by the setting that holds them. */
export type LiveColor = 'courseTextColor' | 'headerTextColor' | 'tableDashedLineColor';

export interface ShownWeekLook {
  /** What the week in sight is drawn with. */
  drawn: UserSettings;
  /** For the element around it, in the browser alone. */
  style?: object;
}

interface GridInputs {
  timeSlots: readonly TimeSlot[];
  hasCourses: boolean;
  isDark: boolean;
  translations: Texts;
  /** For cards that look otherwise than those of the Schedule tab. */
  createCards?: CreateCards;
}

export type CreateCards = (settings: UserSettings, colors: TimetableColors) => CardLook;

/** Answers with the same grid for the same settings. */
export function createGrids(inputs: GridInputs): (settings: UserSettings) => Grid {
  const known = new WeakMap<UserSettings, Grid>();
  return (settings) => {
    const grid = known.get(settings) ?? createGrid(settings, inputs);
    known.set(settings, grid);
    return grid;
  };
}

function createGrid(
  settings: UserSettings,
  { timeSlots, hasCourses, isDark, translations, createCards = createCardLook }: GridInputs,
): Grid {
  const { schedule } = translations;
  const rows = getGridGeometry(timeSlots, {
    showLunchBreak: settings.showLunchBreak,
    showEveningStudy: settings.showEveningStudy,
    showMorningStudy: settings.showMorningStudy,
    rowHeight: settings.courseItemHeight,
    clocks: 'lenient',
  });
  const moved = `[${schedule.adjustment.adjusted}]`;
  const colors = getTimetableColors(settings, hasCourses, isDark);
  return {
    timeSlots,
    settings,
    rows,
    height: getSlotTop(timeSlots.length - 1, rows) + rows.rowHeight,
    breaks: getBreakRows(rows, settings, schedule),
    colors: {
      ...colors,
      header: getLiveTexts('headerTextColor', colors.header),
      grid: getLiveTexts('courseTextColor', colors.grid),
    },
    cards: createCards(settings, colors),
    texts: {
      days: schedule.dayNamesFull,
      shortDays: schedule.dayNames,
      notThisWeek: schedule.notThisWeekLabel,
      adjusted: schedule.adjustment.adjusted,
      moved: markSyllables(moved),
      notThisWeekLines: countLabelLines(schedule.notThisWeekLabel),
      movedLines: countLabelLines(moved),
      today: translations.home.moduleMeta.todaySchedule.title,
      week: (week) => getNestedValue(translations, 'schedule.week', { week }),
      courses: (count) => getNestedValue(translations, 'grade.courseCountValue', { count }),
    },
  };
}

const getLiveTexts = (name: LiveColor, { primary, secondary, accent }: TextColors): TextColors => ({
  primary: liveColor(name, primary),
  secondary: liveColor(name, secondary),
  accent: liveColor(name, accent),
});

function getBreakRows({ timeSlots, tops, rowHeight }: GridGeometry, settings: UserSettings, texts: Texts['schedule']) {
  const breaks: BreakRow[] = [];
  if (settings.showMorningStudy) {
    const { morningStudyStartTime: start, morningStudyEndTime: end } = settings;
    breaks.push({ label: texts.morningStudyLabel, start, end, top: 0, height: rowHeight / 2 });
  }
  tops.forEach((top, row) => {
    const upper = timeSlots[row - 1];
    // A gap above a row is where its break stands.
    if (!upper || top === tops[row - 1] + rowHeight) return;
    const isLunch = isLunchBreakTransition(upper, timeSlots[row], 'lenient');
    breaks.push({
      label: isLunch ? texts.lunchBreakLabel : texts.eveningStudyLabel,
      start: upper.end,
      end: timeSlots[row].start,
      top: top - rowHeight,
      height: rowHeight,
    });
  });
  return breaks;
}

/** A piece of a course with its place in the day's column. */
export interface PlacedSegment {
  segment: CourseLayoutSegment;
  top: number;
}

/** The cards of one day from top to bottom. */
export const getDaySegments = (index: CourseLayoutIndex, { fullDate }: WeekDay, { tops }: GridGeometry): PlacedSegment[] =>
  tops.flatMap((top, row) =>
    (index.get(getCourseLayoutIndexKey(toDateText(fullDate), row)) ?? [])
      .filter((segment) => segment.isStartSlot)
      .map((segment) => ({ segment, top: top + segment.renderTopOffset })),
  );
