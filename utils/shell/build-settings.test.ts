import type { ExpoConfig } from 'expo/config';
import development from '@/profiles/development.json';

const RELEASE = {
  MORVIK_VARIANT: 'production',
  MORVIK_API_BASE_URL: 'https://api.example.org/',
  MORVIK_CIPHER_KEY: 'a',
  MORVIK_CIPHER_VECTOR: 'b',
  MORVIK_SIGN_KEY: 'c',
  MORVIK_STORAGE_SCHEME: 'https',
};

const environment = process.env;
afterEach(() => void (process.env = environment));

function told(variables: Record<string, string>): ExpoConfig['extra'] {
  process.env = { ...environment, ...variables };
  return jest.requireActual<{ default: ExpoConfig }>('@/app.config').default.extra;
}

test('a release knows its own server, to whose address paths are added, and nothing of the local one', () => {
  const settings = told(RELEASE);
  expect(settings).toMatchObject({ appVariant: 'production', apiBaseUrl: 'https://api.example.org' });
  const local = Object.values(development).filter(Boolean);
  expect(Object.values(settings ?? {}).filter((value) => local.includes(value))).toEqual([]);
});

test.each([
  ['MORVIK_VARIANT', 'Production'],
  ['MORVIK_SIGN_KEY', ''],
  ['MORVIK_API_BASE_URL', 'api.example.org'],
  ['MORVIK_WEATHER_FORECAST_URL', 'http://weather.example.org'],
])('no build comes of %s="%s"', (name, value) => {
  jest.resetModules();
  expect(() => told({ ...RELEASE, [name]: value })).toThrow(name);
});
