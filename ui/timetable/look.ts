import { StyleSheet } from 'react-native';
import { DEFAULT_COURSE_COLOR, getGradientColors } from '@/utils/timetable/defaults';
import { DEFAULT_SCHEDULE_DISPLAY_SETTINGS, type UserSettings } from '@/utils/timetable/display-settings';
import {
  applyAlphaToColor,
  getScheduleTextShadowBackground,
  getTextShadowForReadability,
  type TextShadow,
} from '@/utils/timetable/readability';

export interface TextColors {
  primary: string;
  secondary: string;
  accent: string;
}

/** How the texts around the course cards look. */
export interface TimetableColors {
  /** The week title, the days, and the clock times at the left. */
  header: TextColors;
  /** Break rows and the note. */
  grid: TextColors;
  /** Keep these texts legible on the background. */
  headerShadow?: TextShadow;
  secondaryHeaderShadow?: TextShadow;
  gridShadow?: TextShadow;
  /** The day and date of today. */
  today: string;
  /** Where today's colour doesn't stand out, a light plate lies behind it. */
  hasTodayPlate: boolean;
}

const DAY_TEXTS: TextColors = { primary: '#303133', secondary: '#8e8e93', accent: '#1677FF' };

/** In the dark theme the usual background is a night sky, and the usual dark texts turn light with it. */
const NIGHT_TEXTS: TextColors = { primary: '#f2f2f7', secondary: '#a8a8b3', accent: '#5ea1ff' };
const NIGHT_GRADIENT = ['#1b2130', '#1c1d26', '#1c1c1e', '#1a1c22'] as const;

export const usesDefaultGradient = ({ tableBackgroundType, gradientPreset }: UserSettings) =>
  (tableBackgroundType ?? 'gradient') === 'gradient' && (gradientPreset ?? 'default') === 'default';

const isNight = (settings: UserSettings, isDark: boolean) => isDark && usesDefaultGradient(settings);

const lightOf = (color: string) => {
  const parts = /^#(..)(..)(..)/.exec(color)?.slice(1).map((part) => parseInt(part, 16) / 255) ?? [1, 1, 1];
  return 0.2126 * parts[0] ** 2.2 + 0.7152 * parts[1] ** 2.2 + 0.0722 * parts[2] ** 2.2;
};

/** Whether light texts are the legible ones. */
function standsOnDark(settings: UserSettings, isDark: boolean) {
  const behind: readonly string[] =
    settings.tableBackgroundType === 'color' ? [settings.tableBackgroundColor ?? '#ffffff'] : getTableGradient(settings, isDark);
  return behind.reduce((sum, color) => sum + lightOf(color), 0) / behind.length < 0.2;
}

/** The gradient behind a table that has neither a picture nor a plain colour. */
export const getTableGradient = (settings: UserSettings, isDark: boolean): readonly [string, string, ...string[]] =>
  isNight(settings, isDark) ? NIGHT_GRADIENT : getGradientColors(settings.gradientPreset);

/** The tab's header and the week pages take their text colours from here. */
export function getTimetableColors(settings: UserSettings, hasCourses: boolean, isDark: boolean): TimetableColors {
  const texts = (color: string | undefined): TextColors => {
    const isUsual = !color || color === DEFAULT_SCHEDULE_DISPLAY_SETTINGS.headerTextColor;
    if (isUsual && standsOnDark(settings, isDark)) return NIGHT_TEXTS;
    return color ? { primary: color, secondary: color, accent: color } : DAY_TEXTS;
  };
  const courseTextColor = settings.courseTextColor?.trim();
  const header = texts(settings.headerTextColor?.trim() || courseTextColor);
  const grid = texts(courseTextColor);
  const today = standsOnDark(settings, isDark) ? NIGHT_TEXTS.accent : DAY_TEXTS.accent;

  const { type, colors: behind } = getScheduleTextShadowBackground(
    settings.tableBackgroundType,
    settings.tableBackgroundColor,
    getTableGradient(settings, isDark),
  );
  const shadowOf = (color: string) => getTextShadowForReadability(type, behind, color);
  const colors = { header, grid, today, hasTodayPlate: !!shadowOf(today) };
  return hasCourses
    ? {
        ...colors,
        headerShadow: shadowOf(header.primary),
        secondaryHeaderShadow: shadowOf(header.secondary),
        gridShadow: shadowOf(grid.primary),
      }
    : colors;
}

const textStyle = (size: number, spacing: number, color: string) => ({
  fontSize: size,
  lineHeight: Math.ceil(size * spacing),
  color,
});

const OTHER_WEEK_COLOR = '#9e9e9e';
/** How much of them is left of cards of other weeks, and of their texts. */
const OTHER_WEEK = 0.6;

/** What a student's settings make of every course card of a table. */
export type CardLook = ReturnType<typeof createCardLook>;

/** `gridColor` is the colour of texts that stand on the table's background. */
export function createCardLook(settings: UserSettings, gridColor: string) {
  const { courseItemAlpha: alpha = 1, courseItemBorderRadius: radius = 3 } = settings;
  const color = settings.courseTextColor || '#ffffff';
  const texts = {
    name: textStyle(12 * (settings.itemTextSize ?? 1), 1.2, color),
    room: textStyle(10 * (settings.roomTextSize ?? 1), 1.1, color),
    teacher: textStyle(10 * (settings.teacherTextSize ?? 1), 1.1, color),
    label: { color },
  };

  const createFill = (base: string, opacity: number, textColor = color) => {
    const shadow = getTextShadowForReadability('color', [base], textColor);
    return {
      backgroundColor: applyAlphaToColor(base, opacity),
      // Small texts want a close shadow.
      text: shadow && { ...shadow, textShadowOffset: { width: 0, height: 1 }, textShadowRadius: 2 },
    };
  };
  const seeThrough = createFill(OTHER_WEEK_COLOR, Math.max(0.4, alpha * 0.7) * OTHER_WEEK, gridColor);
  // The background shows through, so the texts must stand out from that.
  const otherWeek = { ...seeThrough, text: { color: applyAlphaToColor(gridColor, OTHER_WEEK) } };
  const fills = new Map<string, ReturnType<typeof createFill>>();

  return {
    styles: StyleSheet.create({
      ...texts,
      roundTop: { borderTopLeftRadius: radius, borderTopRightRadius: radius },
      roundBottom: { borderBottomLeftRadius: radius, borderBottomRightRadius: radius },
    }),
    lineHeights: {
      nameLineHeight: texts.name.lineHeight,
      roomLineHeight: texts.room.lineHeight,
      teacherLineHeight: texts.teacher.lineHeight,
    },
    showRoom: settings.showRoom !== false,
    showTeacher: settings.showTeacher === true,
    /** A course that doesn't meet in the shown week is grey. */
    fillOf(courseColor: string | undefined, isOtherWeek: boolean) {
      if (isOtherWeek) return otherWeek;
      const base = courseColor || DEFAULT_COURSE_COLOR;
      const fill = fills.get(base) ?? createFill(base, alpha);
      fills.set(base, fill);
      return fill;
    },
  };
}
