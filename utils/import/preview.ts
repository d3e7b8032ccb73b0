import type { Course, FullSchedule, TableConfig, TimeNode } from '@/api/schedule';
import type { TimeNodeTemplate } from '@/api/time-nodes';
import { chooseTimeNodes, type TableDetails } from '@/utils/schedule-storage';
import { clockMinutes } from '@/utils/timetable/breaks';
import { chooseFirstDay, LONGEST_TERM, pickStart, startDateFor, type DetailsForm } from '@/utils/timetable/table-details';
import { DEFAULT_WEEK_STARTS_ON, formatDate, getSemesterWeekStatus, toDateText } from '@/utils/timetable/weeks';
import type { ImportPreviewPayload } from './preview-payload';
import { removeScheduleNodes } from './removed-nodes';
import { coursesOf, meetingsField, meetingsOf, type ImportCourseSchedule, type StandardImport } from './standard-import';

const TERM_FIELDS = ['semester', 'startDate', 'maxWeek'] as const;

/** The periods that the student takes out, as the import numbers them. */
export interface RemovedNodesPreference {
  enabled: boolean;
  nodes: number[];
}

/** The table that the import replaces; its settings and courses are known once it has loaded. */
export type OverwriteTarget =
  | { at: 'loading' | 'failed'; id: string }
  | { at: 'loaded'; id: string; config: TableConfig; courses: Course[] };

export interface Preview extends DetailsForm {
  /** As the source gave it. */
  received: StandardImport;
  /** What the import or the student says of the term; a table that makes way keeps the rest of its own. */
  known: readonly (typeof TERM_FIELDS)[number][];
  removal: RemovedNodesPreference;
  /** Its times stand in place of the import's. */
  template?: TimeNodeTemplate;
  /** Absent while the import becomes a new table. */
  target?: OverwriteTarget;
  /** What the new table would have had, to come back to from overwriting. */
  asNew?: Pick<Preview, 'fields' | 'known' | 'picked' | 'template'>;
}

export function openPreview({ fullData, tableName, semesterName, startDate, maxWeek }: ImportPreviewPayload): Preview {
  const { scheduleConfig } = fullData;
  const fields: TableDetails = {
    tableName: tableName ?? '',
    semester: semesterName ?? '',
    startDate: formatDate(startDate),
    weekStartsOn: Number(scheduleConfig?.weekStartsOn ?? DEFAULT_WEEK_STARTS_ON),
    maxWeek: coverClasses(maxWeek, fullData),
  };
  return {
    received: fullData,
    fields,
    known: TERM_FIELDS.filter((field) => (field === 'maxWeek' ? scheduleConfig?.maxWeek : fields[field])),
    removal: { enabled: false, nodes: [] },
  };
}

/** A class after the last week would never be shown. */
const coverClasses = (maxWeek: number | null | undefined, timetable: StandardImport): number =>
  Math.min(LONGEST_TERM, Math.max(maxWeek || 20, ...meetingsOf(timetable).map(({ endWeek }) => Number(endWeek) || 0)));

/** What the student writes or chooses. */
export const changeFields = (preview: Preview, changes: Partial<TableDetails>): Preview => ({
  ...preview,
  fields: { ...preview.fields, ...changes },
  known: TERM_FIELDS.filter((field) => preview.known.includes(field) || field in changes),
});

export const pickStartDate = (preview: Preview, date: Date): Preview =>
  pickStart(changeFields(preview, { startDate: toDateText(date) }), date);

/** The import as it will be saved, and how many classes the removed periods moved. */
export function settleImport({ received, removal, template, target, asNew }: Preview) {
  const { data, affectedSchedules } = removeScheduleNodes(received, removal.enabled ? removal.nodes : []);
  if (target?.at !== 'loaded') {
    return { timetable: template?.nodes ? withTimes(data, template.nodes) : data, affectedSchedules };
  }
  // A table without period times gets those that a new one would have.
  const known = [template?.nodes, target.config.timeNodes, asNew?.template?.nodes, data.timeNodes, data.scheduleConfig?.timeNodes];
  const times = known.find((nodes) => nodes?.length) ?? [];
  return { timetable: withTimes(asTheStudentKeptThem(data, target.courses), times), affectedSchedules };
}

/** A school writes one and the same name with other brackets, spaces or capitals the next time. */
const plainName = (name = '') => name.normalize('NFKC').replace(/\s/g, '').toLowerCase();

/** A course that was there before keeps its colour, and the note and credits that the school's page doesn't know. */
function asTheStudentKeptThem(timetable: StandardImport, before: Course[]): StandardImport {
  const names = before.map(({ courseName }) => plainName(courseName));
  return {
    ...timetable,
    courseList: coursesOf(timetable).map((course) => {
      const known = before[names.indexOf(plainName(course.courseName || course.name))];
      if (!known) return course;
      const { color, note, credit } = known;
      return { ...course, color: color || course.color, note: course.note || note, credit: course.credit || credit };
    }),
  };
}

