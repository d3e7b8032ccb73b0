import { StyleSheet, type ViewStyle } from 'react-native';
import type { DisplayCourse } from '@/utils/timetable/courses';
import { DEFAULT_COURSE_COLOR, getGradientColors } from '@/utils/timetable/defaults';
import { DEFAULT_SCHEDULE_DISPLAY_SETTINGS, type UserSettings } from '@/utils/timetable/display-settings';
import {
  applyAlphaToColor,
  getLeastContrast,
  getScheduleTextShadowBackground,
  getTextShadowForReadability,
  isLightText,
  layColor,
  toHex,
  type TextShadow,
} from '@/utils/timetable/readability';
import { liveColor } from './live-colors';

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
  /** A faint light on the column of today. */
  todayTint: string;
  /** Where today's colour doesn't stand out, a light plate lies behind it. */
  hasTodayPlate: boolean;
  /** Lies between the texts and a background that would swallow them. */
  veil?: string;
  /** What shines through the cards. A picture may be anything. */
  ground: readonly string[];
}

export type HeaderColors = Pick<TimetableColors, 'header' | 'headerShadow' | 'secondaryHeaderShadow'>;

const DAY_TEXTS: TextColors = { primary: '#303133', secondary: '#66666e', accent: '#0c5ccf' };

/** In the dark theme the usual background is a night sky, and the usual dark texts turn light with it. */
const NIGHT_TEXTS: TextColors = { primary: '#f2f2f7', secondary: '#a8a8b3', accent: '#5ea1ff' };
const NIGHT_GRADIENT = ['#1b2130', '#1c1d26', '#1c1c1e', '#1a1c22'] as const;

export const usesDefaultGradient = ({ tableBackgroundType, gradientPreset }: Partial<UserSettings>) =>
  (tableBackgroundType ?? 'gradient') === 'gradient' && (gradientPreset ?? 'default') === 'default';

/** The gradient behind a table that has neither a picture nor a plain colour. */
export const getTableGradient = (settings: Partial<UserSettings>, isDark: boolean): readonly [string, string, ...string[]] =>
  isDark && usesDefaultGradient(settings) ? NIGHT_GRADIENT : getGradientColors(settings.gradientPreset);

const veilBehind = ({ primary }: TextColors) =>
  isLightText(primary) ? 'rgba(18, 20, 28, 0.62)' : 'rgba(255, 255, 255, 0.62)';

/** Below this contrast small texts are hard to read. */
export const LEGIBLE = 4.5;

/** The tab's header and the week pages take their text colours from here. */
export function getTimetableColors(settings: Partial<UserSettings>, hasCourses: boolean, isDark: boolean): TimetableColors {
  const { type, colors } = getScheduleTextShadowBackground(
    settings.tableBackgroundType,
    settings.tableBackgroundColor,
    getTableGradient(settings, isDark),
  );
  const behind = colors.map(toHex);
  // Nothing is known of a picture, so no text is sure to stand out from it.
  const isPicture = type === 'image';
  const contrastOf = (color: string) => (isPicture ? 1 : getLeastContrast(color, behind));
  const prefersLight = isPicture ? isDark : contrastOf(NIGHT_TEXTS.primary) > contrastOf(DAY_TEXTS.primary);
  const usual = prefersLight ? NIGHT_TEXTS : DAY_TEXTS;
  // The softer grey of the night is lost on anything brighter than a night sky.
  const lightTexts = contrastOf(NIGHT_TEXTS.secondary) < LEGIBLE ? { ...NIGHT_TEXTS, secondary: NIGHT_TEXTS.primary } : NIGHT_TEXTS;

  const texts = (color: string | undefined): TextColors => {
    const isUsual = !color || color === DEFAULT_SCHEDULE_DISPLAY_SETTINGS.headerTextColor;
    if (isUsual && prefersLight) return lightTexts;
    return color ? { primary: color, secondary: color, accent: color } : DAY_TEXTS;
  };
  const courseTextColor = toHex(settings.courseTextColor);
  const header = texts(toHex(settings.headerTextColor) || courseTextColor);
  const grid = texts(courseTextColor);

  const shadowOf = (color: string) => getTextShadowForReadability(type, behind, color);
  const hasTodayPlate = !!shadowOf(usual.accent);
  const today = hasTodayPlate ? DAY_TEXTS.accent : usual.accent;
  return {
    header,
    grid,
    today,
    todayTint: applyAlphaToColor(today, 0.07),
    hasTodayPlate,
    veil: contrastOf(usual.primary) < LEGIBLE ? veilBehind(header) : undefined,
    ground: isPicture ? ['#000000', '#ffffff'] : behind,
    ...(hasCourses && {
      headerShadow: shadowOf(header.primary),
      secondaryHeaderShadow: shadowOf(header.secondary),
      gridShadow: shadowOf(grid.primary),
    }),
  };
}

