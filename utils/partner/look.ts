import type { PartnerConfig } from '@/api/partner';
import { getOtherWeekCourseCompatibilitySettings, normalizeUserSettings, type UserSettings } from '@/utils/timetable/display-settings';
import { DEFAULT_WEEK_STARTS_ON } from '@/utils/timetable/weeks';
import type { PartnerViewMode } from './views';

/** How the week of two looks before anybody has changed it. */
export const DEFAULT_PARTNER_CONFIG: Required<Omit<PartnerConfig, 'itemTextSize'>> = {
  gradientPreset: 'default',
  showSat: true,
  showSun: true,
  courseItemAlpha: 1,
  courseItemBorderRadius: 3,
  scheduleName: '',
  myColor: '#FF4D4F',
  partnerColor: '#1677FF',
  freeColor: 'rgba(52,199,89,0.6)',
  tableBackgroundType: 'gradient',
  tableBackgroundColor: '#ffffff',
  tableBackgroundImage: '',
  tableBackgroundVideo: '',
  tableBackgroundAlpha: 1,
  courseTextColor: '',
  headerTextColor: '',
};

const KINDS: Required<PartnerConfig> = { ...DEFAULT_PARTNER_CONFIG, itemTextSize: 1 };

/** The look without what can't be drawn: the other student may have saved anything in it. */
export const soundLook = (look: PartnerConfig | undefined): PartnerConfig =>
  Object.fromEntries(
    Object.entries(look ?? {}).filter(([name, value]) => !(name in KINDS) || typeof value === typeof KINDS[name as keyof PartnerConfig]),
  );

export const isOneSide = (view: PartnerViewMode) => view === 'mine' || view === 'partner';

/** What the week grid draws with. It has neither breaks nor a note here, and no line for the time. */
export function toUserSettings(config: PartnerConfig, view: PartnerViewMode): UserSettings {
  const { tableBackgroundType: type, tableBackgroundImage, tableBackgroundVideo } = config;
  const isMissing =
    (type === 'image' && !tableBackgroundImage?.trim()) || (type === 'video' && !tableBackgroundVideo?.trim());
  return normalizeUserSettings({
    gradientPreset: config.gradientPreset || 'default',
    showSat: config.showSat,
    showSun: config.showSun,
    courseItemAlpha: config.courseItemAlpha ?? DEFAULT_PARTNER_CONFIG.courseItemAlpha,
    courseItemBorderRadius: config.courseItemBorderRadius ?? DEFAULT_PARTNER_CONFIG.courseItemBorderRadius,
    tableBackgroundType: isMissing || !type ? 'gradient' : type,
    tableBackgroundColor: config.tableBackgroundColor,
    tableBackgroundImage,
    tableBackgroundVideo,
    courseTextColor: config.courseTextColor,
    headerTextColor: config.headerTextColor,
    itemTextSize: config.itemTextSize ?? 1,
    courseItemHeight: 60,
    showTeacher: false,
    showCurrentTimeLine: false,
    ...getOtherWeekCourseCompatibilitySettings(isOneSide(view) ? 'all' : 'hidden'),
  });
}

/** The days from left to right, 1 Monday to 7 Sunday. */
export function getShownDays({ showSat, showSun }: PartnerConfig, weekStartsOn: number | null | undefined): number[] {
  const first = weekStartsOn ?? DEFAULT_WEEK_STARTS_ON;
  return Array.from({ length: 7 }, (_, place) => (first + place) % 7 || 7).filter(
    (day) => (day !== 6 || showSat !== false) && (day !== 7 || showSun !== false),
  );
}