function withTimes(timetable: StandardImport, timeNodes: TimeNode[]): StandardImport {
  const { scheduleConfig } = timetable;
  const own = [timetable.timeNodes, scheduleConfig?.timeNodes].find((nodes) => nodes?.length) ?? [];
  // A table without periods of its own is drawn with the usual ones.
  const periods = chooseTimeNodes(timeNodes);
  const places = findPeriods(own, periods);
  return {
    ...timetable,
    timeNodes,
    scheduleConfig: { ...scheduleConfig, timeNodes },
    [meetingsField(timetable)]: meetingsOf(timetable).map((meeting) =>
      byClock(meeting.ownTime ? meeting : inPeriods(meeting, own, places), periods),
    ),
  };
}

const isSameTime = (one: TimeNode, other: TimeNode) =>
  clockMinutes(one.startTime) === clockMinutes(other.startTime) && clockMinutes(one.endTime) === clockMinutes(other.endTime);

/**
 * Where the periods of one day stand in another, by their numbers. It tells only of a day that has some more of them or
 * fewer, as those at noon: other hours are the table's own.
 */
function findPeriods(own: TimeNode[], others: TimeNode[]): Map<number, number> {
  const found = own.flatMap((one) => {
    const same = others.find((other) => isSameTime(one, other));
    return same ? [[Number(one.node), Number(same.node)] as const] : [];
  });
  const doHoursTell = found.length > 0 && found.length === Math.min(own.length, others.length);
  return new Map(doHoursTell ? found : others.map(({ node }) => [Number(node), Number(node)]));
}

/**
 * The source counts its classes by its own rows, and the table may have others. Where the table has none for a class, that
 * keeps its hours.
 */
function inPeriods(meeting: ImportCourseSchedule, own: TimeNode[], places: Map<number, number>): ImportCourseSchedule {
  const nodes = [0, Number(meeting.step) - 1].map((more) => Number(meeting.startNode) + more);
  const [startNode, last] = nodes.map((node) => places.get(node));
  if (startNode && last) return { ...meeting, startNode, step: last - startNode + 1 };
  const [from, to] = nodes.map((node) => own.find((one) => Number(one.node) === node));
  return from && to ? { ...meeting, ownTime: true, startTime: from.startTime, endTime: to.endTime } : meeting;
}

/** A class with clock times of its own stands in the periods that these touch. */
function byClock(meeting: ImportCourseSchedule, periods: TimeNode[]): ImportCourseSchedule {
  const [start, end] = [clockMinutes(meeting.startTime), clockMinutes(meeting.endTime)];
  const taken = periods.filter(({ startTime, endTime }) => clockMinutes(startTime) < end && clockMinutes(endTime) > start);
  return meeting.ownTime && taken.length ? { ...meeting, startNode: taken[0].node, step: taken.length } : meeting;
}

export function chooseCurrentWeek(preview: Preview, week: number, today: Date): Preview {
  if (preview.picked) return preview;
  return changeFields(preview, { startDate: startDateFor(week, preview.fields.weekStartsOn, today) });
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
  asNew: preview.asNew ?? {
    fields: preview.fields,
    known: preview.known,
    picked: preview.picked,
    template: preview.template,
  },
});

/** Name, first day and period times are the target's, and whatever nobody else knows of the term while that lasts. */
export function overwriteLoaded(
  preview: Preview,
  id: string,
  { table, config = {}, courses = [] }: Pick<FullSchedule, 'table' | 'config'> & Partial<Pick<FullSchedule, 'courses'>>,
  today: Date,
): Preview {
  const { known, received } = preview;
  const { fields } = chooseFirstDay(preview, table.weekStartsOn ?? DEFAULT_WEEK_STARTS_ON);
  // A new term's classes don't belong in the weeks of the last one, whether that is over or still runs.
  const isOver = getSemesterWeekStatus(table.startDate, table.maxWeek, fields.weekStartsOn, today) === 'ended';
  const isOther = known.includes('semester') && !!table.semester && plainName(fields.semester) !== plainName(table.semester);
  const term = isOver || isOther ? {} : table;
  return {
    ...preview,
    fields: {
      tableName: table.tableName ?? '',
      semester: known.includes('semester') ? fields.semester : (term.semester ?? ''),
      // When the term of an empty table began is only the app's guess.
      startDate: known.includes('startDate') ? fields.startDate : formatDate(courses.length ? term.startDate : ''),
      weekStartsOn: fields.weekStartsOn,
      maxWeek: known.includes('maxWeek') ? fields.maxWeek : coverClasses(term.maxWeek, received),
    },
    template: undefined,
    target: { at: 'loaded', id, config, courses },
  };
}

export const stopOverwriting = (preview: Preview): Preview => ({
  ...preview,
  ...preview.asNew,
  target: undefined,
  asNew: undefined,
});
