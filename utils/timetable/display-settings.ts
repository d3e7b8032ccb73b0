import type { GradientPresetId, SkinPaletteId } from './defaults';

/**
 * What happens to a course that doesn't meet in the shown week: it isn't drawn, it is drawn as long as it still meets
 * in some week after today's, or it is always drawn.
 */
export type OtherWeekDisplayMode = 'hidden' | 'unfinished' | 'all';

export type BackgroundType = 'gradient' | 'color' | 'image' | 'video';

/** How a student wants to see a table. */
export interface DisplaySettings {
  showSat: boolean;
  showSun: boolean;
  otherWeekCourseDisplayMode: OtherWeekDisplayMode;
  /** The older form of the mode, written together with it. */
  showOtherWeekCourse: boolean;
  showTeacher: boolean;
  showRoom: boolean;
  showTableDashedLine: boolean;
  tableDashedLineColor: string;
  showCurrentTimeLine: boolean;
  showLunchBreak: boolean;
  showMorningStudy: boolean;
  morningStudyStartTime: string;
  morningStudyEndTime: string;
  showEveningStudy: boolean;
  showTableNote: boolean;
  tableBackgroundType: BackgroundType;
  tableBackgroundColor: string;
  tableBackgroundImage: string;
  tableBackgroundVideo: string;
  gradientPreset: GradientPresetId | SkinPaletteId;
  tableBackgroundAlpha: number;
  courseItemAlpha: number;
  courseTextColor: string;
  headerTextColor: string;
  itemTextSize: number;
  roomTextSize: number;
  teacherTextSize: number;
  courseItemHeight: number;
  courseItemBorderRadius: number;
}

/** The defaults of a table; resetting a table lays them over its settings. */
export const DEFAULT_SCHEDULE_DISPLAY_SETTINGS: Readonly<DisplaySettings> = {
  showSat: true,
  showSun: true,
  otherWeekCourseDisplayMode: 'unfinished',
  showOtherWeekCourse: true,
  showTeacher: false,
  showRoom: true,
  showTableDashedLine: false,
  tableDashedLineColor: '#C0C4CC',
  showCurrentTimeLine: true,
  showLunchBreak: false,
  showMorningStudy: false,
  morningStudyStartTime: '07:20',
  morningStudyEndTime: '07:50',
  showEveningStudy: false,
  showTableNote: true,
  tableBackgroundType: 'gradient',
  tableBackgroundColor: '#ffffff',
  tableBackgroundImage: '',
  tableBackgroundVideo: '',
  gradientPreset: 'default',
  tableBackgroundAlpha: 1,
  courseItemAlpha: 0.8,
  courseTextColor: '#303133',
  headerTextColor: '#303133',
  itemTextSize: 1,
  roomTextSize: 1,
  teacherTextSize: 1,
  courseItemHeight: 60,
  courseItemBorderRadius: 3,
};

const DISPLAY_KEYS = Object.keys(DEFAULT_SCHEDULE_DISPLAY_SETTINGS) as (keyof DisplaySettings)[];

/** Settings as they are stored: any key may be missing, and texts come from older versions too. */
type StoredDisplaySettings = { [Key in keyof DisplaySettings]?: DisplaySettings[Key] | null };

/** The keys that the week grid may rely on. */
type FilledKey =
  | 'otherWeekCourseDisplayMode'
  | 'showOtherWeekCourse'
  | 'courseItemHeight'
  | 'showTeacher'
  | 'showRoom'
  | 'showCurrentTimeLine'
  | 'showLunchBreak'
  | 'showMorningStudy'
  | 'morningStudyStartTime'
  | 'morningStudyEndTime'
  | 'showEveningStudy';

/** Settings that the week grid can draw without further checks; whatever else the record held is still there. */
export type UserSettings = Partial<DisplaySettings> & Pick<DisplaySettings, FilledKey> & { note?: string };

const OTHER_WEEK_MODES: readonly unknown[] = ['hidden', 'unfinished', 'all'] satisfies OtherWeekDisplayMode[];

export function resolveOtherWeekCourseDisplayMode(settings?: StoredDisplaySettings | null): OtherWeekDisplayMode {
  const mode = settings?.otherWeekCourseDisplayMode;
  if (mode && OTHER_WEEK_MODES.includes(mode)) return mode;
  return settings?.showOtherWeekCourse === false ? 'hidden' : 'unfinished';
}

/** The mode with its older form, to be merged into a record whenever the mode is set. */
export const getOtherWeekCourseCompatibilitySettings = (mode: OtherWeekDisplayMode) => ({
  otherWeekCourseDisplayMode: mode,
  showOtherWeekCourse: mode !== 'hidden',
});

export function normalizeUserSettings<Settings extends StoredDisplaySettings>(
  settings?: Settings | null,
): Omit<Settings, keyof DisplaySettings> & UserSettings {
  const defaults = DEFAULT_SCHEDULE_DISPLAY_SETTINGS;
  /**
   * A number that some writer has stored as a text would break whatever calculates with it, and a note that is none the
   * whole page: shared timetables bring the settings of others along. What follows a ";" in a colour would be further styles
   * in a browser, which can cover the app.
   */
  const isSound = ([key, value]: [string, unknown]) => {
    const kind = key === 'note' ? 'string' : typeof defaults[key as keyof DisplaySettings];
    if (kind === 'number') return Number.isFinite(value);
    if (key.endsWith('Color') && String(value).includes(';')) return false;
    return kind !== 'string' || value == null || typeof value === 'string';
  };
  const given: StoredDisplaySettings = Object.fromEntries(Object.entries(settings ?? {}).filter(isSound));
  return {
    ...(given as Omit<Settings, keyof DisplaySettings> & Partial<DisplaySettings>),
    ...getOtherWeekCourseCompatibilitySettings(resolveOtherWeekCourseDisplayMode(settings)),
    courseItemHeight: Math.min(100, Math.max(40, given.courseItemHeight ?? defaults.courseItemHeight)),
    showTeacher: given.showTeacher ?? defaults.showTeacher,
    showRoom: given.showRoom ?? defaults.showRoom,
    showCurrentTimeLine: given.showCurrentTimeLine ?? defaults.showCurrentTimeLine,
    showLunchBreak: given.showLunchBreak ?? defaults.showLunchBreak,
    showMorningStudy: given.showMorningStudy ?? defaults.showMorningStudy,
    showEveningStudy: given.showEveningStudy ?? defaults.showEveningStudy,
    morningStudyStartTime: given.morningStudyStartTime || defaults.morningStudyStartTime,
    morningStudyEndTime: given.morningStudyEndTime || defaults.morningStudyEndTime,
  };
}

/** Exactly the display keys; one that the record lacks is there without a value, so that it goes when merged and written. */
export const pickDisplaySettings = (record: StoredDisplaySettings): Partial<DisplaySettings> =>
  Object.fromEntries(DISPLAY_KEYS.map((key) => [key, record[key]]));
