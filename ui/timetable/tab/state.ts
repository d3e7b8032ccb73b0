import type { PendingMove } from '@/ui/timetable/week-pager';
import type { TableMeta } from '@/utils/schedule-storage';
import { createStore } from '@/utils/shell/store';
import type { AdjustmentDraft } from '@/utils/timetable/adjustments';
import type { DisplayCourse } from '@/utils/timetable/courses';
import { readClock, type Clock } from '@/utils/timetable/current-time';
import { DEFAULT_TIME_SLOTS } from '@/utils/timetable/defaults';
import { normalizeUserSettings, type UserSettings } from '@/utils/timetable/display-settings';
import type { TimeSlot } from '@/utils/timetable/periods';
import { computeActualCurrentWeek, computeDisplayCurrentWeek, parseLocalDateString } from '@/utils/timetable/weeks';

/** What can lie over the timetable, each with what it must be told. One lies there at a time. */
export interface Overlays {
  weeks: object;
  tables: object;
  import: object;
  /** Hangs below the button that opened it: so many points from the left. */
  settings: { left: number };
  share: object;
  /** A tapped course, and those at the same place to which the sheet can switch. */
  course: { course: DisplayCourse; week: number; choices: readonly DisplayCourse[] };
  /** Moves one class, or all of a day. */
  adjustment: { draft: AdjustmentDraft };
  /** The display settings; the timetable shows what the student tries out. */
  display: object;
  note: object;
  /** Something takes a moment, and a second press would do it twice. */
  waiting: object;
}

export type OverlayName = keyof Overlays;
type OpenOverlay = { [Name in OverlayName]: { name: Name } & Overlays[Name] }[OverlayName];

/** What the parts of the Schedule tab share. */
export interface ScheduleState extends Clock {
  /** The table that is shown, and that every action is about. */
  tableId?: string;
  /** Its name and calendar. */
  table: Partial<Omit<TableMeta, 'tableId'>>;
  courses: readonly DisplayCourse[];
  timeSlots: readonly TimeSlot[];
  /** The table's display settings and its note, as they were saved. */
  settings: UserSettings;
  /** The display settings while a student tries others; the timetable shows these then. */
  draft?: UserSettings;

  /** False until the phone's own copy of the table was looked for. */
  isReady: boolean;
  isRefreshing: boolean;
  /** Why the server's own table isn't shown: nobody is signed in, or the server can't be reached. */
  problem?: 'guest' | 'unreachable';
  /** A shared table is on its way in. */
  isImporting: boolean;

  /** The week that is seen. */
  week: number;
  /** A class that was dropped elsewhere, while the student chooses for which weeks. */
  pendingMove?: PendingMove;
  /** The menu, sheet or form that lies over the timetable. */
  overlay?: OpenOverlay;
}

const createState = (): ScheduleState => ({
  table: {},
  courses: [],
  timeSlots: DEFAULT_TIME_SLOTS,
  settings: normalizeUserSettings(),
  isReady: false,
  isRefreshing: false,
  isImporting: false,
  week: 1,
  ...readClock(),
});

export const schedule = createStore(createState());

export const useSchedule = schedule.useValue;

export const openOverlay = (overlay: OpenOverlay) => schedule.set({ overlay });
export const closeOverlay = () => schedule.set({ overlay: undefined });

/** Forgets the table of an earlier visit; its background stays until the new one is known, so that nothing flashes. */
export const resetSchedule = () =>
  schedule.set({
    ...createState(),
    tableId: undefined,
    draft: undefined,
    pendingMove: undefined,
    overlay: undefined,
    problem: undefined,
    settings: schedule.get().settings,
  });

/** The display settings that the timetable is drawn with. */
export const getShownSettings = ({ draft, settings }: ScheduleState): UserSettings => draft ?? settings;

export const getMaxWeek = ({ table }: ScheduleState): number => table.maxWeek || 20;

/** The week of today, held within the semester. */
export const getThisWeek = (state: ScheduleState): number =>
  computeActualCurrentWeek(
    state.table.startDate,
    getMaxWeek(state),
    state.table.weekStartsOn,
    parseLocalDateString(state.today),
  );

/** The week of today, below 1 before the semester and above the last week after it. */
export const getStatusWeek = ({ table, today }: ScheduleState): number =>
  computeDisplayCurrentWeek(table.startDate, table.weekStartsOn, parseLocalDateString(today));
