import { translate } from '@/i18n/lookup';
import { withoutGaps } from '@/utils/http/reply';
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
  tableName?.trim() || translate('schedule.import.title');

const TEXTS = ['tableName', 'semester', 'schoolYear', 'note', 'courseName', 'name', 'teacher', 'room', 'location'];

/**
 * Some schools' pages give a number where a text belongs: the room 305, the term 20261. A forged share can hold anything
 * there, which no screen could show. And Android apps write "#ff1677ff" for "#1677ff", which everybody else takes for a pink.
 */
const withTexts = (timetable: StandardImport): StandardImport =>
  JSON.parse(JSON.stringify(timetable), (key, part) => {
    // A list of teachers is a text, too; anything else says nothing: `false` where the school names none.
    if (TEXTS.includes(key) && typeof part !== 'string') return typeof part === 'number' || Array.isArray(part) ? String(part) : null;
    return key === 'color' && typeof part === 'string' ? part.replace(/^#ff(?=[\da-f]{6}$)/i, '#') : part;
  });

/** What the preview shows of a timetable that the server or the school's page gave. */
export function toPreviewPayload(given: StandardImport, origin: ImportContext = {}): ImportPreviewPayload {
  const fullData = withTexts(withoutGaps(given));
  const { semester, startDate, maxWeek, tableName } = fullData.scheduleConfig ?? {};
  return {
    ...origin,
    fullData,
    tableName: nameOfImport({ tableName }),
    semesterName: semester ?? '',
    startDate: startDate ?? '',
    maxWeek: maxWeek ?? 20,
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
