import type { TextKey } from '@/i18n/texts';

type TextOf<Key> = Key extends `tourGuide.${infer Text}Title` ? Text : never;

const step = (elementId: string, text: TextOf<TextKey>, position: 'top' | 'bottom' = 'bottom') => ({
  /** The `TourElement` that the step points at. */
  elementId,
  titleKey: `tourGuide.${text}Title` as const,
  contentKey: `tourGuide.${text}Content` as const,
  /** The side of the element on which the card stands. */
  position,
});

export type TourStep = ReturnType<typeof step>;

export interface Tour {
  id: string;
  /** By this name a screen asks for the tour. */
  triggerEvent: string;
  /** The screen's path. */
  path: string;
  steps: TourStep[];
}

export const SCHEDULE_TOUR_TRIGGER = 'schedule_first_enter_v2';
export const SCHEDULE_IMPORT_TOUR_TRIGGER = 'schedule_import_first_enter_v3';

/** On the first visit of the timetable. */
export const TOUR_GUIDE_CONFIG: Tour = {
  id: 'schedule-first-enter-v2',
  triggerEvent: SCHEDULE_TOUR_TRIGGER,
  path: '/schedule',
  steps: [
    step('schedule_week', 'schedule.week'),
    step('schedule_time_column', 'schedule.timeColumn'),
    step('schedule_course_cell', 'schedule.courseCell', 'top'),
    step('schedule_settings', 'schedule.settings'),
    step('schedule_import', 'schedule.import'),
    step('schedule_share', 'schedule.share'),
    step('schedule_add', 'schedule.add'),
    step('schedule_more', 'schedule.more'),
  ],
};

/** On the first import from a school's own pages. */
export const SCHEDULE_IMPORT_TOUR_CONFIG: Tour = {
  id: 'schedule-import-first-enter-v3',
  triggerEvent: SCHEDULE_IMPORT_TOUR_TRIGGER,
  path: '/schedule-import',
  steps: [
    step('schedule_import_overview', 'scheduleImport.overview'),
    step('schedule_import_help', 'scheduleImport.help'),
    step('schedule_import_notice', 'scheduleImport.notice'),
    step('schedule_import_navigation', 'scheduleImport.navigation', 'top'),
    step('schedule_import_zoom', 'scheduleImport.zoom', 'top'),
    step('schedule_import_url', 'scheduleImport.url', 'top'),
    step('schedule_import_display', 'scheduleImport.display', 'top'),
    step('schedule_import_extract', 'scheduleImport.extract', 'top'),
  ],
};
