import type { TextKey } from '@/i18n/texts';
import type { GradientPresetId } from '@/utils/timetable/defaults';
import type { BackgroundType } from '@/utils/timetable/display-settings';

/** What can lie behind a timetable, in the order in which it is offered. */
export const BACKGROUND_TYPES: Record<BackgroundType, TextKey> = {
  gradient: 'schedule.settings.backgroundGradient',
  color: 'schedule.settings.backgroundColor',
  image: 'schedule.settings.backgroundImage',
  video: 'schedule.settings.backgroundVideo',
};

export const GRADIENT_NAMES: Record<GradientPresetId, TextKey> = {
  default: 'schedule.settings.gradientDefault',
  'purple-dream': 'schedule.settings.gradientPurpleDream',
  'crimson-sunset': 'schedule.settings.gradientCrimsonSunset',
  'deep-blue': 'schedule.settings.gradientDeepBlue',
  'golden-sun': 'schedule.settings.gradientGoldenSun',
  'sky-ocean': 'schedule.settings.gradientSkyOcean',
  'pink-cherry': 'schedule.settings.gradientPinkCherry',
  'fresh-green': 'schedule.settings.gradientFreshGreen',
  'violet-night': 'schedule.settings.gradientVioletNight',
  'gray-white': 'schedule.settings.gradientGrayWhite',
};
