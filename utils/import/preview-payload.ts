import { translate } from '@/i18n/lookup';
import { withoutGaps } from '@/utils/http/saved';
import type { ImportContext } from './context';
import type { ImportScheduleConfig, StandardImport } from './standard-import';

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

const TEXTS = ['tableName', 'semester', 'schoolYear', 'note'] as const;

/** Some schools' pages give a number where a text belongs, or the other way round. */
function soundConfig(given: ImportScheduleConfig): ImportScheduleConfig {
  const config = { ...given };
  for (const key of TEXTS) {
    const value: unknown = given[key];
    if (typeof value === 'number') config[key] = String(value);
    else if (typeof value !== 'string') delete config[key];
  }
  if (given.weekStartsOn != null) config.weekStartsOn = Number(given.weekStartsOn);
  return config;
}

/** What the preview shows of a timetable that the server or the school's page gave. */
export function toPreviewPayload(given: StandardImport, origin: ImportContext = {}): ImportPreviewPayload {
  const timetable = withoutGaps(given);
  const scheduleConfig = soundConfig(timetable.scheduleConfig ?? {});
  return {
    ...origin,
    fullData: { ...timetable, scheduleConfig },
    tableName: nameOfImport(scheduleConfig),
    semesterName: scheduleConfig.semester ?? '',
    startDate: scheduleConfig.startDate ?? '',
    maxWeek: scheduleConfig.maxWeek ?? 20,
  };
}

let payload: ImportPreviewPayload | null = null;

/** Hands a timetable over to the preview; open "/schedule-import-preview" right after it. */
export function setScheduleImportPreviewPayload(next: ImportPreviewPayload) {
  payload = next;
}

export const getScheduleImportPreviewPayload = (): ImportPreviewPayload | null => payload;

export function clearScheduleImportPreviewPayload() {
  payload = null;
}
