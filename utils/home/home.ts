import { createStore } from '@/utils/shell/store';
import { stored } from '@/utils/storage/stored';
import type { TableListItem } from '@/utils/timetable/table-list';
import type { TimetableBundle } from '@/utils/timetable-widget';
import { DEFAULT_HOME_MODULES, mergeHomeModules, type HomeModuleLayout } from './modules';
import {
  DEFAULT_HOME_MODULE_SOURCE_SETTINGS,
  mergeHomeModuleSourceSettings,
  type HomeModuleSourceSettings,
} from './sources';
import type { WeatherLocation } from './weather';

/** A table beside the current one. Without courses of its own it is still on its way, or couldn't be reached. */
export interface SourceTable {
  bundle?: TimetableBundle;
  isUnreachable?: boolean;
}

interface Home {
  /** False until the phone's store has told how the student arranged this page. */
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
  /** "2025-09-08"; nothing while the calendar stands on today and moves along with it. */
  pickedDay?: string;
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

let reading: Promise<void> | undefined;

/** Reads once how the student arranged this page. */
export const readHome = (): Promise<void> => (reading ??= read());

async function read() {
  const orNothing = <Value>(value: Promise<Value>): Promise<Value | undefined> =>
    value.catch((error) => void console.warn('A setting of Home could not be read:', error));
  const [layout, sources, weatherLocation] = await Promise.all([
    orNothing(readLayout()),
    orNothing(stored.homeModuleSources.get()),
    orNothing(stored.homeWeatherLocation.get()),
  ]);
  home.set({
    isRead: true,
    ...(layout && { layout }),
    sources: mergeHomeModuleSourceSettings(sources ?? null),
    weatherLocation: isPlace(weatherLocation) ? weatherLocation : undefined,
  });
}

async function readLayout(): Promise<HomeModuleLayout> {
  const [text, isRenewed] = await Promise.all([stored.homeModuleLayout.get(), stored.homeModuleLayoutRenewed.get()]);
  const layout = mergeHomeModules(text, isRenewed === '1');
  if (text !== JSON.stringify(layout)) keep(stored.homeModuleLayout.set(JSON.stringify(layout)));
  if (isRenewed !== '1') keep(stored.homeModuleLayoutRenewed.set('1'));
  return layout;
}

const isPlace = (place: WeatherLocation | null | undefined): place is WeatherLocation =>
  typeof place?.name === 'string' && typeof place.latitude === 'number' && typeof place.longitude === 'number';

const keep = (write: Promise<void>) =>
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

/** The chosen tables are those of an account and leave this phone with it. */
export async function forgetHomeSources(): Promise<void> {
  home.set({ sources: DEFAULT_HOME_MODULE_SOURCE_SETTINGS, sourceTables: {}, tableList: [], isEditing: false });
  await stored.homeModuleSources.remove();
}
