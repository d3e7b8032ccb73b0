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

export function getWeatherByCoordinates({
  name,
  latitude,
  longitude,
  countryCode,
}: Pick<WeatherLocation, 'name' | 'latitude' | 'longitude' | 'countryCode'>): Promise<WeatherSnapshot | undefined> {
  const query = `latitude=${latitude}&longitude=${longitude}&current=temperature_2m,weather_code`;
  return ask<{ current?: { temperature_2m?: number | null; weather_code?: number | null } }, WeatherSnapshot>(
    'weatherForecastUrl',
    `/v1/forecast?${query}`,
    ({ current }) => {
      const { temperature_2m: degrees, weather_code: weatherCode } = current ?? {};
      if (degrees == null || weatherCode == null) return undefined;
      // No "-0".
      return { temp: Math.round(degrees) || 0, weatherCode, city: name || '', countryCode: countryCode || '' };
    },
  );
}

/** The weather where this phone's network address is at home. */
export async function getWeatherByIp(): Promise<WeatherSnapshot | undefined> {
  const place = await ask<{ loc?: unknown; city?: string; country?: string }, Parameters<typeof getWeatherByCoordinates>[0]>(
    'ipPlaceUrl',
    '/json',
    ({ loc, city, country }) => {
      if (typeof loc !== 'string') return undefined;
      const [latitude, longitude] = loc.split(',').map(parseFloat);
      if (!Number.isFinite(latitude) || !Number.isFinite(longitude)) return undefined;
      return { name: city ?? '', latitude, longitude, countryCode: country ?? '' };
    },
  );
  return place && getWeatherByCoordinates(place);
}

export async function searchWeatherLocations(text: string, language = 'zh'): Promise<WeatherLocation[]> {
  const name = text.trim();
  if (!name) return [];
  const query = `name=${encodeURIComponent(name)}&count=8&language=${encodeURIComponent(language)}&format=json`;
  const places = await ask<{ results?: (FoundPlace | null)[] }, WeatherLocation[]>(
    'placeSearchUrl',
    `/v1/search?${query}`,
    ({ results }) =>
      (Array.isArray(results) ? results : []).flatMap((place) =>
        typeof place?.name === 'string' && place.latitude != null && place.longitude != null
          ? {
              name: place.name,
              latitude: Number(place.latitude),
              longitude: Number(place.longitude),
              countryCode: place.country_code ?? '',
              country: place.country ?? '',
              admin1: place.admin1 ?? '',
            }
          : [],
      ),
  );
  return places ?? [];
}

interface FoundPlace extends Partial<Omit<WeatherLocation, 'countryCode'>> {
  country_code?: string;
}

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
  try {
    const reply = await fetch(address + question);
    return read((await reply.json()) as Reply);
  } catch {
    return undefined;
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
