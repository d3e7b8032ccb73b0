import type { TableMeta } from '@/utils/schedule-storage';
import { createStore } from '@/utils/shell/store';
import type { DisplayCourse } from './courses';
import { readClock, type Clock } from './current-time';
import { DEFAULT_TIME_SLOTS } from './defaults';
import { normalizeUserSettings, type UserSettings } from './display-settings';
import type { TimeSlot } from './periods';
import { computeActualCurrentWeek, computeDisplayCurrentWeek, parseLocalDateString } from './weeks';

/** The table a student looks at. Every screen reads it here; `current-table-loading.ts` fills it. */
export interface CurrentTable extends Clock {
  tableId?: string;
  /** Its name and calendar. */
  table: Partial<Omit<TableMeta, 'tableId'>>;
  courses: readonly DisplayCourse[];
  timeSlots: readonly TimeSlot[];
  /** Its display settings and its note, as they were saved. */
  settings: UserSettings;

  /** False while neither the phone nor the server has told the courses: none are shown then, which says nothing. */
  isKnown: boolean;
  /** Why the server's own table isn't shown: nobody is signed in, no school is chosen, or no answer came. */
  problem?: 'guest' | 'noSchool' | 'unreachable';
  /** Goes up when another screen or device may have changed timetables; whoever shows further ones loads them anew. */
  changes: number;
}

const createNothing = () => ({
  tableId: undefined,
  table: {},
  courses: [],
  timeSlots: DEFAULT_TIME_SLOTS,
  settings: normalizeUserSettings(),
  isKnown: false,
  problem: undefined,
});

export const currentTable = createStore<CurrentTable>({ ...createNothing(), ...readClock(), changes: 0 });

export const useCurrentTable = currentTable.useValue;

/** Nothing of an account stays in sight when it leaves this phone. A timetable that still stands open offers to sign in. */
export const forgetCurrentTable = () => currentTable.set({ ...createNothing(), problem: 'guest' });

/** Whether a grid can be shown: with the courses, or with the reason why there are none. */
export const isSettled = ({ isKnown, problem }: Pick<CurrentTable, 'isKnown' | 'problem'>): boolean =>
  isKnown || problem !== undefined;

export const getMaxWeek = ({ table }: Pick<CurrentTable, 'table'>): number => table.maxWeek || 20;

/** The week of today, held within the semester. */
export const getThisWeek = (current: Pick<CurrentTable, 'table' | 'today'>): number =>
  computeActualCurrentWeek(
    current.table.startDate,
    getMaxWeek(current),
    current.table.weekStartsOn,
    parseLocalDateString(current.today),
  );

/** The week of today, below 1 before the semester and above the last week after it. */
export const getStatusWeek = ({ table, today }: Pick<CurrentTable, 'table' | 'today'>): number =>
  computeDisplayCurrentWeek(table.startDate, table.weekStartsOn, parseLocalDateString(today));
