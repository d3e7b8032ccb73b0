import { stored } from '@/utils/storage/stored';
import { readFirstSchedule } from '@/utils/timetable/current-table-loading';
import { home, keep } from './home';
import { mergeHomeModules, type HomeModuleLayout } from './modules';
import { mergeHomeModuleSourceSettings } from './sources';
import type { WeatherLocation } from './weather';

let reading: Promise<void> | undefined;

/** Reads once how the student arranged this page, with the timetable as this phone knows it: both are seen at once. */
export const readHome = (): Promise<void> => (reading ??= read());

async function read() {
  const orNothing = <Value>(value: Promise<Value>): Promise<Value | undefined> =>
    value.catch((error) => void console.warn('A setting of Home could not be read:', error));
  const [layout, sources, weatherLocation] = await Promise.all([
    orNothing(readLayout()),
    orNothing(stored.homeModuleSources.get()),
    orNothing(stored.homeWeatherLocation.get()),
    readFirstSchedule(),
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
