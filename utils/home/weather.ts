import type { TextKey } from '@/i18n/texts';
import { serviceAddress } from '@/utils/http/config';
import { toDateText } from '@/utils/timetable/weeks';

/** A place chosen for the weather, in the words of the place search. */
export interface WeatherLocation {
  name: string;
  latitude: number;
  longitude: number;
  countryCode: string;
  country: string;
  /** A province or state. */
  admin1: string;
}

export interface WeatherSnapshot {
  temp: number;
  /** As the World Meteorological Organization counts the kinds of weather. */
  weatherCode: number;
  city: string;
  countryCode: string;
}

export interface RestDayInfo {
  /** Whole days until the next day off; 0 on such a day. */
  rest: number;
  name: string;
  date: string;
}

type Place = Pick<WeatherLocation, 'name' | 'latitude' | 'longitude' | 'countryCode'>;

export function getWeatherByCoordinates({ name, latitude, longitude, countryCode }: Place): Promise<WeatherSnapshot | undefined> {
  const query = `latitude=${latitude}&longitude=${longitude}&current=temperature_2m,weather_code`;
  return ask<{ current?: { temperature_2m?: unknown; weather_code?: unknown } }, WeatherSnapshot>(
    'weatherForecastUrl',
    `/v1/forecast?${query}`,
    ({ current }) => {
      const [degrees, weatherCode] = [toNumber(current?.temperature_2m), toNumber(current?.weather_code)];
      if (degrees === undefined || weatherCode === undefined) return undefined;
      // No "-0".
      return { temp: Math.round(degrees) || 0, weatherCode, city: name || '', countryCode: countryCode || '' };
    },
  );
}

/** The weather where this phone's network address is at home; the city in the words of the app's language. */
export async function getWeatherByIp(language?: string): Promise<WeatherSnapshot | undefined> {
  const place = await ask<{ loc?: unknown; city?: unknown; country?: unknown }, Place>(
    'ipPlaceUrl',
    '/json',
    ({ loc, city, country }) => {
      if (typeof loc !== 'string') return undefined;
      const [latitude, longitude] = loc.split(',').map(parseFloat);
      if (!Number.isFinite(latitude) || !Number.isFinite(longitude)) return undefined;
      return { name: toText(city), latitude, longitude, countryCode: toText(country) };
    },
  );
  if (!place) return undefined;
  // The service has a language of its own; the place search knows the same city by its other names.
  const [weather, places] = await Promise.all([
    getWeatherByCoordinates(place),
    searchWeatherLocations(place.name, language),
  ]);
  const city = places?.find((found) => isNear(found, place))?.name;
  return weather && { ...weather, city: city ?? weather.city };
}

/** Within some 50 kilometres: there is a Paris in Texas, too. */
const isNear = (a: Place, b: Place) =>
  Math.abs(a.latitude - b.latitude) < 0.5 && Math.abs(a.longitude - b.longitude) < 0.5;

/** In the words of a language of the app. Nothing when no answer came. */
export async function searchWeatherLocations(text: string, language = 'zh'): Promise<WeatherLocation[] | undefined> {
  const name = text.trim();
  if (!name) return [];
  const query = `name=${encodeURIComponent(name)}&count=8&language=${encodeURIComponent(language.split('-')[0])}&format=json`;
  return ask<{ results?: (FoundPlace | null)[] }, WeatherLocation[]>(
    'placeSearchUrl',
    `/v1/search?${query}`,
    ({ results }) =>
      (Array.isArray(results) ? results : []).flatMap((place) => {
        const [latitude, longitude] = [toNumber(place?.latitude), toNumber(place?.longitude)];
        if (typeof place?.name !== 'string' || latitude === undefined || longitude === undefined) return [];
        const { country_code, country, admin1 } = place;
        const region = { countryCode: toText(country_code), country: toText(country), admin1: toText(admin1) };
        return { name: place.name, latitude, longitude, ...region };
      }),
  );
}

type FoundPlace = Partial<Record<'name' | 'latitude' | 'longitude' | 'country_code' | 'country' | 'admin1', unknown>>;

/** Weekends and holidays; a Saturday that is worked isn't one. */
export const isRestDayType = (type: unknown): boolean => type === 1 || type === 2;

export async function getNextRestDay(day = new Date()): Promise<RestDayInfo | undefined> {
  const date = toDateText(day);
  const today = await ask<{ code?: number; type?: { type?: number; name?: string } }, RestDayInfo>(
    'holidayUrl',
    `/api/holiday/info/${date}`,
    ({ code, type }) => (code === 0 && isRestDayType(type?.type) ? { rest: 0, name: type?.name ?? '', date } : undefined),
  );
  if (today) return today;
  return ask<{ code?: number; holiday?: Partial<RestDayInfo> }, RestDayInfo>(
    'holidayUrl',
    `/api/holiday/next/${date}?week=Y`,
    ({ code, holiday }) =>
      code === 0 && holiday
        ? { rest: typeof holiday.rest === 'number' ? holiday.rest : 0, name: holiday.name ?? '', date: holiday.date ?? '' }
        : undefined,
  );
}

/** Whatever an outside service says in place of a text or a number can't be shown. */
const toText = (value: unknown): string => (typeof value === 'string' ? value : '');

const toNumber = (value: unknown): number | undefined =>
  value == null || !Number.isFinite(Number(value)) ? undefined : Number(value);

/** In milliseconds; then the student who searches a place hears that no answer came. */
const PATIENCE = 8_000;

/**
 * Outside services know nothing of our students and get nothing but the question. Whatever goes wrong, Home does
 * without the answer.
 */
async function ask<Reply, Answer>(
  service: Parameters<typeof serviceAddress>[0],
  question: string,
  read: (reply: Reply) => Answer | undefined,
): Promise<Answer | undefined> {
  const address = serviceAddress(service);
  if (!address) return undefined;
  const patience = new AbortController();
  const timer = setTimeout(() => patience.abort(), PATIENCE);
  try {
    const reply = await fetch(address + question, { signal: patience.signal });
    return read((await reply.json()) as Reply);
  } catch {
    return undefined;
  } finally {
    clearTimeout(timer);
  }
}

const KINDS = [
  { codes: [0, 0], icon: 'sunny', text: 'home.weatherClear' },
  { codes: [45, 45], icon: 'cloudy', text: 'home.weatherFog' },
  { codes: [48, 48], icon: 'cloudy', text: 'home.weatherFog' },
  { codes: [51, 67], icon: 'rainy', text: 'home.weatherRain' },
  { codes: [71, 77], icon: 'snow', text: 'home.weatherSnow' },
  { codes: [80, 82], icon: 'rainy', text: 'home.weatherShowers' },
  { codes: [85, 86], icon: 'snow', text: 'home.weatherSnow' },
  { codes: [95, 99], icon: 'thunderstorm', text: 'home.weatherThunderstorm' },
] as const satisfies { codes: [first: number, last: number]; icon: string; text: TextKey }[];

/** Codes without a kind of their own are cloudy weather, as 1 to 3 are. */
export const getWeatherKind = (code: number) =>
  KINDS.find(({ codes: [first, last] }) => first <= code && code <= last) ??
  ({ icon: 'partly-sunny', text: 'home.weatherCloudy' } as const);
