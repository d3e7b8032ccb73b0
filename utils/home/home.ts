import { createStore } from '@/utils/shell/store';
import { stored } from '@/utils/storage/stored';
import type { TableListItem } from '@/utils/timetable/table-list';
import type { TimetableBundle } from '@/utils/timetable-widget';
import { DEFAULT_HOME_MODULES, type HomeModuleLayout } from './modules';
import { DEFAULT_HOME_MODULE_SOURCE_SETTINGS, type HomeModuleSourceSettings } from './sources';
import type { WeatherLocation } from './weather';

/** A table beside the current one. Without courses of its own it is still on its way, or couldn't be reached. */
export interface SourceTable {
  bundle?: TimetableBundle;
  isUnreachable?: boolean;
}

interface Home {
  /** False until the phone's store has told how the student arranged this page, and what stands on it. */
  isRead: boolean;
  layout: HomeModuleLayout;
  sources: HomeModuleSourceSettings;
  /** Nothing for the place where the phone is. */
  weatherLocation?: WeatherLocation;
  /** By id. */
  sourceTables: Readonly<Record<string, SourceTable>>;
  /** The account's tables, known once the page has been edited. */
  tableList: readonly TableListItem[];
  isEditing: boolean;
  /** The day that the calendar stands on ("2025-09-08"), and when it was picked: every new day begins with today. */
  picked?: { day: string; on: string };
  isMonthOpen: boolean;
  /** Goes up with each pull; what was asked of outside services is asked again. */
  pulls: number;
}

/** What Home's modules share beside the current table. */
export const home = createStore<Home>({
  isRead: false,
  layout: DEFAULT_HOME_MODULES,
  sources: DEFAULT_HOME_MODULE_SOURCE_SETTINGS,
  sourceTables: {},
  tableList: [],
  isEditing: false,
  isMonthOpen: false,
  pulls: 0,
});

export const useHome = home.useValue;

/** The day whose classes are listed. */
export const getChosenDay = ({ picked }: Pick<Home, 'picked'>, today: string): string =>
  picked?.on === today ? picked.day : today;

/** What the student chose holds at once, also when it can't be stored. */
export const keep = (write: Promise<void>) =>
  void write.catch((error) => console.warn('A setting of Home could not be stored:', error));

export function changeLayout(layout: HomeModuleLayout) {
  home.set({ layout });
  keep(stored.homeModuleLayout.set(JSON.stringify(layout)));
}

export const toggleModule = (id: HomeModuleLayout[number]['id']) =>
  changeLayout(home.get().layout.map((module) => (module.id === id ? { ...module, enabled: !module.enabled } : module)));

export function changeSources(sources: HomeModuleSourceSettings) {
  home.set({ sources });
  keep(stored.homeModuleSources.set(JSON.stringify(sources)));
}

export function resetHome() {
  changeLayout(DEFAULT_HOME_MODULES);
  changeSources(DEFAULT_HOME_MODULE_SOURCE_SETTINGS);
}

/** Nothing stands for the place where the phone is. */
export function changeWeatherLocation(weatherLocation?: WeatherLocation) {
  home.set({ weatherLocation });
  keep(weatherLocation ? stored.homeWeatherLocation.set(weatherLocation) : stored.homeWeatherLocation.remove());
}

/** The chosen tables are those of an account and leave the page with it. */
export const forgetHomeSources = () =>
  home.set({ sources: DEFAULT_HOME_MODULE_SOURCE_SETTINGS, sourceTables: {}, tableList: [], isEditing: false });
