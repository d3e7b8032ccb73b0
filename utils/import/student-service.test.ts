import { handleWebViewMessage } from './messages';
import { createServiceVisit, handleServiceMessage, mayVisit, readRecords } from './student-service';
import { createWebImport } from './web-import';

jest.mock('@/utils/shell/build-settings', () => ({
  buildSettings: {
    academicSystemUrl: 'https://grades.example.edu',
    studentServiceUrl: 'https://service.example.edu',
    studentWebUrl: 'https://web.example.edu',
    singleSignOnUrl: 'https://sso.example.edu',
  },
}));

const SSO = 'https://sso.example.edu/login';
const SERVICE = 'https://service.example.edu/xsfw/home';
const SECOND = 1_000;

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

test.each<[string, (string | number)[], string[]]>([
  ['arrives at once, and fetches once', [SERVICE, SERVICE], ['fetch']],
  ['is passed on by the sign-on page', [SSO, 4 * SECOND, SERVICE, 9 * SECOND], ['fetch']],
  ['is kept by the sign-on page', [SSO, 3 * SECOND, SSO, 2 * SECOND], ['grade.vadiAuthExpired']],
  ['gets lost', ['https://web.example.edu', 60 * SECOND], ['grade.vadiServiceTimeout']],
  ['lands nowhere', ['about'], ['grade.vadiServiceFailed']],
])('a hidden page that %s', (_, steps, outcome) => {
  const seen: string[] = [];
  const visit = createServiceVisit((problem) => seen.push(problem));
  for (const step of steps) {
    if (typeof step === 'number') jest.advanceTimersByTime(step);
    else if (visit.arrive(step)) seen.push('fetch');
  }
  visit.end();
  jest.runAllTimers();
  expect(seen).toEqual(outcome);
});

test.each([
  [SERVICE, true],
  ['http://service.example.edu/xsfw/home', false],
  ['https://service.example.edu.evil.example', false],
  ['https://grades.example.edu', false],
])('it may go to %s: %s', (address, allowed) => expect(mayVisit(address)).toBe(allowed));

test('records are whole, JSON and of a sensible size', () => {
  const half = `"${'a'.repeat(65_534)}"`;
  expect(readRecords(` \uFEFF{"rank":3}`, '[]')).toEqual({ rankings: { rank: 3 }, studies: [] });
  expect(readRecords(half, half)).toBeDefined();
  expect(readRecords(half, `${half.slice(0, -1)}a"`)).toBeUndefined();
  expect(readRecords('<html>', '[]')).toBeUndefined();
  expect(readRecords('[]', undefined)).toBeUndefined();
});

test.each([
  ['the university’s own page asks and stays', 'https://grades.example.edu', 'https://grades.example.edu/term', true],
  ['another page asks', 'https://other.example', 'https://grades.example.edu/term', false],
  ['the student has walked on', 'https://grades.example.edu', 'https://other.example/', false],
])('who gets the records when %s', (_, sender, shownAtTheEnd, getsThem) => {
  const screen = createWebImport('grade');
  const scripts: string[] = [];
  screen.webView.current = { injectJavaScript: (script: string) => scripts.push(script) } as never;
  const say = (type: string, data: object) => handleWebViewMessage(screen, { url: sender, data: JSON.stringify({ type, data }) });

  screen.state.set({ currentUrl: 'https://grades.example.edu/term' });
  void screen.page.ask(() => {});
  // The rule may have let the student choose a term before.
  say('semesterPickerShown', {});
  say('vadiServiceRequest', { requestId: '1', kind: 'vadiAcademicOverview' });
  screen.state.set({ currentUrl: shownAtTheEnd });
  // A frame of the open page can say this, too.
  say('pageReady', {});
  const data = { requestId: '1', rankingsText: '{"rank":3}', studiesText: '[]' };
  handleServiceMessage(screen, JSON.stringify({ type: 'vadiServicePayload', data }));
  expect(scripts.some((script) => script.includes('{"rank":3}'))).toBe(getsThem);
});