const textStyle = (size: number, spacing: number, color: string) => ({
  fontSize: size,
  lineHeight: Math.ceil(size * spacing),
  color,
});

const OTHER_WEEK_COLOR = '#9e9e9e';
/** How much of them is left of cards of other weeks. */
const OTHER_WEEK = 0.6;
/** Of their texts more, to stay legible. */
const OTHER_WEEK_TEXT = 0.8;

/** A frame of its own for a card that belongs to a surface of several. */
export interface CardFrame {
  style: ViewStyle;
  /** Another card of the surface says the same. */
  hidesTexts: boolean;
}

/** What a student's settings make of every course card of a table. */
export type CardLook = ReturnType<typeof createCardLook> & {
  /** With one, the card fills its whole cell. */
  frameOf?: (course: DisplayCourse, week: number) => CardFrame;
  /** Where the colour tells whose class it is: the same for whoever doesn't see it. */
  ownerOf?: (course: DisplayCourse) => string;
};

/** Where the usual dark text would be harder to read than this, a card has a white one; up to `LEGIBLE`, a black one. */
const LEAST_CARD_CONTRAST = 3;

export function createCardLook(settings: UserSettings, { grid, gridShadow, veil, ground }: TimetableColors) {
  const { courseItemAlpha: alpha = 1, courseItemBorderRadius: radius = 3 } = settings;
  const color = settings.courseTextColor || '#ffffff';
  const shown = liveColor('courseTextColor', color);
  // A size of 0, which others can bring in, counts as none: a card would never be full of lines without a height.
  const texts = {
    name: textStyle(12 * (settings.itemTextSize || 1), 1.2, shown),
    room: textStyle(10 * (settings.roomTextSize || 1), 1.1, shown),
    teacher: textStyle(10 * (settings.teacherTextSize || 1), 1.1, shown),
    label: { color: shown },
  };

  const isUsual = color === DEFAULT_SCHEDULE_DISPLAY_SETTINGS.courseTextColor;

  const createFill = (base: string, opacity: number) => {
    const backgroundColor = applyAlphaToColor(base, opacity);
    const seen = ground.map((behind) => layColor(backgroundColor, behind));
    const contrast = getLeastContrast(color, seen);
    const isWhite = contrast < LEAST_CARD_CONTRAST && getLeastContrast('#ffffff', seen) > contrast;
    const text = !isUsual || contrast >= LEGIBLE ? color : isWhite ? '#ffffff' : '#000000';
    const shadow = getTextShadowForReadability('color', [base], text);
    return {
      backgroundColor,
      text: {
        // Small texts want a close shadow.
        ...(shadow && { ...shadow, textShadowOffset: { width: 0, height: 1 }, textShadowRadius: 2 }),
        ...(text !== color && { color: text }),
      },
    };
  };
  const otherWeek = {
    backgroundColor: veil ?? applyAlphaToColor(OTHER_WEEK_COLOR, Math.max(0.4, alpha * 0.7) * OTHER_WEEK),
    // The background shows through, so the texts must stand out from that.
    text: { ...gridShadow, color: applyAlphaToColor(grid.primary, OTHER_WEEK_TEXT) },
  };
  const fills = new Map<string, ReturnType<typeof createFill>>();

  return {
    styles: StyleSheet.create({
      ...texts,
      card: { paddingHorizontal: 3, paddingVertical: 2 },
      roundTop: { borderTopLeftRadius: radius, borderTopRightRadius: radius },
      roundBottom: { borderBottomLeftRadius: radius, borderBottomRightRadius: radius },
    }),
    /** What the lines of a card's texts take of its height. */
    lineHeights: {
      padding: 4,
      gap: 1,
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
