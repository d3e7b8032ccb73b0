import { translate } from '@/i18n/lookup';
import { withoutGaps } from '@/utils/http/saved';
import type { ImportContext } from './context';
import type { StandardImport } from './standard-import';

/** What came from another app can only become a new table. */
export type ImportSaveType = 'parse' | 'thirdParty';

export interface ImportPreviewPayload extends ImportContext {
  fullData: StandardImport;
  tableName?: string;
  semesterName?: string;
  startDate?: string;
  maxWeek?: number;
  /** "parse" when absent. */
  saveType?: ImportSaveType;
}

/** The name of the table that an import becomes. */
export const nameOfImport = ({ tableName }: { tableName?: string }): string =>
  tableName?.trim() || translate('home.unnamedTable');

/** What the preview shows of a timetable that the server or the school's page gave. */
export const toPreviewPayload = (fullData: StandardImport, origin: ImportContext = {}): ImportPreviewPayload => ({
  ...origin,
  fullData: withoutGaps(fullData),
  tableName: nameOfImport(fullData.scheduleConfig ?? {}),
  semesterName: fullData.scheduleConfig?.semester ?? '',
  startDate: fullData.scheduleConfig?.startDate ?? '',
  maxWeek: fullData.scheduleConfig?.maxWeek ?? 20,
});

let payload: ImportPreviewPayload | null = null;

/** Hands a timetable over to the preview; open "/schedule-import-preview" right after it. */
export function setScheduleImportPreviewPayload(next: ImportPreviewPayload) {
  payload = next;
}

export const getScheduleImportPreviewPayload = (): ImportPreviewPayload | null => payload;

export function clearScheduleImportPreviewPayload() {
  payload = null;
}
