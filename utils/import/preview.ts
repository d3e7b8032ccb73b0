import type { TableConfig, TimeNode } from '@/api/schedule';
import type { TimeNodeTemplate } from '@/api/time-nodes';
import {
  computeDisplayCurrentWeek,
  DEFAULT_WEEK_STARTS_ON,
  formatDate,
  getSemesterStartFromReferenceDate,
  getWeekStartDate,
  toDateText,
} from '@/utils/timetable/weeks';
import type { ImportPreviewPayload } from './preview-payload';
import { removeScheduleNodes } from './removed-nodes';
import type { StandardImport } from './standard-import';

/** The name and the calendar that the table will have. */
export interface TableFields {
  tableName: string;
  semester: string;
  /** "" while it isn't known. */
  startDate: string;
  weekStartsOn: number;
  maxWeek: number;
}

/** The periods that the student takes out, as the import numbers them. */
export interface RemovedNodes {
  enabled: boolean;
  nodes: number[];
}

/** The table that the import replaces; its settings are known once it has loaded. */
export type OverwriteTarget =
  | { at: 'loading' | 'failed'; id: string }
  | { at: 'loaded'; id: string; config: TableConfig };

export interface Preview {
  /** As the source gave it. */
  received: StandardImport;
  fields: TableFields;
  /** A start date picked by hand stays, whichever week or first day is chosen after it. */
  isStartPicked: boolean;
  removal: RemovedNodes;
  /** Its times stand in place of the import's. */
  template?: TimeNodeTemplate;
  /** Absent while the import becomes a new table. */
  target?: OverwriteTarget;
  /** What the new table would have had, to come back to from overwriting. */
  asNew?: Pick<Preview, 'fields' | 'template'>;
}

export const openPreview = ({ fullData, tableName, semesterName, startDate, maxWeek }: ImportPreviewPayload): Preview => ({
  received: fullData,
  fields: {
    tableName: tableName ?? '',
    semester: semesterName ?? '',
    startDate: formatDate(startDate),
    weekStartsOn: fullData.scheduleConfig?.weekStartsOn ?? DEFAULT_WEEK_STARTS_ON,
    maxWeek: maxWeek ?? 20,
  },
  isStartPicked: false,
  removal: { enabled: false, nodes: [] },
});

/** The import as it will be saved, and how many classes the removed periods moved. */
export function settleImport({ received, removal, template, target }: Preview) {
  const { data, affectedSchedules } = removeScheduleNodes(received, removal.enabled ? removal.nodes : []);
  const times = template?.nodes ?? (target?.at === 'loaded' ? (target.config.timeNodes ?? []) : undefined);
  return { timetable: times ? withTimes(data, times) : data, affectedSchedules };
}

const withTimes = (timetable: StandardImport, timeNodes: TimeNode[]): StandardImport => ({
  ...timetable,
  timeNodes,
  scheduleConfig: { ...timetable.scheduleConfig, timeNodes },
});

/** Below 1 before the term, and `undefined` without a start date. */
export const currentWeekOf = ({ startDate, weekStartsOn }: TableFields, today: Date): number | undefined =>
  startDate ? computeDisplayCurrentWeek(startDate, weekStartsOn, today) : undefined;

/** The term's first day when today is in the given week. There is no week 0: week -1 comes right before week 1. */
function startDateFor(week: number, weekStartsOn: number, today: Date): string {
  const weeksToGo = week > 0 ? 1 - week : -week;
  return toDateText(getWeekStartDate(weeksToGo + 1, getSemesterStartFromReferenceDate(today, weekStartsOn)));
}

export function chooseCurrentWeek(preview: Preview, week: number, today: Date): Preview {
  if (preview.isStartPicked) return preview;
  const { fields } = preview;
  return { ...preview, fields: { ...fields, startDate: startDateFor(week, fields.weekStartsOn, today) } };
}

/** The current week keeps its number. */
export function chooseFirstDay(preview: Preview, weekStartsOn: number, today: Date): Preview {
  const { fields, isStartPicked } = preview;
  const week = currentWeekOf(fields, today);
  const startDate =
    week === undefined || isStartPicked ? fields.startDate : startDateFor(week, weekStartsOn, today);
  return { ...preview, fields: { ...fields, weekStartsOn, startDate } };
}

/** The school's own template needs no question, but one that the student has chosen stays. */
export function offerTemplate(preview: Preview, template: TimeNodeTemplate): Preview {
  const { asNew } = preview;
  return asNew
    ? { ...preview, asNew: { ...asNew, template: asNew.template ?? template } }
    : { ...preview, template: preview.template ?? template };
}

export const beginOverwriting = (preview: Preview, id: string): Preview => ({
  ...preview,
  target: { at: 'loading', id },
  asNew: preview.asNew ?? { fields: preview.fields, template: preview.template },
});

/** Name, first day and period times are the target's; term, start date and number of weeks stay the import's. */
export const overwriteLoaded = (
  preview: Preview,
  id: string,
  table: { tableName?: string; weekStartsOn?: number | null },
  config: TableConfig = {},
): Preview => ({
  ...preview,
  fields: {
    ...preview.fields,
    tableName: table.tableName ?? '',
    weekStartsOn: table.weekStartsOn ?? DEFAULT_WEEK_STARTS_ON,
  },
  template: undefined,
  target: { at: 'loaded', id, config },
});

export const stopOverwriting = (preview: Preview): Preview => ({
  ...preview,
  ...preview.asNew,
  target: undefined,
  asNew: undefined,
});
