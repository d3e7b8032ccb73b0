import { uploadPendingBackgroundMedia, type PendingBackgroundMedia } from '@/api/upload';
import { translate } from '@/i18n/lookup';
import type { ScheduleViewConfig, TableDetails } from '@/utils/schedule-storage';
import { isClockTime } from '@/utils/timetable/breaks';
import { currentTable } from '@/utils/timetable/current-table';
import {
  DEFAULT_SCHEDULE_DISPLAY_SETTINGS as USUAL,
  normalizeUserSettings,
  pickDisplaySettings,
  type DisplaySettings,
} from '@/utils/timetable/display-settings';
import { findNewestTimetable, findOrCreateCurrentTableId, findTimetable, withValues } from '@/utils/timetable/loading';
import { handleSchoolNotSelectedError } from '@/utils/timetable/school-guard';
import { DEFAULT_WEEK_STARTS_ON } from '@/utils/timetable/weeks';

/** How a table looks, with the note below its last period. A video that was never set has no field. */
export type TableLook = Omit<DisplaySettings, 'tableBackgroundVideo'> &
  Partial<Pick<DisplaySettings, 'tableBackgroundVideo'>> & { note: string };

/** A table as its settings page opens it. */
export interface TableSettings {
  tableId: string;
  details: TableDetails;
  look: TableLook;
}

/** A background that waits for the student to save, by its kind. */
export type PendingBackgrounds = Partial<Record<PendingBackgroundMedia['mediaType'], PendingBackgroundMedia>>;

/** The shown table as the phone knows it. Another one is fetched: what was changed elsewhere since would be saved over. */
export async function loadTableSettings(givenId?: string): Promise<TableSettings> {
  const tableId = givenId || (await findOrCreateCurrentTableId().catch(offerSchool));
  if (!tableId) throw new Error(translate('schedule.settings.getDefaultTableIdFailed'));
  const isShown = currentTable.get().tableId === tableId;
  const timetable = await (isShown ? findTimetable : findNewestTimetable)(tableId);
  if (!timetable) throw new Error(translate('schedule.tableIdNotFound'));
  const config = timetable.scheduleConfig;
  return { tableId, details: detailsOf(config), look: lookOf(config) };
}

/** Without a school there is no table to set up. */
function offerSchool(error: unknown): never {
  handleSchoolNotSelectedError(error);
  throw error;
}

const detailsOf = (config: ScheduleViewConfig): TableDetails => ({
  tableName: config.tableName ?? '',
  semester: config.semester ?? '',
  startDate: config.startDate ?? '',
  weekStartsOn: config.weekStartsOn ?? DEFAULT_WEEK_STARTS_ON,
  maxWeek: config.maxWeek || 20,
});

export function lookOf(config: ScheduleViewConfig): TableLook {
  const { tableBackgroundVideo: _, ...usual } = USUAL;
  const display = normalizeUserSettings(config);
  return {
    ...usual,
    ...withValues(pickDisplaySettings(display)),
    headerTextColor: config.headerTextColor || config.courseTextColor || USUAL.headerTextColor,
    roomTextSize: withinScale(display.roomTextSize),
    teacherTextSize: withinScale(display.teacherTextSize),
    note: config.note ?? '',
  };
}

const withinScale = (factor = 1) => Math.min(2, Math.max(0.5, factor));

/**
 * A header without a colour of its own would follow the courses' texts to their new one. With this it keeps the colour in
 * which the student has seen it.
 */
export const withSeenHeader = <Changes extends Partial<DisplaySettings>>(changes: Changes, seen: Partial<DisplaySettings>): Changes =>
  changes.courseTextColor ? { headerTextColor: seen.headerTextColor, ...changes } : changes;

/** "8:05" will do as well. */
export const isValidClockTime = (text: string): boolean => isClockTime(text.trim().padStart(5, '0'));

/** The server takes nothing but clock times, also while the row isn't shown. */
export const withClockTimes = (look: TableLook): TableLook => {
  const sound = (field: 'morningStudyStartTime' | 'morningStudyEndTime') =>
    isValidClockTime(look[field]) ? look[field].trim() : USUAL[field];
  return {
    ...look,
    morningStudyStartTime: sound('morningStudyStartTime'),
    morningStudyEndTime: sound('morningStudyEndTime'),
  };
};

/** Where the picked backgrounds can be read from now on. */
export async function uploadBackgrounds({ image, video }: PendingBackgrounds): Promise<Partial<TableLook>> {
  const [tableBackgroundImage, tableBackgroundVideo] = await Promise.all(
    [image, video].map((media) => media && uploadPendingBackgroundMedia(media)),
  );
  return withValues({ tableBackgroundImage, tableBackgroundVideo });
}
