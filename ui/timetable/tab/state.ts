import type { EditCourseProps } from '@/ui/editing/edit-course-content';
import type { PostImportAdvocacyPrompt } from '@/utils/import/advocacy';
import { createStore } from '@/utils/shell/store';
import type { AdjustmentDraft } from '@/utils/timetable/adjustments';
import type { DisplayCourse } from '@/utils/timetable/courses';
import { currentTable, getThisWeek, useCurrentTable, type CurrentTable } from '@/utils/timetable/current-table';
import type { UserSettings } from '@/utils/timetable/display-settings';
import type { PendingMove } from '@/utils/timetable/moves';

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
  /** Everything about one course, or the form for a new one. */
  editor: EditCourseProps;
  /** Moves one class, or all of a day. */
  adjustment: { draft: AdjustmentDraft };
  /** Gives all courses other colours with one tap. */
  palettes: object;
  /** A table's note as it is kept. */
  note: { tableId: string; kept: { note: string; showTableNote: boolean } };
  /** Asks how the student likes the app. */
  advocacy: { prompt: PostImportAdvocacyPrompt };
  /** Something takes a moment, and a second press would do it twice. */
  waiting: object;
}

export type OverlayName = keyof Overlays;
type OpenOverlay = { [Name in OverlayName]: { name: Name } & Overlays[Name] }[OverlayName];

/** What the parts of the Schedule tab share beside the table itself. */
export interface ScheduleState {
  /** Another week than that of today, which a student has turned to, and the table in which it was. */
  turned?: { week: number; table: CurrentTable['table'] };
  /** The display settings while a student tries others; the timetable shows these then. */
  draft?: UserSettings;
  /** The same with the colour under a finger that still moves, which nothing but the timetable needs to know. */
  preview?: UserSettings;
  /** The palette applied last, as long as the app runs. */
  palette?: string;
  isRefreshing: boolean;
  /** A shared table is on its way in. */
  isImporting: boolean;
  /** Classes that were dropped elsewhere, until the table says so too. */
  moves: readonly PendingMove[];
  /** The menu, sheet or form that lies over the timetable. */
  overlay?: OpenOverlay;
}

export const schedule = createStore<ScheduleState>({ isRefreshing: false, isImporting: false, moves: [] });

export const useSchedule = schedule.useValue;

export const openOverlay = (overlay: OpenOverlay) => schedule.set({ overlay });

/** Closes it if it is still there; what has been opened since then stays. */
export function closeOverlay(name: OverlayName) {
  if (schedule.get().overlay?.name === name) schedule.set({ overlay: undefined });
}

/** The display settings that the timetable is drawn with. */
export function getShownSettings(): UserSettings {
  const { preview, draft } = schedule.get();
  return preview ?? draft ?? currentTable.get().settings;
}

export const useShownSettings = (): UserSettings => useShown((settings) => settings);

/** One value of them. */
export function useShown<Value>(select: (settings: UserSettings) => Value): Value {
  const get = () => select(getShownSettings());
  // The value may change with either store.
  useCurrentTable(get);
  return useSchedule(get);
}

/** The week that is seen: that of today, until the student turns to another one. */
export function getShownWeek(): number {
  const current = currentTable.get();
  const { turned } = schedule.get();
  return turned?.table === current.table ? turned.week : getThisWeek(current);
}

export function useShownWeek(): number {
  // It may change with either store.
  useCurrentTable(getShownWeek);
  return useSchedule(getShownWeek);
}

export const turnToWeek = (week: number) => schedule.set({ turned: { week, table: currentTable.get().table } });
