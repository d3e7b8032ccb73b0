import AsyncStorage from '@react-native-async-storage/async-storage';
import { PRACTICE } from '@/server/api/schools';
import { startServer, type LocalServer } from '@/server/start';
import { ENV } from '@/utils/http/config';
import { findEducationalSystemByUrl, loadScheduleImportContext, normalizeEducationalSystemUrl } from './context';

test.each([
  [' HTTPS://JW.School.example:443/Xs/?from=app#top ', 'https://jw.school.example/Xs'],
  ['http://jw.school.example:8080//', 'http://jw.school.example:8080'],
  ['JW.school.example/login/?x=1', 'JW.school.example/login'],
  ['  ', ''],
  [null, ''],
])('%s is compared as %s', (address, normal) => {
  expect(normalizeEducationalSystemUrl(address)).toBe(normal);
});

test.each([
  ['https://a.example/one?ticket=5', 'one'],
  ['https://a.example/three', undefined],
  ['https://b.example/anything', 'alone'],
  ['b.example', undefined],
  ['', undefined],
])('the system of %s', (address, found) => {
  const system = (_id: string, url?: string) => ({ _id, name: _id, url });
  const systems = [
    system('one', 'https://a.example/one/'),
    system('two', 'https://a.example/two'),
    system('alone', 'https://b.example/login'),
    system('none'),
  ];
  expect(findEducationalSystemByUrl(systems, address)?._id).toBe(found);
});

describe('the context of an import', () => {
  let server: LocalServer;
  beforeAll(async () => {
    server = await startServer();
    ENV.apiBaseUrl = server.url;
    await AsyncStorage.setItem('@privacy_consent_accepted_v1', '1');
    await AsyncStorage.setItem('token', server.signIn('lin@example.edu'));
  });
  afterAll(() => server.close());

  const remember = (userInfo: object) => AsyncStorage.setItem('userInfo', JSON.stringify(userInfo));
  const { html, both } = PRACTICE;

  test('a school with one system gives that system', async () => {
    await remember({ _id: 7, school_id: { _id: html._id } });
    const [system] = html.systems;
    expect(await loadScheduleImportContext()).toEqual({
      userId: '7',
      schoolId: html._id,
      educationalSystemId: system._id,
      educationalSystemUrl: `${server.url}/practice-school/html/login`,
      suggestedRemovedNodes: system.removed_schedule_nodes,
    });
  });

  test('a school with two gives none, and an odd id is passed on as it is', async () => {
    await remember({ _id: 'u', school_id: both._id });
    expect(await loadScheduleImportContext()).toEqual({ userId: 'u', schoolId: both._id });
    await remember({ _id: 'u', school_id: 'old' });
    expect(await loadScheduleImportContext()).toEqual({ userId: 'u', schoolId: 'old' });
  });

  test('what the phone has forgotten the server knows', async () => {
    await remember({});
    expect(await loadScheduleImportContext()).toMatchObject({ schoolId: PRACTICE.script._id });
  });
});
